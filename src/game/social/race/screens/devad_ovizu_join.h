#pragma once

#include "engine/core/tasks/cancellation.h"
#include "engine/core/tasks/task.h"

#include <functional>
#include <string>

namespace game {

// What a start button of the dog race does. True when the player has joined; a toast tells why he hasn't.
// `showLoading` hears when the wait begins and ends. That is after three seconds at the latest, while the
// join goes on unless the token is cancelled.
engine::Task<bool> TryToJoinDevadOvizu(std::string where, std::function<void(bool)> showLoading,
                                       engine::CancellationToken token = {});

}  // namespace game
