#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <string>

namespace engine {
class Animator;
}

namespace board {

// An effect from the object pool that plays once and goes back after its time, whatever its animation does.
class DefaultEffect final : public engine::Component {
public:
    // At a place in the world. Throws when there is no such effect.
    static DefaultEffect& Play(const std::string& effectName, engine::Vec3 effectPosition,
                               engine::SceneObject* parent = nullptr);
    void Play();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* animator = nullptr;  // that of its object, unless the template names another
    float animationSecond = 1;
};

}  // namespace board
