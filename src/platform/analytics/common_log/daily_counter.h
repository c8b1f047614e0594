#pragma once

#include "foundation/settings/prefs.h"

#include <limits>

namespace platform::commonlog {

// Whatever was stored.
inline int OneMore(int count) {
    return count < std::numeric_limits<int>::max() ? count + 1 : count;
}

// A stored count that begins anew with each local day.
class DailyCounter {
public:
    DailyCounter(std::string countKey, std::string dateKey)
        : count(std::move(countKey)), date(std::move(dateKey)) {}

    int Get() const { return count.Get(); }
    // Saves, and gives the new count.
    int CountOne() const {
        const engine::DateTime today = engine::Clock::Now().Midnight();
        const bool isNewDay = date.Get() < today;
        if (isNewDay) date.Set(today);
        count.Set(isNewDay ? 1 : OneMore(Get()));
        engine::Preferences::Current().Save();
        return Get();
    }

private:
    foundation::IntPrefs count;
    foundation::DateTimePrefs date;
};

}  // namespace platform::commonlog
