#pragma once

#include "platform/time/utility/timer.h"

#include <memory>
#include <string>

namespace game {

// Named timers on the server's clock. The caller saves the preferences.
class ServerTimers {
public:
    using TimerPtr = std::shared_ptr<platform::utility::Timer>;

    static TimerPtr Get(const std::string& key);

    // Of a length of time.
    static void Set(const std::string& key, engine::Moment end);
    static void AddMinutes(const std::string& key, int minutes);
    // Of the calendar: done when the clock on the wall shows that time.
    static void SetByCalendar(const std::string& key, engine::DateTime destTime);
    // In place of the old one, whatever its start was.
    static void InitTimer(const std::string& key, engine::DateTime startTime, engine::DateTime destTime,
                          platform::utility::Timer::UtcOffset offset = {});
    static void Remove(const std::string& key);
};

}  // namespace game
