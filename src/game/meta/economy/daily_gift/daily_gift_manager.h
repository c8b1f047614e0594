#pragma once

#include "engine/core/date_time.h"
#include "game/meta/economy/rewards/reward_info.h"

#include <string>
#include <vector>

namespace game {

struct DailyGift {
    std::vector<RewardInfo> rewards;
};

// Seven gifts, one for each day on which the player comes; a day without him resets nothing. Days are local
// ones by the server's clock, and count from 0.
class DailyGiftManager {
public:
    static constexpr int DayCount = 7;
    static constexpr const char* DailyGiftStackCountKey = "DAILY_GIFT_STACK";
    static constexpr const char* DailyGiftLastDateRefreshDayKey = "DAILY_GIFT_LAST_DATE_REFRESHING_KEY";
    static constexpr const char* DailyGiftLastReceivedDateKey = "DAILY_GIFT_LAST_RECEIVED_DATE";

    // The day whose gift comes next.
    static int DailyGiftIndex();
    static void SetDailyGiftIndex(int dayIndex);
    // The midnight before the index last moved.
    static engine::DateTime LastDateForRefresh();
    static void SetLastDateForRefresh(engine::DateTime date);
    static engine::DateTime LastGainGift();
    static void SetLastGainGift(engine::DateTime time);

    static engine::DateTime GetStandardTime();
    // Also on a day that a journey west has brought back.
    static bool IsTodayGiftReceived();
    static bool IsComplete() { return !LastGainGift().IsZero() && DailyGiftIndex() == 0; }
    static bool IsAvailableLevel();
    static bool CanShowPopup();

    // Throws for a day after the last.
    static const DailyGift& GetDailyRewardIndexOf(int dayIndex);
    // None, or empty, and reported, when the stored day is none of the seven.
    static const DailyGift* GetCurrentDailyReward();
    static std::vector<RewardInfo> GetCurrentDailyRewardInfo();
    static bool IsLastDayOfWeek(int dayIndex) { return dayIndex >= DayCount - 1; }
    static std::string GetSpriteNamePrefix(int dayIndex);
    static std::string GetHeadChestSpriteName(int dayIndex) {
        return GetSpriteNamePrefix(dayIndex) + "_head";
    }
    static std::string GetBodyChestSpriteName(int dayIndex) {
        return GetSpriteNamePrefix(dayIndex) + "_body";
    }

    // Moves on to the next day, and leaves the gift among the OwedRewards.
    static void SetClaim();
    static void SendLog();
    static void ResetAsCheat();

    // For the evenings on which a gift will wait.
    static void RegisterAlarms();

private:
    static bool IsTodayOrLater(engine::DateTime date);
    static void Refresh();
    static void OnDayChanged();
    static void SetDidToday() { SetLastGainGift(GetStandardTime()); }
};

}  // namespace game
