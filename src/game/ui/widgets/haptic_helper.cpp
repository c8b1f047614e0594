/*
 * Turns three strengths into motor pulses, single or in a row. Calls to vibrate end in
 * VibrateInternal, which gives up unless a pulse is possible and the player's setting is on, then
 * takes length and amplitude from PulseOf. VibrateRepeat plays its first beat directly and leaves
 * the others to a sequence.
 */
#include "game/ui/widgets/haptic_helper.h"

#include "engine/core/application.h"
#include "engine/device/vibrator.h"
#include "engine/motion/tween.h"
#include "foundation/diagnostics/colored_debug.h"
#include "game/ui/widgets/setting_manager.h"

#include <algorithm>

#include <fmt/format.h>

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
    // A value outside the enumeration gets an empty pulse.
    return {0, 0};
}

}  // namespace

bool HapticHelper::IsAvailable() {
    const engine::Vibrator* const vibrator = engine::Vibrator::Current();
    return engine::Application::IsEditor() || (vibrator && vibrator->IsSupported());
}

double HapticHelper::GetDuration(Power power) {
    return PulseOf(power).seconds;
}

float HapticHelper::GetAmplitude(Power power) {
    return PulseOf(power).amplitude;
}

double HapticHelper::ToSecond(Interval interval) {
    switch (interval) {
        case Interval::Short:
            return 0.1;
        case Interval::Medium:
            return 0.15;
        case Interval::Long:
            return 0.2;
    }
    return 0;
}

void HapticHelper::VibrateInternal(Power power) {
    // Checked for each beat, so switching haptics off also silences what is left of a running
    // VibrateRepeat.
    if (!IsAvailable() || !SettingManager::IsHapticOn()) return;
    const auto [seconds, amplitude] = PulseOf(power);
    if (engine::Application::IsEditor()) {
        foundation::ColoredDebug::Log(fmt::format("[HapticHelper] Vibrate - {}s / amp{}", seconds, amplitude),
                                      foundation::DebugColor::Lime);
    }
    // The editor counts as available even without a vibrator, hence the second test.
    if (engine::Vibrator* const motor = engine::Vibrator::Current()) motor->Vibrate(seconds, amplitude);
}

void HapticHelper::VibrateRepeat(int repeatCount, Interval interval, Power power) {
    VibrateInternal(power);
    // A beat must be over before the next one starts.
    const double gap = std::max(ToSecond(interval), GetDuration(power) + 0.01);
    engine::Sequence beats;
    // Starts at 1 because the first beat has been played, so a count of 0 or less still gives one.
    // Three beats with a gap of 0.16 put the others at 0.16 and 0.32 s.
    for (int beat = 1; beat < repeatCount; ++beat)
        beats.InsertCallback(beat * gap, [power] { VibrateInternal(power); });
}

}  // namespace game
