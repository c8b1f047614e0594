/*
 * Holds a stored count of watched videos against a daily limit that the ad manager supplies. The
 * count and the date it belongs to are two separate preferences, and raising the count leaves the
 * date alone. So IsAdExposureLimitReached has to run before the count can be taken for today's: it
 * compares the stored date with the server's day and starts again from zero when they differ.
 */
#include "platform/ads/video_limit_manager.h"

#include "engine/core/preferences.h"
#include "foundation/extensions/date_text.h"
#include "platform/ads/ad_manager.h"
#include "platform/ads/promotion_log.h"
#include "platform/core/platform.h"
#include "platform/time/server_time.h"
#include "platform/utilities/prefs_util.h"
#include "ui/lock/screen_lock.h"

namespace platform::promotion {
namespace {

using engine::Preferences;

constexpr const char* limitDescription =
    "Unable to watch more reward ads today due to daily limit restrictions. \nYou have watched {2} out of "
    "{3} "
    "ads today.\nPlease wait for {0} hours and {1} minutes until tomorrow.";

std::string TodayText() {
    return foundation::ToText(VideoLimitManager::GetTodayDateUtc(), "yyyy-MM-dd");
}

}  // namespace

int VideoLimitManager::DailyAdViewLimit() {
    const AdManager* const manager = AdManager::Instance();
    // Without a manager the limit is 0. The count then reads 0 too, and 0 >= 0 reports the limit
    // as reached.
    return manager ? manager->RewardDailyLimit() : 0;
}

int VideoLimitManager::TodayVideoExposureCount() {
    // The stored number can be higher than the limit, for instance after the limit went down: 12
    // stored with a limit of 10 reads as 10.
    return std::min(PrefsUtil::GetCount(TodayVideoExposureCountKey), DailyAdViewLimit());
}

void VideoLimitManager::SetTodayVideoExposureCount(int count) {
    Preferences::Current().SetInt(TodayVideoExposureCountKey, count);
    Preferences::Current().Save();
}

std::string VideoLimitManager::LastVideoWatchedDateUtc() {
    // With nothing stored yet, this fixed date differs from today's, so the first check resets the
    // count and writes the real date.
    std::string date = Preferences::Current().GetString(LastVideoWatchedDateKey, "2024-07-03");
    LogLine("AdLimitManager :: Get LastVideoWatchedDate : {0}", date);
    return date;
}

void VideoLimitManager::SetLastVideoWatchedDateUtc(const std::string& date) {
    LogLine("AdLimitManager :: Set LastVideoWatchedDate to {0}", date);
    Preferences::Current().SetString(LastVideoWatchedDateKey, date);
    Preferences::Current().Save();
}

engine::DateTime VideoLimitManager::GetTodayDateUtc() {
    return ServerTime::Instance().GetServerTime().ToUtc().Midnight();
}

engine::TimeSpan VideoLimitManager::GetTimeRemainingUntilMidnight() {
    return std::chrono::days(1) - ServerTime::Instance().GetServerTime().ToUtc().TimeOfDay();
}

bool VideoLimitManager::IsAdExposureLimitReached() {
    // Both sides are text in the form that TodayText writes, so comparing them for equality is
    // enough.
    if (LastVideoWatchedDateUtc() != TodayText()) ResetTodayVideoExposureCount();
    return TodayVideoExposureCount() >= DailyAdViewLimit();
}

void VideoLimitManager::ResetTodayVideoExposureCount() {
    const Preferences::Batch batch;
    // The count goes first. If the date didn't follow, the day would still look new and the reset
    // would run again; a new date beside the old count would charge yesterday's videos to today.
    SetTodayVideoExposureCount(0);
    SetLastVideoWatchedDateUtc(TodayText());
}

void VideoLimitManager::IncrementVideoExposureCount() {
    SetTodayVideoExposureCount(TodayVideoExposureCount() + 1);
}

void VideoLimitManager::RaiseOnVideoShowSuccess() const {
    OnVideoShowSuccess.Call(std::to_string(TodayVideoExposureCount()), std::to_string(DailyAdViewLimit()));
}

void VideoLimitManager::ShowDefaultAdLimitReachedDialog(const AdShowStatusResult& status) {
    ModuleGuard("VideoLimitManager.ShowDefaultAdLimitReachedDialog", [&] {
        std::optional<ui::ScreenLock> lock;
        // If a lock is there already, this one stays empty and leaves it alone. Otherwise it lasts
        // until the end of this block.
        if (!ui::ScreenLock::IsLock()) lock.emplace(ui::LockLook{.enableCurtain = true});
        const std::chrono::hh_mm_ss left(status.timeToNextAdReset);
        const std::string message =
            foundation::Format(limitDescription, left.hours().count() % 24, left.minutes().count(),
                               status.todayAdExposureCount, status.maxAdExposureCount);
        Platform::SystemAlert("Reward Ad Limit Reached Today", message, "OK", "", [](bool) {});
    });
}

}  // namespace platform::promotion
