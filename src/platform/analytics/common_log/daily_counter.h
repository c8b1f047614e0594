#pragma once

#include "foundation/settings/prefs.h"
#include "platform/utilities/prefs_util.h"

namespace platform::commonlog {

// A stored count that begins anew with each local day.
class DailyCounter {
public:
    DailyCounter(std::string countKey, std::string dateKey)
        : count(std::move(countKey)), date(std::move(dateKey)) {}

    int Get() const { return PrefsUtil::GetCount(count.Key()); }
    // Saves, and gives the new count.
    int CountOne() const {
        const engine::DateTime today = engine::Clock::Now().Midnight();
        const bool isNewDay = date.Get() < today;
        if (isNewDay) date.Set(today);
        count.Set(isNewDay ? 1 : Get() + 1);
        engine::Preferences::Current().Save();
        return Get();
    }

private:
    foundation::IntPrefs count;
    foundation::DateTimePrefs date;
};

}  // namespace platform::commonlog
