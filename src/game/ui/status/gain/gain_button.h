#pragma once

#include "engine/scene/component.h"
#include "game/ui/status/gain/gain_animatable.h"

namespace engine {
class ParticleEffect;
}

namespace game {

// A button that is a destination for as long as it is active. An override of a hook calls this one.
class GainButton : public engine::Component, public IGainAnimatable {
public:
    engine::SceneObject& GainObject() const final { return Object(); }
    void OnArrived() override;
    engine::Vec3 GetDestPos() const override;
    engine::Vec3 GetDestScale() const override;

    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

protected:
    explicit GainButton(const char* key) : key(key) {}

private:
    const char* const key;
    engine::ParticleEffect* particle = nullptr;  // optional
};

}  // namespace game
