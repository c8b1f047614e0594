/*
 * Turns the player's state, which is spread over many managers, into one map from names to whole
 * numbers, and compares two such maps as text. CurrentHoldings reads the running game through its
 * singletons, so a game must be up when it is called. Difference works on the maps alone and can
 * therefore compare states from different sessions. Yes-or-no facts count as 1 or 0.
 */
#include "support/holdings.h"

#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/store/store_data.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/rush/vantrell_rush_helper.h"
#include "platform/account/ostrane_helper.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace program {
namespace {

using namespace game;

// Rounded up to five, which every grant is a multiple of and no trial lasts.
int MinutesLeft(const ServerTimers::TimerPtr& timer) {
    using FiveMinutes = std::chrono::duration<int, std::ratio<300>>;
    // No timer means no time, and one that has run out gives a negative rest, which max lifts to
    // 0. With 29 minutes 50 seconds left, ceil gives 6 steps of five minutes, so 30.
    if (!timer) return 0;
    const engine::TimeSpan left = timer->End() - HeartManager::StandardTime();
    return 5 * std::max(0, std::chrono::ceil<FiveMinutes>(left).count());
}

// What an event that is over has counted is worth nothing, and is put away sooner or later.
int CountOf(const CollectEventController& event) {
    return event.IsEventOver() ? 0 : event.TotalCount();
}

// No entry, or one that isn't alive, scores 0.
int ScoreOf(const services::vantrell::SharedMyData& entry) {
    return entry && entry->isAlive ? entry->score : 0;
}

}  // namespace

Holdings CurrentHoldings() {
    Holdings holdings{
        {"levels", PlayerInfo::HighestClearedLevelIndex()},
        {"stars", MetaManager::Instance().StarCount()},
        {"episodes", MetaManager::Instance().EpisodeIndex()},
        {"tasks", MetaManager::Instance().TaskIndex()},
        {"mails", InboxSystem::MailCount()},
        {"minutes of lives", MinutesLeft(HeartManager::Instance().GetInfiniteHeartTimer())},
        {"piggy bank", PiggyBankManager::Instance().GetCoinCount(ProgressType::Total)},
        {"basket", PicnicBasketManager::Instance().PicnicBasketCount()},
        {"treats", CountOf(VuzezAriroManager::Instance())},
        {"rockets", CountOf(ZazoviZarerManager::Instance())},
        {"rocket missions", ZazoviZarerManager::Instance().Index()},
        {"berries", CountOf(ZedoZarizManager::Instance())},
        {"spins", DailySpinManager::Instance().SpinIndex()},
        {"keys", PremiumPassHelper::TotalCount()},
        {"pass", PremiumPassHelper::IsPremiumUser()},
        {"rush score", ScoreOf(VantrellRushHelper::GetMyData())},
        {"race score", ScoreOf(VantrellRaceHelper::GetMyData())},
        {"races", DevadOvizuHelper::LoadUserDataOnDataSync()->joinCountInThisSeason},
        {"signed in", platform::OstraneHelper::IsSocialLoggedIn()},
        {"payer", StoreData::IsRich()},
    };
    // The prefix keeps a booster's unlimited time apart from its number, which the loop below
    // stores under the bare item id.
    for (const BoosterInfo* booster : BoosterData::AllBoosterInfos()) {
        if (BoosterData::IsReadyBooster(booster->boosterType))
            holdings["minutes of " + BoosterData::GetBoosterItemId(booster->boosterType)] =
                MinutesLeft(BoosterData::GetInfiniteBoosterTimer(booster->boosterType));
    }
    for (const InventoryItem& item : Wallet::Inventory())
        holdings[item.id] = Wallet::GetItemCount(item.id);
    return holdings;
}

// Subtracting through to[name] also creates the names that only the first map has, so what has
// gone shows as a loss: from {coin: 900} to {heart: 1} gives "coin -900, heart +1". The map sorts
// the names, and Scenario::brings has to follow that order.
std::string Difference(Holdings from, Holdings to) {
    for (const auto& [name, count] : from)
        to[name] -= count;
    std::vector<std::string> changes;
    for (const auto& [name, change] : to) {
        if (change != 0) changes.push_back(fmt::format("{} {:+}", name, change));
    }
    return fmt::format("{}", fmt::join(changes, ", "));
}

}  // namespace program
