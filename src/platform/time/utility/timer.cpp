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

void Timer::Init(engine::DateTime localDestTime, TimeBase newBase) {
    destTime = WithinCalendar(localDestTime);
    base = newBase;
}

void Timer::SetStartTime(engine::DateTime localTime) {
    startTime = std::max(startTime, WithinCalendar(localTime));
}

std::string Timer::StartTimeString() const {
    return foundation::ToText(startTime, TimerManager::TimerDateFormat);
}

std::string Timer::DestTimeString() const {
    return foundation::ToText(destTime, TimerManager::TimerDateFormat);
}

engine::TimeSpan Timer::Span() const {
    return destTime - ServerTimeManager::GetLocalTime(base);
}

std::string_view Timer::DefaultFormatString() const {
    return TimerManager::GetTimeFormat(Span());
}

std::string Timer::DisplayByFormat(std::string_view format) const {
    return foundation::ToText(Span(), format);
}

}  // namespace platform::utility
