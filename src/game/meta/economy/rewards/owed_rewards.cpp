/*
 * Keeps a list of debts under one preferences key. There is no copy in memory: each call loads the
 * list, and those that change it store it whole. Add() notes debts, Settle() and Drop() strike
 * them out, and Of() turns those of one source back into rewards. What is left over is paid either
 * silently and at once by Give(), or by a task that waits for the home and then shows the rewards.
 */
#include "game/meta/economy/rewards/owed_rewards.h"

#include "engine/core/frame_loop.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/home_tab.h"
#include "game/startup/director.h"
#include "game/startup/init_login_helper.h"
#include "game/startup/newest_game.h"

namespace game {
namespace {

constexpr const char* owedRewardsKey = "OWED_REWARDS";

using Debt = OwedRewards::Debt;

struct Debts {
    static Debts Load() { return PrefsHelper::LoadJson<Debts>(owedRewardsKey); }
    void Save() const { PrefsHelper::SaveJson(owedRewardsKey, *this); }
    void Fields(engine::JsonFields& fields) { fields("list", list); }

    std::vector<Debt> list;
};

// What is given before the first sync is the player's doing on this phone, and another one may be ahead.
bool IsFirstSyncOver() {
    // Without a network no sync is waited for, so a player who is offline still gets his rewards.
    return InitLoginHelper::IsComplete() || !Director::IsNetworkOK();
}

// The source is taken by value, because the task lives on after the list that it was started from
// is gone.
engine::Task<> GiveAtHome(std::string where) {
    co_await engine::WaitUntil([] {
        const HomeTab* const home = HomeTab::Current();
        return home && home->IsAtRest() && IsFirstSyncOver() && !NewestGame::MayCome();
    });
    // Read only after the wait, so debts that were paid, dropped or replaced in the meantime are
    // not given.
    std::vector<RewardInfo> rewards = OwedRewards::Of(where);
    if (!rewards.empty())
        co_await RewardManager::GiveRewardsAndShowAnim(
            RewardParam(std::move(rewards), where, RewardParam::Type::EventReward));
}

}  // namespace

void OwedRewards::Debt::Fields(engine::JsonFields& fields) {
    fields("where", where);
    fields("itemId", itemId);
    fields("count", count);
}

std::vector<Debt> OwedRewards::All() {
    return Debts::Load().list;
}

void OwedRewards::Replace(std::vector<Debt> debts) {
    Debts{.list = std::move(debts)}.Save();
}

void OwedRewards::Add(const std::string& where, const std::vector<RewardInfo>& rewards) {
    const engine::Preferences::Batch oneWrite;
    Debts debts = Debts::Load();
    for (const RewardInfo& reward : rewards)
        debts.list.push_back({where, reward.itemId, reward.count});
    debts.Save();
}

void OwedRewards::Settle(const std::string& where, const std::vector<RewardInfo>& rewards) {
    Debts debts = Debts::Load();
    const size_t before = debts.list.size();
    for (const RewardInfo& reward : rewards) {
        // Strikes out one entry for each reward, and only where source, item and count all match.
        // Of two equal debts of 100 coins, one such reward leaves the other, and a reward of 50
        // settles neither.
        const auto debt = std::ranges::find(debts.list, Debt{where, reward.itemId, reward.count});
        if (debt != debts.list.end()) debts.list.erase(debt);
    }
    if (debts.list.size() < before) debts.Save();
}

std::vector<RewardInfo> OwedRewards::Of(const std::string& where) {
    std::vector<RewardInfo> rewards;
    for (const Debt& debt : Debts::Load().list) {
        if (debt.where != where) continue;
        // An id that is no reward is left out here, with a warning from RewardInfoById().
        if (const auto reward = RewardInfo::RewardInfoById(debt.itemId, debt.count, RewardTarget::Inbox))
            rewards.push_back(*reward);
    }
    return rewards;
}

void OwedRewards::Drop(const std::string& where) {
    Debts debts = Debts::Load();
    if (std::erase_if(debts.list, [&where](const Debt& debt) { return debt.where == where; })) debts.Save();
}

void OwedRewards::Give(const std::string& where) {
    // Without a wallet the debts must stay for a later try, so this comes before anything is
    // granted or dropped.
    if (!Wallet::IsValid()) return;
    // Grants and the dropping of the debts share one write. Were they apart, a stop between them
    // could pay twice.
    const engine::Preferences::Batch oneWrite;
    for (const RewardInfo& reward : Of(where))
        RewardManager::GiveReward(TillwardStatus::EARN, reward, where);
    Drop(where);
}

void OwedRewards::GiveAll() {
    // The loop runs over the list as first loaded. Give() pays a source whole, so a second debt of
    // the same source finds nothing more to give.
    for (const Debt& debt : Debts::Load().list)
        Give(debt.where);
}

void OwedRewards::GiveAtStart() {
    // When the first sync is still to come, nothing happens here and the debts stay in the list.
    if (IsFirstSyncOver()) GiveAll();
}

void OwedRewards::GiveAllAtHome() {
    // One task for each debt, even when several share a source. Each looks up what is owed when
    // its own wait ends.
    for (const Debt& debt : Debts::Load().list)
        foundation::ApplicationScope().Run(GiveAtHome(debt.where));
}

}  // namespace game
