/*
 * Makes the bulbs on a wheel's rim blink in two groups, one lit while the other is dark. Slow
 * blinking goes on until it is killed; the fast one runs for a given time and then hands back to
 * the slow one.
 */
#include "game/meta/events/spin/daily_spin_lights.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"

namespace game {

using namespace engine;

void DailySpinLight::Toggle(bool isOn) {
    goOn->SetActive(isOn);
    goOff->SetActive(!isOn);
}

void DailySpinLight::Describe(Fields& fields) {
    fields.Add("goOn", goOn).Add("goOff", goOff);
}

void DailySpinLightHandler::AnimNormal() {
    normalAnimSequence.Kill();
    normalAnimSequence = Alternate(NormalInterval, endlessly);
}

// A round is two intervals, 0.4 seconds, and only whole rounds are played: 3 seconds give 7
// rounds, or 2.8 seconds. Both sequences are killed first, as two at once would fight over the
// same bulbs.
Tween DailySpinLightHandler::AnimRotate(double duration) {
    UnInit();
    rotateAnimSequence = Alternate(RotateInterval, static_cast<int>(duration / (2 * RotateInterval)));
    return rotateAnimSequence.OnComplete([this] { AnimNormal(); });
}

void DailySpinLightHandler::UnInit() {
    normalAnimSequence.Kill();
    rotateAnimSequence.Kill();
}

Tween DailySpinLightHandler::Alternate(double interval, int rounds) {
    Sequence round;
    round.AppendCallback([this] { Light(true); }).AppendInterval(interval);
    round.AppendCallback([this] { Light(false); }).AppendInterval(interval);
    return round.SetLoops(rounds).SetTarget(Object());
}

void DailySpinLightHandler::Light(bool odd) {
    for (DailySpinLight* light : oddLights)
        light->Toggle(odd);
    for (DailySpinLight* light : evenLights)
        light->Toggle(!odd);
}

void DailySpinLightHandler::Describe(Fields& fields) {
    fields.Add("oddLights", oddLights).Add("evenLights", evenLights);
}

}  // namespace game
