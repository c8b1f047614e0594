#pragma once

#include "engine/core/frame_loop.h"
#include "platform/device/native_interface_base.h"

#include <optional>

namespace platform {

// Calls `show` once no other alert is awaited, since the phone would refuse it beside one, and gives the
// player's answer. None when the phone fails to show it or stays silent.
engine::Task<std::optional<bool>> AwaitAlert(std::function<void(AnswerCallback)> show);

}  // namespace platform
