#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

#include <vector>

namespace game {

// One bulb on a wheel's rim.
class DailySpinLight final : public engine::Component {
public:
    void Toggle(bool isOn);
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* goOn = nullptr;
    engine::SceneObject* goOff = nullptr;
};

// Lets every second bulb shine, in turns.
class DailySpinLightHandler final : public engine::Component {
public:
    static constexpr double NormalInterval = 1;
    static constexpr double RotateInterval = 0.2;

    void AnimNormal();
    // Quickly for that long, and then as before.
    engine::Tween AnimRotate(double duration);
    void UnInit();

    void Describe(engine::Fields& fields) override;

private:
    engine::Tween Alternate(double interval, int rounds);
    void Light(bool odd);

    std::vector<DailySpinLight*> oddLights, evenLights;
    engine::Tween normalAnimSequence, rotateAnimSequence;
};

}  // namespace game
