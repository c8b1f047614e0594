#pragma once

#include "engine/core/tasks/task.h"

namespace engine {
class Animator;
}

// Waits that end at once where nothing plays.
namespace game::AnimatorExtension {

// As long as the state that plays now takes from its start to its end.
engine::Task<> WaitForCurrentClip(const engine::Animator& animator);
// Until a state that loops, or that none follows, has played once.
engine::Task<> WaitUntilIdleClip(engine::Animator& animator);

}  // namespace game::AnimatorExtension
