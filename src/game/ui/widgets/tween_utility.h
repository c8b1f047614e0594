#pragma once

#include "engine/core/tasks/task.h"

namespace engine {
class SceneObject;
}

namespace game::TweenUtility {

// Shows an object by letting it grow, or hides it by letting it shrink. Without a duration it is switched at
// once and keeps its size.
engine::Task<> Toggle(engine::SceneObject& object, bool isOn, double seconds = 0);

}  // namespace game::TweenUtility
