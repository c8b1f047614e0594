#include "platform/time/utility/timer.h"

#include "foundation/extensions/date_text.h"
#include "platform/time/client_time.h"
#include "platform/time/server_time_manager.h"
#include "platform/time/utility/timer_manager.h"

#include <algorithm>
#include <utility>

namespace platform::utility {

// A date outside the calendar could not be read again, and the timer would be gone.
static engine::DateTime WithinCalendar(engine::DateTime time) {
    constexpr engine::DateTime lastDay(std::chrono::year(9999) / 12 / 31);
    return std::clamp(time, engine::DateTime(), lastDay);
}

void Timer::Init(engine::Moment end, TimeBase newBase) {
    Init(end.ToLocal(), newBase, std::chrono::round<std::chrono::minutes>(end.LocalOffset()));
}

void Timer::Init(engine::DateTime newDestTime, TimeBase newBase, UtcOffset newOffset) {
    destTime = WithinCalendar(newDestTime);
    base = newBase;
    offset = newOffset;
}

engine::Moment Timer::End() const {
    return offset ? engine::Moment::FromUtc(DestTime()) - *offset : engine::Moment::FromLocal(DestTime());
}

engine::DateTime Timer::Now() const {
    const engine::Moment now = ServerTimeManager::GetUtcTime(base);
    return offset ? now.ToUtc() + *offset : now.ToLocal();
}

void Timer::SetStartTime(engine::DateTime time) {
    startTime = std::max(startTime, WithinCalendar(time));
}

bool Timer::Look() {
    const engine::DateTime now = WithinCalendar(Now());
    const bool isTrusted = base == TimeBase::Device || ClientTime::GetTrustedTime();
    if (!IsGuessed()) {
        // Only a trusted time moves the start.
        if (isTrusted || startTime.IsZero()) SetStartTime(now);
        return false;
    }
    // Both are readings of a guess, which this one corrects. A guess of an earlier run may have been ahead of
    // that: what was left at the last look doesn't grow.
    const engine::TimeSpan shift =
        std::min(ServerTime::Instance().Correction(), now - std::exchange(startTime, now));
    destTime = WithinCalendar(destTime + shift);
    if (!isTrusted) return shift != engine::TimeSpan::zero();
    destTime = DestTime();
    trustedDestTime.reset();
    return true;
}

void Timer::AddByGuess(engine::TimeSpan span) {
    const engine::DateTime now = Now();
    const engine::DateTime guessedEnd = IsGuessed() ? std::max(destTime, now) : now;
    trustedDestTime = WithinCalendar(trustedDestTime.value_or(destTime) + span);
    destTime = WithinCalendar(guessedEnd + span);
    startTime = now;
}

std::string Timer::StartTimeString() const {
    return foundation::ToText(startTime, TimerManager::TimerDateFormat);
}

std::string Timer::DestTimeString() const {
    return foundation::ToText(DestTime(), TimerManager::TimerDateFormat);
}

engine::TimeSpan Timer::Span() const {
    return End() - ServerTimeManager::GetUtcTime(base);
}

std::string_view Timer::DefaultFormatString() const {
    return TimerManager::GetTimeFormat(Span());
}

std::string Timer::DisplayByFormat(std::string_view format) const {
    return foundation::ToText(Span(), format);
}

}  // namespace platform::utility
