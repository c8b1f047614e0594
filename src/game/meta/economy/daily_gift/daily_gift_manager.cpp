/*
 * Keeps a round of daily gifts in three preferences: the index of the next gift, the midnight of
 * the day the index last moved, and the time of the last claim. CanShowPopup reads them to tell
 * whether a gift is due. SetClaim puts the gift among the owed rewards and only then moves the
 * index, since the gift and its log entry are both looked up by it. After the last day the index
 * wraps to 0, which together with a claim time means that the round is complete.
 */
#include "game/meta/economy/daily_gift/daily_gift_manager.h"

#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "engine/core/random.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/alarm_manager.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/sync/data_sync_helper.h"
#include "platform/analytics/common_log/tillward_logger.h"
#include "platform/notifications/alarm.h"
#include "platform/time/client_time.h"
#include "platform/time/date_prefs_helper.h"
#include "platform/time/time_helper.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

namespace game {
namespace {

using engine::Preferences;
using platform::DatePrefsHelper;

// The highest cleared index must reach this: 6 brings no gift yet, 7 does.
constexpr int levelsBeforeDailyGift = 7;

}  // namespace

int DailyGiftManager::DailyGiftIndex() {
    return Preferences::Current().GetInt(DailyGiftStackCountKey);
}

void DailyGiftManager::SetDailyGiftIndex(int dayIndex) {
    Preferences::Current().SetInt(DailyGiftStackCountKey, dayIndex);
}

engine::DateTime DailyGiftManager::LastDateForRefresh() {
    return DatePrefsHelper::GetSavedDateTime(DailyGiftLastDateRefreshDayKey);
}

void DailyGiftManager::SetLastDateForRefresh(engine::DateTime date) {
    DatePrefsHelper::SetDateTime(DailyGiftLastDateRefreshDayKey, date);
}

engine::DateTime DailyGiftManager::LastGainGift() {
    return DatePrefsHelper::GetSavedDateTime(DailyGiftLastReceivedDateKey);
}

void DailyGiftManager::SetLastGainGift(engine::DateTime time) {
    DatePrefsHelper::SetDateTime(DailyGiftLastReceivedDateKey, time);
}

// -- whether one is due

engine::DateTime DailyGiftManager::GetStandardTime() {
    return DatePrefsHelper::GetStandardTime();
}

bool DailyGiftManager::IsTodayGiftReceived() {
    // Either date alone closes the day.
    return IsTodayOrLater(LastGainGift()) || IsTodayOrLater(LastDateForRefresh());
}

// A date that is still further ahead comes from a wrong clock, and must not hold back the gifts until then.
bool DailyGiftManager::IsTodayOrLater(engine::DateTime date) {
    const engine::DateTime now = GetStandardTime();
    // The lower bound is inclusive because OnDayChanged stores midnight itself. The upper one lets
    // a date lie somewhat ahead, as it does once a journey west has turned the local clock back.
    return now.Midnight() <= date && date <= now + platform::TimeHelper::BetweenFarthestZones;
}

bool DailyGiftManager::IsAvailableLevel() {
    return PlayerInfo::HighestClearedLevelIndex() >= levelsBeforeDailyGift;
}

bool DailyGiftManager::CanShowPopup() {
    return platform::ClientTime::GetTrustedTime() && !IsComplete() && !IsTodayGiftReceived() &&
           IsAvailableLevel() && engine::Device::IsReachable();
}

// -- the gifts

const DailyGift& DailyGiftManager::GetDailyRewardIndexOf(int dayIndex) {
    // Built on the first call and kept for the whole run, so GetCurrentDailyReward can hand out a
    // pointer into it.
    static const std::array<DailyGift, DayCount> DailyRewardData{{
        {{RewardInfo::InfiniteHeart(15)}},
        {{RewardInfo::Coin(100)}},
        {{RewardInfo::FireCracker(1)}},
        {{RewardInfo::InfiniteHeart(30), RewardInfo::Coin(150)}},
        {{RewardInfo::Coin(200), RewardInfo::Bomb(1)}},
        {{RewardInfo::InfiniteHeart(60), RewardInfo::Coin(350)}},
        {{RewardInfo::Coin(500), RewardInfo::InfiniteHeart(60), RewardInfo::Rainbow(1)}},
    }};
    // Only the upper end throws: 7 is refused, while -1 is read as day 0 below.
    if (dayIndex >= DayCount) throw std::out_of_range(fmt::format("the daily gift has no day {}", dayIndex));
    return DailyRewardData[static_cast<size_t>(std::max(dayIndex, 0))];
}

const DailyGift* DailyGiftManager::GetCurrentDailyReward() {
    return foundation::Guard("DailyGiftManager.GetCurrentDailyReward",
                             [] { return &GetDailyRewardIndexOf(DailyGiftIndex()); });
}

std::vector<RewardInfo> DailyGiftManager::GetCurrentDailyRewardInfo() {
    const DailyGift* const gift = GetCurrentDailyReward();
    return gift ? gift->rewards : std::vector<RewardInfo>();
}

std::string DailyGiftManager::GetSpriteNamePrefix(int dayIndex) {
    // Three days share a box: 0 to 2 give dailybox01, 3 to 5 dailybox02, and 6 or more dailybox03.
    // A negative day gives dailybox00.
    return fmt::format("dailybox{:02}", dayIndex < 0 ? 0 : std::min(dayIndex / 3 + 1, 3));
}

// -- claiming

void DailyGiftManager::SetClaim() {
    const Preferences::Batch oneWrite;
    // An earlier one need not wait until he is free at home.
    OwedRewards::Give(TillwardWhere::DailyReward);
    // This and the log must come before Refresh moves the index. With index 3 the player is owed
    // 30 of infinite hearts and 150 coins, the log says 3, and the index becomes 4 if it hasn't
    // moved today.
    OwedRewards::Add(TillwardWhere::DailyReward, GetCurrentDailyRewardInfo());
    SendLog();
    Refresh();
    SetDidToday();
    DataSyncHelper::UploadDailyRewardData();
}

void DailyGiftManager::SendLog() {
    LogHelper::SendCustomLog("daily_reward",
                             {DailyGiftIndex(), platform::commonlog::TillwardStage::StageName()});
}

void DailyGiftManager::Refresh() {
    // The index moves at most once a day, since OnDayChanged stores today's midnight, which then
    // passes this test.
    if (!IsTodayOrLater(LastDateForRefresh())) OnDayChanged();
}

void DailyGiftManager::OnDayChanged() {
    SetLastDateForRefresh(GetStandardTime().Midnight());
    // A stored index out of range is clamped first, so the result stays within 0 to 6: 6 wraps to
    // 0, and 9 is taken as 6 and wraps as well.
    SetDailyGiftIndex((std::clamp(DailyGiftIndex(), 0, DayCount - 1) + 1) % DayCount);
}

void DailyGiftManager::ResetAsCheat() {
    const Preferences::Batch oneWrite;
    for (const char* key :
         {DailyGiftStackCountKey, DailyGiftLastDateRefreshDayKey, DailyGiftLastReceivedDateKey})
        Preferences::Current().DeleteKey(key);
    OwedRewards::Drop(TillwardWhere::DailyReward);
    DataSyncHelper::UploadDailyRewardData();
}

// -- reminders

void DailyGiftManager::RegisterAlarms() {
    constexpr std::array sentences{
        "Don't forget to claim your daily reward!🎁", "Your daily reward is ready! Come and get!🎁",
        "Play Glintberry, and get daily reward!🎁", "Don't miss out on your daily reward!🎁"};
    if (!IsAvailableLevel() || IsComplete()) return;
    const engine::DateTime tomorrow = engine::Clock::Now().Midnight() + std::chrono::days(1);
    for (int day = 0; day < DayCount; ++day) {
        const engine::DateTime date = AlarmManager::GetAlarmDate(day, AlarmManager::DailyRewardAlarmHour, 0);
        // Only today's reminder can be dropped for a gift already taken; those of later days stay.
        const bool hasItsGift = date < tomorrow && IsTodayGiftReceived();
        if (hasItsGift || AlarmManager::AsksBackOn(date)) continue;
        const char* const sentence = sentences[static_cast<size_t>(
            engine::Random::Shared().Next(0, static_cast<int>(sentences.size())))];
        platform::Alarm::Register(fmt::format("DailyReward_{}", day), AlarmManager::Title, sentence, date);
    }
}

}  // namespace game
