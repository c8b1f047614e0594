#pragma once

#include "engine/graphics/geometry.h"

namespace engine {
class SceneObject;
}

namespace game {

class RewardInfo;

// A place on the screen that gained things fly to.
class IGainAnimatable {
public:
    virtual ~IGainAnimatable() = default;

    virtual engine::SceneObject& GainObject() const = 0;
    // What the place itself makes of a reward. No flight calls it.
    virtual void GainItem(const RewardInfo& rewardInfo) = 0;
    virtual void OnArrived() = 0;
    // In the world.
    virtual engine::Vec3 GetDestPos() const = 0;
    virtual engine::Vec3 GetDestScale() const = 0;
};

// How a counter answers a landing. One that is under way ends first, so that quick landings don't shrink it
// step by step.
void ArrivedTween(engine::SceneObject& counter);

}  // namespace game
