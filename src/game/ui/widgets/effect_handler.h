#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <string>

namespace engine {
class Animator;
class ParticleEffect;
class SceneObject;
}  // namespace engine

namespace game {

// A short effect from the object pool: a burst, a flash, a ring. It plays when it is created and gives itself
// back after its time.
class EffectHandler final : public engine::Component {
public:
    // Under the parent, in its coordinates; the angles are degrees. None when there is no such effect, which
    // is reported.
    static EffectHandler* CreateEffect(const std::string& effectName, engine::SceneObject& parent,
                                       engine::Vec3 position, engine::Vec3 eulerAngles = {},
                                       engine::Vec3 scale = {1, 1, 1});
    // Ends it early. Does nothing once it has gone back, so keep a Handle to it.
    void DestroyEffect();

    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> DestroyLater();

    engine::ParticleEffect* particle = nullptr;
    engine::Animator* animator = nullptr;
    float effectSecond = 1;  // 0 for one that stays until it is ended
};

// Ends its effect when it goes: for what is to be seen as long as something else takes.
class [[nodiscard]] EffectHolder {
public:
    explicit EffectHolder(EffectHandler* effect) : effect(effect) {}
    EffectHolder(const EffectHolder&) = delete;
    EffectHolder& operator=(const EffectHolder&) = delete;
    ~EffectHolder() {
        if (effect) effect->DestroyEffect();
    }

    // None once the effect has gone another way.
    EffectHandler* operator->() const { return effect.Get(); }
    explicit operator bool() const { return static_cast<bool>(effect); }

private:
    engine::Handle<EffectHandler> effect;
};

}  // namespace game
