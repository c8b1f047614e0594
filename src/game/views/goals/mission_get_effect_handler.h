#pragma once

#include "engine/graphics/geometry.h"

namespace engine {
class SceneObject;
}

namespace game {

// The flash and the sound with which something reaches the goal panel. Items arrive in swarms: one flash
// speaks for all that come within its time.
class MissionGetEffectHandler {
public:
    void Create(engine::SceneObject& parent, engine::Vec3 worldPosition);

private:
    double nextFlash = 0;
};

}  // namespace game
