/*
 * Carries the player's economy state between the live managers and the records used for syncing.
 * Each Read fills a record from the managers, and the matching Write puts a record back into them.
 * Timers travel as clock readings together with the UTC offset they were taken by, so Write must
 * hand over both. Absent fields are not treated alike: some leave the present state alone, some
 * clear it, and one is worked out from the player's progress.
 */
#include "game/meta/sync/converters/economy_converters.h"

#include "engine/core/clock.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/gifts/sent_goods.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/rewards/received_goods.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "game/meta/shop/store/store_system.h"
#include "platform/time/utility/timer.h"

#include <algorithm>
#include <tuple>

namespace game {
namespace {

using platform::utility::Timer;

// Counted in minutes because not all zones lie at whole hours: an offset of 5:30 becomes 330.
int LocalUtcOffset() {
    return static_cast<int>(engine::Clock::UtcNow().LocalOffset() / std::chrono::minutes(1));
}

// Start and end. The record has one clock for all its timers.
std::pair<engine::DateTime, engine::DateTime> ReadingsBy(int utcOffsetMinutes, const Timer& timer) {
    // The end is shifted to the record's clock and the start is counted back from it, so the
    // length is kept whatever offset the timer was set by. An end at 10:00 UTC, an offset of 120
    // and a length of 30 minutes give 11:30 and 12:00.
    const engine::DateTime end = timer.End().ToUtc() + std::chrono::minutes(utcOffsetMinutes);
    return {end - (timer.DestTime() - timer.StartTime()), end};
}

void ReadTimer(const ServerTimers::TimerPtr& timer, int utcOffsetMinutes, TimeStamp& start, TimeStamp& dest) {
    // Without a timer both stamps stay as they are in the record.
    if (timer) std::tie(start, dest) = ReadingsBy(utcOffsetMinutes, *timer);
}

void WriteItemCounts(const UserWalletData& record) {
    // Goes through the wallet's items and not the record's, so an id the wallet does not hold is
    // passed over, and an item the record lacks keeps its count.
    for (InventoryItem& item : Wallet::Inventory()) {
        const auto restored = record.inventoryItems.find(item.id);
        if (restored == record.inventoryItems.end() || restored->second == item.count) continue;
        if (!UserWalletDataConverter::CanSyncItem(item.id)) continue;
        item.count = restored->second;
        // Fired after the count is set, so that a listener that looks at the item finds the
        // restored number. An unchanged count fires nothing.
        Wallet::FireItemChangedEvent(item, item.count, ItemCount::Total);
    }
}

}  // namespace

bool UserWalletDataConverter::IsReadyToSync() const {
    return Wallet::IsValid();
}

void UserWalletDataConverter::Read(UserWalletData& record) const {
    for (const InventoryItem& item : Wallet::Inventory()) {
        // The same test guards the way back in WriteItemCounts, so both directions cover the same
        // items.
        if (CanSyncItem(item.id)) record.inventoryItems[item.id] = item.count;
    }
    record.lastPurchaseTime = StoreSystem::LastPurchasedTime();
    record.owedRewards = OwedRewards::All();
    record.receivedGoods = ReceivedGoods::All();
}

void UserWalletDataConverter::Write(const UserWalletData& record) {
    // A restore holds back all uploads, so the director need not stop listening.
    WriteItemCounts(record);
    // A failed save ends the restore here, before the purchase time, the owed rewards and the
    // received goods are touched. The counts in memory have already changed by then.
    if (!Wallet::Save()) throw std::runtime_error("the wallet could not be saved");
    // What the record lacks, here and in the two lines below, keeps its present value.
    if (record.lastPurchaseTime) StoreSystem::SetLastPurchasedTime(record.lastPurchaseTime.Time());
    if (record.owedRewards) OwedRewards::Replace(*record.owedRewards);
    if (record.receivedGoods) ReceivedGoods::Replace(*record.receivedGoods);
}

bool UserHeartDataConverter::IsReadyToSync() const {
    return Wallet::IsValid();
}

void UserHeartDataConverter::Read(UserHeartData& record) const {
    HeartManager& hearts = HeartManager::Instance();
    // Stores the offset in the record and returns it, so both timers below are read by the same
    // clock that Write is told of.
    const int offset = record.utcOffsetMinutes.emplace(LocalUtcOffset());
    ReadTimer(hearts.GetHeartTimer(), offset, record.heartRefillStartTimerStamp,
              record.heartRefillDestTimerStamp);
    ReadTimer(hearts.GetInfiniteHeartTimer(), offset, record.infiniteHeartStartTimerStamp,
              record.infiniteHeartDestTimerStamp);
    record.savedIndicesMailList = InboxSystem::SavedIndicesMailList();
    record.mailItems = InboxSystem::Mails();
    // A count of zero is left out, and Write takes a missing one as zero.
    if (const int count = SentGoods::TimedCount()) record.timedGiftCount = count;
}

void UserHeartDataConverter::Write(const UserHeartData& record) {
    HeartManager& hearts = HeartManager::Instance();
    const Timer::UtcOffset offset(record.utcOffsetMinutes);
    // Both stamps are needed. Without them the present refill timer is left alone, unlike the
    // infinite one, which is removed in any case.
    if (record.heartRefillStartTimerStamp && record.heartRefillDestTimerStamp)
        hearts.InitHeartTimer(record.heartRefillStartTimerStamp.Time(),
                              record.heartRefillDestTimerStamp.Time(), offset);
    // The minutes of the copy that it replaces end with that.
    ServerTimers::Remove(HeartManager::TimerInfiniteHeartKey);
    if (record.infiniteHeartStartTimerStamp && record.infiniteHeartDestTimerStamp) {
        hearts.InitInfiniteHeartTimer(record.infiniteHeartStartTimerStamp.Time(),
                                      record.infiniteHeartDestTimerStamp.Time(), offset);
    }
    // Missing mails are loaded as an empty list and not skipped.
    InboxSystem::Load(record.savedIndicesMailList.value_or(""),
                      record.mailItems.value_or(InboxSystem::MailList()));
    // The list is made anew from the mails, lest one that disagrees with them lose some at the next start.
    InboxSystem::Instance().Save();
    SentGoods::SetTimedCount(record.timedGiftCount.value_or(0));
}

void UserBoosterDataConverter::Read(UserBoosterData& record) const {
    record.hasShownReadyBoosterTutorial = BoosterData::HasReadyBoosterTutorialShown();
    const int offset = record.utcOffsetMinutes.emplace(LocalUtcOffset());
    for (const ReadyBoosterInfo& booster : BoosterData::ReadyBoosterInfoValues()) {
        // A booster without a timer gets no stamp, and Write takes a zero start to mean that none
        // was running.
        if (const auto timer = BoosterData::GetInfiniteBoosterTimer(booster.boosterType)) {
            const auto [start, end] = ReadingsBy(offset, *timer);
            record.SetTimerStamp(booster.boosterType, start, end);
        }
    }
    // Made even if nothing goes into it: an empty list says that no booster was given yet, while a
    // missing one makes Write judge by the progress.
    auto& given = record.ingameBoosterFirstGets.emplace();
    for (const IngameBoosterInfo& booster : BoosterData::IngameBoosterInfoValues()) {
        if (BoosterData::HasIngameBoosterFirstGet(booster.boosterType)) given.push_back(booster.boosterType);
    }
}

void UserBoosterDataConverter::Write(const UserBoosterData& record) {
    BoosterData::SetHasReadyBoosterTutorialShown(record.hasShownReadyBoosterTutorial);
    // Clears all of them first, because the loop below sets only those with a start in the record.
    BoosterData::ResetAllInfiniteBooster();
    for (const ReadyBoosterInfo& booster : BoosterData::ReadyBoosterInfoValues()) {
        const auto [start, end] = record.GetTimeData(booster.boosterType);
        if (!start.IsZero()) {
            BoosterData::SetInfiniteBoosterTime(booster.boosterType, start, end,
                                                Timer::UtcOffset(record.utcOffsetMinutes));
        }
    }
    // If the list is there it alone decides. Otherwise a booster with a minimum level number of 9
    // counts as given when the highest cleared index is 9, but not when it is 8. The flag is
    // written either way, so a wrong one left from before is cleared too.
    const auto& given = record.ingameBoosterFirstGets;
    for (const IngameBoosterInfo& booster : BoosterData::IngameBoosterInfoValues()) {
        // By now the progress is the restored one.
        const bool hasGot = given ? std::ranges::count(*given, booster.boosterType) > 0
                                  : PlayerInfo::HighestClearedLevelIndex() >= booster.GetMinLevelNumber();
        BoosterData::SetIngameBoosterFirstGet(booster.boosterType, hasGot);
    }
}

void UserDailyRewardDataConverter::Read(UserDailyRewardData& record) const {
    record.dailyGiftIndex = DailyGiftManager::DailyGiftIndex();
    record.lastDateForRefreshTimeStamp = DailyGiftManager::LastDateForRefresh();
    record.lastGainGiftTimeStamp = DailyGiftManager::LastGainGift();
}

void UserDailyRewardDataConverter::Write(const UserDailyRewardData& record) {
    DailyGiftManager::SetDailyGiftIndex(record.dailyGiftIndex);
    // The index above is always replaced, but a date that the record lacks leaves the present one
    // standing.
    if (record.lastDateForRefreshTimeStamp)
        DailyGiftManager::SetLastDateForRefresh(record.lastDateForRefreshTimeStamp.Time());
    if (record.lastGainGiftTimeStamp) DailyGiftManager::SetLastGainGift(record.lastGainGiftTimeStamp.Time());
}

void UserPiggyBankDataConverter::Read(UserPiggyBankData& record) const {
    PiggyBankManager& bank = PiggyBankManager::Instance();
    record.coin = bank.GetCoinCount(ProgressType::Total);
    record.hasShownOpenPopup = bank.Data().HasShownOpenPopup();
    record.hasShownFullPopup = bank.Data().HasShownFullPopup();
    // This flag is kept by ContentsOpenHelper and not in the bank's own data, so Write has to put
    // it back there.
    record.hasEverOpened = ContentsOpenHelper::HasEverOpened(ContentsOpenHelper::Contents::PiggyBank);
}

void UserPiggyBankDataConverter::Write(const UserPiggyBankData& record) {
    PiggyBankManager& bank = PiggyBankManager::Instance();
    // Nothing is tested for absence here: all four values replace the present ones, a coin count
    // of 0 included.
    bank.WritePiggyCoin(record.coin);
    bank.Data().SetHasShownOpenPopup(record.hasShownOpenPopup);
    bank.Data().SetHasShownFullPopup(record.hasShownFullPopup);
    ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::PiggyBank, record.hasEverOpened);
}

}  // namespace game
