/*
 * Turns the time left until a moment into a label's text. CountDown does so every second for the
 * derived timers, and SetTimerText once; both end in the virtual SetTimerWhenFinished when no time
 * is left, so an override there sees either ending.
 */
#include "game/ui/widgets/timers/base_timer_holder.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/guard.h"
#include "platform/time/server_time_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

std::string BaseTimerHolder::GetDisplayByFormat(TimeSpan span) {
    const auto days = std::chrono::duration_cast<std::chrono::days>(span);
    const std::chrono::hh_mm_ss rest(span - days);
    const auto hours = rest.hours().count();
    // 50 hours and 30 minutes give "2d 2h"; 48 hours and 10 minutes have no whole hour over and
    // give "2days". Minutes show only below one day.
    if (days.count() < 1)
        return fmt::format("{:02}:{:02}:{:02}", hours, rest.minutes().count(), rest.seconds().count());
    if (hours != 0) return fmt::format("{}d {}h", days.count(), hours);
    return fmt::format("{}{}", days.count(), days.count() == 1 ? "day" : "days");
}

TimeSpan BaseTimerHolder::TimeLeft(Moment destTime) const {
    return destTime - platform::ServerTimeManager::GetUtcTime(clock);
}

void BaseTimerHolder::SetTimerText(const platform::utility::Timer* timer) {
    if (timer) ShowTimeLeft(timer->Span());
}

void BaseTimerHolder::ShowTimeLeft(TimeSpan span) {
    if (span <= TimeSpan::zero()) return SetTimerWhenFinished();
    UpdateTimerText(span);
}

void BaseTimerHolder::ShowText(std::string text) {
    timerText->SetText(std::move(text));
}

void BaseTimerHolder::UpdateTimerText(TimeSpan span) {
    ShowText(format(span));
}

void BaseTimerHolder::SetTimerWhenFinished(const Callback& onFinished) {
    // Guarded, so that the last text is written even if the callback fails. It comes after the
    // callback and replaces what that wrote to the label.
    if (onFinished) foundation::Guard("SetTimerWhenFinished", onFinished);
    ShowText(finishText);
}

Task<> BaseTimerHolder::CountDown(Moment destTime, Callback onFinished, Callback eachTick) {
    // The time left is read anew in each pass, so late ticks do not add up. With 2.5 seconds left
    // it writes at about 2.5, 1.5 and 0.5, then finishes; a moment that has passed finishes
    // without a tick.
    for (TimeSpan left; (left = TimeLeft(destTime)) > TimeSpan::zero();) {
        if (eachTick) eachTick();
        UpdateTimerText(left);
        co_await Delay(1);
    }
    SetTimerWhenFinished(onFinished);
}

void BaseTimerHolder::Describe(Fields& fields) {
    using enum platform::TimeBase;
    fields.Add("timerText", timerText)
        .Add("finishText", finishText)
        .Choice("clock", clock, {{"server", Server}, {"device", Device}});
}

}  // namespace game
