#pragma once

#include "engine/core/date_time.h"

#include <string>
#include <string_view>

namespace platform {

// Remembers in the preferences when something was done, and counts by the day and by the week. All its times
// are local ones, by the server's clock. SetDidNow also notes how far that clock was ahead of UTC, so that
// the time since then is right in another zone too; of a date that was set otherwise, it is the present
// zone's.
class DatePrefsHelper {
public:
    static constexpr std::string_view SavedDateFormat = "yyyy/MM/dd HH:mm:ss";

    static engine::DateTime GetStandardTime();

    // "Never" for a date that is missing or has another form.
    static engine::DateTime GetSavedDateTime(const std::string& key);
    static void SetDateTime(const std::string& key, engine::DateTime localTime);

    static bool GetDidToday(const std::string& key);
    static bool GetDidThisWeek(const std::string& key);
    static bool GetDidWithinTime(const std::string& key, engine::TimeSpan span);
    // Endless for "never", and for a date so far ahead that a wrong clock must have set it.
    static engine::TimeSpan GetTimeSince(const std::string& key);
    static void SetDidToday(const std::string& key, bool did);
    static void SetDidNow(const std::string& key, bool did);

    // The first reading of a day, or of a week, sets the count back to the default.
    static int GetCountToday(const std::string& key, int defaultValue = 0);
    static void SetCountToday(const std::string& key, int count);
    static void AddCountToday(const std::string& key, int howMany = 1);
    static int GetCountThisWeek(const std::string& key, int defaultValue = 0);
};

}  // namespace platform
