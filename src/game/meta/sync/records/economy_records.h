#pragma once

#include "game/board/match/booster_type.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/sync/records/base_user_data.h"

#include <optional>
#include <string>
#include <utility>

namespace game {

// One without coins is neither written nor read.
struct UserWalletData final : BaseUserData<UserWalletData> {
    static constexpr const char* Kind = SyncKeys::WalletDataKey;

    int CoinCount() const { return inventoryItems.at(ItemId::Coin); }
    // An item that only one of them knows doesn't count.
    bool Equals(const UserWalletData& other) const override;
    // Lives come back by themselves, and an item may be listed before the player has one.
    std::string PlayedPart() const override;
    void Members(engine::JsonFields& fields) override;

    engine::OrderedMap<std::string, int> inventoryItems;
    TimeStamp lastPurchaseTime;
    // Older copies have neither.
    std::optional<std::vector<OwedRewards::Debt>> owedRewards;
    std::optional<std::vector<std::string>> receivedGoods;
};

// The lives themselves are in the wallet. The timers' stamps are readings of a clock that is so many minutes
// ahead of UTC, and in an old record of the device's.
struct UserHeartData final : BaseUserData<UserHeartData> {
    static constexpr const char* Kind = SyncKeys::HeartDataKey;

    // Only the mails are compared.
    bool Equals(const UserHeartData& other) const override;
    std::string PlayedPart() const override;
    std::vector<std::string_view> Readings() const override;
    void Members(engine::JsonFields& fields) override;

    TimeStamp heartRefillStartTimerStamp;
    TimeStamp heartRefillDestTimerStamp;
    TimeStamp infiniteHeartStartTimerStamp;
    TimeStamp infiniteHeartDestTimerStamp;
    std::optional<int> utcOffsetMinutes;
    std::optional<std::string> savedIndicesMailList;
    std::optional<InboxSystem::MailList> mailItems;
    // How often the operators have sent something that lasts for a time, as unlimited lives or boosters: the
    // timers alone wouldn't tell that he has more here than in another copy. None for none.
    std::optional<int> timedGiftCount;
};

struct UserBoosterData final : BaseUserData<UserBoosterData> {
    static constexpr const char* Kind = SyncKeys::BoosterDataKey;

    // Only the four ready boosters have a timer.
    void SetTimerStamp(BoosterType boosterType, engine::DateTime startTime, engine::DateTime endTime);
    // Start and end; both zero unless the record has both.
    std::pair<engine::DateTime, engine::DateTime> GetTimeData(BoosterType boosterType) const;
    // The timers don't count.
    bool Equals(const UserBoosterData& other) const override;
    std::string PlayedPart() const override;
    std::vector<std::string_view> Readings() const override;
    void Members(engine::JsonFields& fields) override;

    bool hasShownReadyBoosterTutorial = false;
    TimeStamp infinityRocketTimeStarStamp;  // so spelt in the cloud
    TimeStamp infinityRocketTimeDestStamp;
    TimeStamp infinityFireCrackerStartTimeStamp;
    TimeStamp infinityFireCrackerDestTimeStamp;
    TimeStamp infinityBombStartTimeStamp;
    TimeStamp infinityBombDestTimeStamp;
    TimeStamp infinityRainbowStartTimeStamp;
    TimeStamp infinityRainbowDestTimeStamp;
    std::optional<int> utcOffsetMinutes;
    // The in-level boosters whose first ones the player has got. Older copies don't say.
    std::optional<std::vector<BoosterType>> ingameBoosterFirstGets;
};

struct UserDailyRewardData final : BaseUserData<UserDailyRewardData> {
    static constexpr const char* Kind = SyncKeys::DailyRewardDataKey;

    std::string PlayedPart() const override;
    void Members(engine::JsonFields& fields) override;

    int dailyGiftIndex = 0;
    TimeStamp lastDateForRefreshTimeStamp;
    TimeStamp lastGainGiftTimeStamp;
};

struct UserPiggyBankData final : BaseUserData<UserPiggyBankData> {
    static constexpr const char* Kind = SyncKeys::PiggyBankDataKey;

    std::string PlayedPart() const override;
    void Members(engine::JsonFields& fields) override;

    int coin = 0;
    bool hasShownOpenPopup = false;
    bool hasShownFullPopup = false;
    bool hasEverOpened = false;
};

// The shop's offers; "dgu" is the one that says don't give up.
struct UserBundleData final : BaseTimedUserData<UserBundleData> {
    static constexpr const char* Kind = SyncKeys::BundleDataKey;

    void Members(engine::JsonFields& fields) override;

    bool isRich = false;
    int beginnerBuyCount = 0;
    bool beginnerHasShownPopup = false;
    TimeStamp dguLastPopupShownTimeStamp;
    bool dguHasPurchased = false;
    bool hardLevelHasPurchasedThisLevel = false;
    bool hardLevelHasShownPopupThisLevel = false;
    TimeStamp hardLevelLastBuyTimeStamp;
    TimeStamp hardLevelJustClosePopupTimeStamp;
    bool superHardLevelHasPurchasedThisLevel = false;
    bool superHardLevelHasShownPopupThisLevel = false;
    bool superHardLevelHasEverFailedThisLevel = false;  // nothing feeds it
    TimeStamp superHardLevelLastBuyTimeStamp;
    TimeStamp superHardLevelJustClosePopupTimeStamp;
    TimeStamp luckyBundleOpenTimeStamp;
    std::optional<int> luckyBundleOpenUtcOffsetMinutes;  // of that reading's clock; an old record has none
    bool luckyBundleHasShowPopup = false;
    bool luckyBundlePurchaseSuccess = false;
};

}  // namespace game
