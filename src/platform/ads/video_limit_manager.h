#pragma once

#include "engine/core/listeners.h"
#include "engine/core/moment.h"

#include <string>

namespace platform::promotion {

enum class AdShowStatus { SHOWABLE, DAILY_LIMIT_REACHED, NOT_SHOWABLE };

struct AdShowStatusResult {
    bool IsVideoExposureLimitReached() const { return todayAdExposureCount >= maxAdExposureCount; }

    int todayAdExposureCount = 0;
    int maxAdExposureCount = 0;
    AdShowStatus adShowStatus = AdShowStatus::NOT_SHOWABLE;
    engine::TimeSpan timeToNextAdReset{};
};

// Counts the videos of the server's UTC day. The count is stored, and all units share it.
class VideoLimitManager {
public:
    static constexpr const char* TodayVideoExposureCountKey = "AdLimitManager_TodayVideoExposureCount";
    static constexpr const char* LastVideoWatchedDateKey = "AdLimitManager_LastVideoWatchedDate";

    static int DailyAdViewLimit();
    // Never more than the limit.
    static int TodayVideoExposureCount();
    static void SetTodayVideoExposureCount(int count);
    static std::string LastVideoWatchedDateUtc();
    static void SetLastVideoWatchedDateUtc(const std::string& date);
    static engine::DateTime GetTodayDateUtc();
    static engine::TimeSpan GetTimeRemainingUntilMidnight();

    // Only this notices a new day.
    static bool IsAdExposureLimitReached();
    static void ResetTodayVideoExposureCount();
    static void IncrementVideoExposureCount();
    static void ShowDefaultAdLimitReachedDialog(const AdShowStatusResult& status);

    void RaiseOnVideoShowSuccess() const;

    // Today's count and the limit.
    engine::Listeners<const std::string&, const std::string&> OnVideoShowSuccess;
};

}  // namespace platform::promotion
