/*
 * Holds the rules of the prize wheel: when it is open, what its slots hold, what a spin costs and
 * how a prize is drawn. The stored spin count selects both table and price, so it must grow only
 * after the spin is paid. The popup draws a Pick, logs it and passes it to SpendSpin, which takes
 * the coins and records the prize as owed. GetReward later settles that debt and grants the prize.
 */
#include "game/meta/events/spin/daily_spin_manager.h"

#include "engine/core/preferences.h"
#include "engine/device/device.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/colored_debugger.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/sync/data_sync_helper.h"
#include "platform/time/client_time.h"
#include "platform/time/time_helper.h"

#include <algorithm>

namespace game {

namespace {

using SlotKind = DailySpinRewardInfo::Kind;

// A balance of exactly 900 still counts as poor.
constexpr int mostCoinsOfThePoor = 900;

// The weights follow the order of the slots, so the second one is that of the 300 coins.
DailySpinManager::Table FreeTable(const std::array<int, DailySpinManager::MaxPieCount>& weights) {
    return {{{{RewardInfo::MixingBowl(1)}, weights[0]},
             {{RewardInfo::Coin(300)}, weights[1]},
             {{RewardInfo::Scoop(1)}, weights[2]},
             {{RewardInfo::FireCracker(1)}, weights[3]},
             {{RewardInfo::RollingPin(1)}, weights[4]},
             {{RewardInfo::Bomb(1)}, weights[5]},
             {{RewardInfo::Rainbow(1)}, weights[6]},
             {{RewardInfo::InfiniteHeart(30)}, weights[7]}}};
}

// The second slot starts without rewards, and SetCostReward fills it in. The weights add up to
// 100, so the jackpot comes up 3 times in 100 when no slot is left out.
DailySpinManager::Table PaidTable() {
    const std::vector jackpot{RewardInfo::Coin(600), RewardInfo::InfiniteHeart(60), RewardInfo::Rocket(3),
                              RewardInfo::Rainbow(3), RewardInfo::PastryBag(3)};
    return {{{jackpot, 3, SlotKind::DailySpinJackpot},
             {{}, 8, SlotKind::DailySpinCostReward},
             {{RewardInfo::Scoop(2)}, 10},
             {{RewardInfo::FireCracker(2)}, 17},
             {{RewardInfo::MixingBowl(2)}, 14},
             {{RewardInfo::Bomb(2)}, 16},
             {{RewardInfo::Rainbow(2)}, 12},
             {{RewardInfo::InfiniteHeart(60)}, 20}}};
}

int CoinBalance() {
    return Wallet::GetItemCount(ItemId::Coin);
}

// It doesn't look at the balance, so the caller must have done that. The process that is ended
// here was begun by the popup when it put up the coin wheel.
void PayForSpin(int cost) {
    const std::string zone = TillwardWhere::DailySpin;
    LogHelper::ChanceClassification(zone, LogHelper::Classification::USECOIN, "spin");
    Wallet::Use(ItemId::Coin, cost);
    Wallet::Save();
    LogHelper::SendInventoryLog(ItemId::Coin, cost, zone, TillwardStatus::USE);
    LogHelper::EndChanceProcessIfExist(zone, "success");
}

}  // namespace

// Both free tables add up to 100 and hold the same prizes. They differ in the weights: coins have
// 16 for the poor and 4 for the rich.
DailySpinManager::DailySpinManager()
    : FreeRewardsForPoor(FreeTable({12, 16, 8, 16, 6, 14, 10, 18})),
      FreeRewardsForRich(FreeTable({12, 4, 10, 20, 6, 16, 10, 22})),
      CostRewards(PaidTable()) {}

// -- the day

bool DailySpinManager::IsAvailableLevel() const {
    return PlayerInfo::HighestClearedLevelIndex() >= AvailableLevel;
}

bool DailySpinManager::CanShow() const {
    return engine::Device::IsReachable() && IsAvailableLevel() && !IsDailySpinExhausted();
}

bool DailySpinManager::HasEverOpened() const {
    return ContentsOpenHelper::HasEverOpened(ContentsOpenHelper::Contents::DailySpin);
}

void DailySpinManager::OnExposeUnlockPopup() {
    Data().SetHasShownUnlockPopup(true);
    DataSyncHelper::UploadDailySpinData();
}

// Without a trusted time nothing is reset, so a device's clock alone can't begin a new day. A
// missing timer does begin one.
bool DailySpinManager::NeedReset() const {
    const auto trusted = platform::ClientTime::GetTrustedTime();
    if (!IsAvailableLevel() || !trusted) return false;
    const auto timer = Data().GetUserEventTimer();
    const engine::DateTime now = trusted->ToLocal();
    // No honest day of the spin ends later than tomorrow.
    constexpr auto furthest = std::chrono::days(1) + platform::TimeHelper::BetweenFarthestZones;
    return !timer || now > timer->DestTime() || timer->DestTime() > now + furthest;
}

void DailySpinManager::CheckAndResetEvents() {
    if (NeedReset()) Data().Reset();
}

// -- the next spin

const DailySpinManager::Table& DailySpinManager::CurrentTable() const {
    // The balance is read at each call, so coins won or spent before the first spin can change the
    // table. A Pick holds a copy of its slot and is not affected.
    if (SpinIndex() != 0) return CostRewards;
    return CoinBalance() > mostCoinsOfThePoor ? FreeRewardsForRich : FreeRewardsForPoor;
}

std::vector<DailySpinManager::Pick> DailySpinManager::CurrentTableOrderByProb() const {
    std::vector<Pick> picks;
    // The index is the place on the wheel and is taken before sorting, because the animation needs
    // it to stop at the right slot. The paid table comes out as 0, 1, 2, 6, 4, 5, 3, 7.
    for (const DailySpinRewardInfo& slot : CurrentTable())
        picks.push_back({static_cast<int>(picks.size()), slot});
    std::ranges::stable_sort(picks, {}, [](const Pick& pick) { return pick.slot.probability; });
    return picks;
}

int DailySpinManager::CurrentCost() const {
    constexpr int costs[] = {0, 300, 400, 500};
    // The second spin costs 300, the third 400, and the fourth and later ones 500. The cap also
    // keeps a used-up day, with index 6, inside the array.
    return costs[std::min(SpinIndex(), 3)];
}

// The slot is given the price of the next spin, 300 at index 1 and 400 at index 2, so this has to
// run again after each paid spin. The free tables have no such slot.
void DailySpinManager::SetCostReward() {
    if (SpinIndex() == 0) return;
    for (DailySpinRewardInfo& slot : CostRewards) {
        if (slot.kind == SlotKind::DailySpinCostReward) slot.SetRewardInfo(CurrentCost());
    }
}

// Leaving a slot out shrinks the total, and the others keep their proportions. If slot 7 of the
// paid table is out, the total is 80. A draw of 12 goes to 9, then 1, then -9, and so picks slot
// 2.
DailySpinManager::Pick DailySpinManager::PickRewardRandomly(int exceptRewardIndex,
                                                            engine::Random& random) const {
    std::vector<Pick> picks = CurrentTableOrderByProb();
    std::erase_if(picks, [exceptRewardIndex](const Pick& pick) { return pick.index == exceptRewardIndex; });
    int total = 0;
    for (const Pick& pick : picks)
        total += pick.slot.probability;

    int rest = random.Next(0, total);
    for (const Pick& pick : picks) {
        rest -= pick.slot.probability;
        if (rest < 0) return pick;
    }
    // Reached only when the draw was not below the total, since the weights taken off add up to
    // exactly that.
    ColoredDebugger::Log("PickRewardRandomly Error", foundation::DebugColor::Cyan);
    const int index = random.Next(0, MaxPieCount);
    return {index, CurrentTable()[static_cast<size_t>(index)]};
}

// The price must be read before the count goes up, or the player would pay for the following spin.
// Payment, debt and count share one batch, because any of them alone would cost the player coins
// or give a spin away.
void DailySpinManager::SpendSpin(const DailySpinRewardInfo& prize) {
    const engine::Preferences::Batch oneWrite;
    if (const int cost = CurrentCost(); cost != 0) PayForSpin(cost);
    OwedRewards::Add(TillwardWhere::DailySpin, prize.rewardInfos);
    Data().SetSpinIndex(SpinIndex() + 1);
    DataSyncHelper::UploadDailySpinData();
}

// Settling and granting belong together: the first alone would lose the prize, and the second
// alone would leave it owed.
void DailySpinManager::GetReward(const std::vector<RewardInfo>& rewards) {
    const engine::Preferences::Batch oneWrite;
    OwedRewards::Settle(TillwardWhere::DailySpin, rewards);
    RewardManager::GiveRewards(TillwardStatus::EARN, rewards, TillwardWhere::DailySpin);
}

// -- logs

void DailySpinManager::SendLogWhenSpin(const DailySpinRewardInfo& slot) const {
    // Two rewards A and B with counts 3 and 1 become "A_B" and "3_1", so both texts keep the same
    // order. The joint is chosen before the id is added, which keeps it off the front.
    std::string ids, counts;
    for (const RewardInfo& reward : slot.rewardInfos) {
        const std::string joint = ids.empty() ? "" : "_";
        ids += joint + reward.itemId;
        counts += joint + std::to_string(reward.count);
    }
    SendLog(LogKind::Spin, ids, counts);
}

// The order of the values is part of the log's format: index, kind, coins, and for a spin the ids
// and counts. Index and coins are read now, so a spin has to be logged before it is paid.
void DailySpinManager::SendLog(LogKind kind, const std::string& itemIds, const std::string& counts) const {
    platform::EventValues values{SpinIndex(), static_cast<int>(kind), CoinBalance()};
    if (kind != LogKind::Exit) values.insert(values.end(), {itemIds, counts});
    LogHelper::SendCustomLog("daily_spin", std::move(values));
}

}  // namespace game
