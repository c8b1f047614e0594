#include "platform/time/utility/timer.h"

#include "foundation/extensions/date_text.h"
#include "platform/time/server_time_manager.h"
#include "platform/time/utility/timer_manager.h"

#include <algorithm>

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
    return offset ? engine::Moment::FromUtc(destTime) - *offset : engine::Moment::FromLocal(destTime);
}

engine::DateTime Timer::Now() const {
    const engine::Moment now = ServerTimeManager::GetUtcTime(base);
    return offset ? now.ToUtc() + *offset : now.ToLocal();
}

void Timer::SetStartTime(engine::DateTime time) {
    startTime = std::max(startTime, WithinCalendar(time));
}

std::string Timer::StartTimeString() const {
    return foundation::ToText(startTime, TimerManager::TimerDateFormat);
}

std::string Timer::DestTimeString() const {
    return foundation::ToText(destTime, TimerManager::TimerDateFormat);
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
