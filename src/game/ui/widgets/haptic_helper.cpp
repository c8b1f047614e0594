#include "game/ui/widgets/haptic_helper.h"

#include "engine/device/vibrator.h"
#include "engine/motion/tween.h"
#include "resources/sound/qj_sound_helper.h"

#include <algorithm>

namespace game {

namespace {

struct Pulse {
    double seconds;
    float amplitude;
};

Pulse PulseOf(HapticHelper::Power power) {
    switch (power) {
        case HapticHelper::Power::Light:
            return {0.01, 0.4f};
        case HapticHelper::Power::Medium:
            return {0.08, 0.471f};
        case HapticHelper::Power::Heavy:
            return {0.15, 1};
    }
    return {0, 0};
}

double SecondsOf(HapticHelper::Interval interval) {
    switch (interval) {
        case HapticHelper::Interval::Short:
            return 0.1;
        case HapticHelper::Interval::Medium:
            return 0.15;
        case HapticHelper::Interval::Long:
            return 0.2;
    }
    return 0;
}

}  // namespace

void HapticHelper::Vibrate(Power power) {
    engine::Vibrator* const vibrator = engine::Vibrator::Current();
    if (!vibrator || !vibrator->IsSupported() || !resources::QJSoundHelper::EnableHaptic()) return;
    vibrator->Vibrate(PulseOf(power).seconds, PulseOf(power).amplitude);
}

void HapticHelper::VibrateRepeat(int repeatCount, Interval interval, Power power) {
    Vibrate(power);
    // A beat must be over before the next one starts.
    const double gap = std::max(SecondsOf(interval), PulseOf(power).seconds + 0.01);
    engine::Sequence beats;
    for (int beat = 1; beat < repeatCount; ++beat)
        beats.InsertCallback(beat * gap, [power] { Vibrate(power); });
}

}  // namespace game
