/*
 * Three independent helpers for the race screens: a countdown, a toast and a spinner. The
 * countdown keeps its finish time while hidden and takes it up again when enabled. The other two
 * hold no state that the screens share.
 */
#include "game/social/race/treasure/vantrell_race_widgets.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/guard.h"

#include <cmath>

#include <fmt/format.h>

namespace game {

using namespace engine;

// Until SetFinishTime is called the finish is the moment of creation, so the timer counts as run
// out.
VantrellRaceTimer::VantrellRaceTimer() : finishDateTime(Clock::UtcNow()) {
    SetFormat(TimeFormatFunc);
}

std::string VantrellRaceTimer::TimeFormatFunc(TimeSpan span) {
    // Whole days, cut and not rounded: 47 hours read "1 Day", and 23 hours fall through to the
    // clock format.
    const auto days = std::chrono::duration_cast<std::chrono::days>(span).count();
    if (days < 1) return GetDisplayByFormat(span);
    return fmt::format("{} {}", days, days == 1 ? "Day" : "Days");
}

void VantrellRaceTimer::SetFinishTime(Moment finishTime) {
    finishDateTime = finishTime;
    UpdateTimerText();
}

void VantrellRaceTimer::SetRemainTime(TimeSpan remainTime) {
    SetFinishTime(Clock::UtcNow() + remainTime);
}

void VantrellRaceTimer::SetFinishText(std::string text) {
    finishText = std::move(text);
    UpdateTimerText();
}

void VantrellRaceTimer::UpdateTimerText() {
    // While hidden just the stored values change. WhenEnabled comes back here and starts the
    // count.
    if (!IsActive()) return;
    // A time already past gets no callback, so showing a race that ended earlier doesn't call the
    // listeners.
    if (TimeLeft(finishDateTime) <= TimeSpan::zero()) return StartTimer(finishDateTime);
    StartTimer(finishDateTime, [this] { onTimerFinished.Call(); });
}

void VantrellRaceTimer::SetTimerWhenFinished(const Callback& onFinished) {
    ShowText(finishText);
    if (onFinished) foundation::Guard("VantrellRaceTimer.OnTimerFinished", onFinished);
}

ToastMessageAnim* VantrellRaceToastMessageAnimPopup::Show(std::string message, SceneObject* parent) {
    return foundation::Guard("VantrellRaceToastMessageAnimPopup.Show", [&] {
        return ToastMessageAnim::Show(std::move(message), parent ? *parent : Scene::Current().Root(),
                                      "VantrellRaceToastMessageAnimPopup");
    });
}

void VantrellRaceRotate::EachFrame() {
    const Vec3 angles = Object().LocalAngles() + speed * static_cast<float>(FrameLoop::Current().DeltaTime());
    // Keeps the angles from growing without end: 350 plus 20 becomes 10. The sign stays, so -370
    // becomes -10.
    Object().SetLocalAngles(
        {std::fmod(angles.x, 360.f), std::fmod(angles.y, 360.f), std::fmod(angles.z, 360.f)});
}

void VantrellRaceRotate::Describe(Fields& fields) {
    fields.Add("xSpeed", speed.x).Add("ySpeed", speed.y).Add("zSpeed", speed.z);
}

}  // namespace game
