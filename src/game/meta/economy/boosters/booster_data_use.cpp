/*
 * Runs the boosters' unlimited time, spends their items and remembers which ability the next tap
 * fires. Unlimited time lives in server timers, one for each ready booster, fed directly or by the
 * wallet's change callback once SetWalletCallback has run. Spending asks IsFree first and reaches
 * the wallet only for a booster that isn't free. The selected ability and the wallet subscription
 * share one singleton.
 */
#include "engine/core/preferences.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/sync/data_sync_helper.h"

#include <algorithm>

namespace game {
namespace {

struct BoosterUse : foundation::Singleton<BoosterUse> {
    // Compared by address and not owned, so it has to be the catalogue's own object for the
    // look-ups by type to recognise it.
    const board::Ability* selected = nullptr;
    engine::Subscription walletChanges;
};

// One infinite item stands for one minute, so the amount goes to the timer unconverted, and a use
// takes time back.
void UseLeftInfiniteBooster(const InventoryItem& item, int amount, ItemCount meaning) {
    foundation::Debugger::Verbose("BoosterData.UseLeftInfiniteBooster");
    // What a loaded wallet holds became time when it was bought.
    if (meaning == ItemCount::Change && RewardInfo::IsInfiniteReadyBooster(item.id))
        BoosterData::AddInfiniteBoosterTime(item.id, amount);
}

}  // namespace

// -- unlimited time

std::string BoosterData::GetBoosterTimerKey(BoosterType type) {
    // Every timer call here takes its key from this method, so that adding, setting, reading and
    // removing reach the same timer.
    return "TIMER_INFINITE_" + engine::EnumName(type);
}

ServerTimers::TimerPtr BoosterData::GetInfiniteBoosterTimer(BoosterType type) {
    return ServerTimers::Get(GetBoosterTimerKey(type));
}

bool BoosterData::IsInfiniteBoosterWithTimer(BoosterType type) {
    // A type that is no ready booster never gets as far as the timer look-up, and a timer that was
    // not found counts as no unlimited time.
    const ServerTimers::TimerPtr timer = IsReadyBooster(type) ? GetInfiniteBoosterTimer(type) : nullptr;
    return timer && !timer->IsDone();
}

bool BoosterData::IsThereAnyInfiniteBooster() {
    return std::ranges::any_of(ReadyBoosterInfoValues(), IsInfiniteBoosterWithTimer, &Booster::boosterType);
}

void BoosterData::AddInfiniteBoosterTime(BoosterType type, int minutes) {
    ServerTimers::AddMinutes(GetBoosterTimerKey(type), minutes);
    DataSyncHelper::UploadBoosterData();
}

void BoosterData::AddInfiniteBoosterTime(const std::string& infinityItemId, int minutes) {
    // The look-up throws for an id that no ready booster has. The guard keeps that from the
    // callers, among them the wallet's callback.
    foundation::Guard("BoosterData.AddInfiniteBoosterTime", [&] {
        AddInfiniteBoosterTime(GetReadyBoosterTypeWithInfinityInventoryItemId(infinityItemId), minutes);
    });
}

// Sets both ends outright instead of adding minutes and, unlike AddInfiniteBoosterTime, uploads
// nothing.
void BoosterData::SetInfiniteBoosterTime(BoosterType type, engine::DateTime startTime,
                                         engine::DateTime endTime,
                                         platform::utility::Timer::UtcOffset offset) {
    ServerTimers::InitTimer(GetBoosterTimerKey(type), startTime, endTime, offset);
}

void BoosterData::ResetAllInfiniteBooster() {
    for (const Booster& row : ReadyBoosterInfoValues())
        ServerTimers::Remove(GetBoosterTimerKey(row.boosterType));
}

void BoosterData::SetWalletCallback() {
    BoosterUse::Instance().walletChanges = Wallet::ItemChangedCallback().Add(UseLeftInfiniteBooster);
}

// Where the wallet's callback is set, it has added the minutes for the gain and takes them back for the use.
void BoosterData::TurnGainIntoTime(const std::string& infinityItemId, int minutes) {
    if (minutes < 1) return;
    const engine::Preferences::Batch oneWrite;
    // For a gain of 30 with the callback set, the timer got 30 at the gain, gets 30 more here and
    // loses 30 at the use: 30 remain. Without the callback only these 30 count. Adding first keeps
    // the timer from dropping to its old end in between.
    AddInfiniteBoosterTime(infinityItemId, minutes);
    UseBoosterItemWithTimer(infinityItemId, minutes);
}

// -- using

bool BoosterData::IsBoosterUsable(BoosterType type, int levelIndex) {
    if (IsBoosterUnlocked(type, levelIndex)) {
        const InventoryItem* const item = GetBoosterInventoryItem(type);
        // A missing item answers false at once and a stock above 0 answers true. Only a count of 0
        // goes on to the timer, as does a booster that is still locked.
        if (!item || item->count > 0) return item != nullptr;
    }
    return IsInfiniteBoosterWithTimer(type);
}

void BoosterData::UseBoosterItemWithTimer(const std::string& itemId, int count) {
    // With none in stock there is neither a log entry nor a save.
    if (Wallet::GetItemCount(itemId) < 1) return;
    LogHelper::SendUseBoosterLog(itemId);
    Wallet::Use(itemId, count);
    Wallet::Save();
}

std::string BoosterData::GetReadyBoosterId(BoosterIndex index) {
    const BoosterType type = ConvertBoosterIndexToType(index);
    if (type == BoosterType::NONE) return "";
    // Asks the same IsFree as ConsumeBooster, so the id named here agrees with what is charged, as
    // long as both are called before the note made at Play is dropped.
    return IsFree(index) ? GetBoosterInfinityItemId(type) : GetBoosterItemId(type);
}

void BoosterData::ConsumeBooster(BoosterIndex index) {
    const BoosterType type = ConvertBoosterIndexToType(index);
    // A free booster sends no use log from here either, since the log belongs to
    // UseBoosterItemWithTimer.
    if (type != BoosterType::NONE && !IsFree(index)) UseBoosterItem(GetBoosterItemId(type));
}

// -- the selected ability

const board::Ability* BoosterData::IngameBoosterAbility() {
    return BoosterUse::Instance().selected;
}

void BoosterData::SetIngameBoosterAbility(const board::Ability* ability) {
    BoosterUse::Instance().selected = ability;
}

void BoosterData::SelectAbility(const board::Ability* ability) {
    // Stored before the refresh, so that a button asking IsAbilityUsing already sees the new
    // choice. An ability outside the catalogue, or none, is stored without any refresh.
    SetIngameBoosterAbility(ability);
    if (const IngameBoosterInfo* const row = GetIngameBoosterInfo(ability)) row->UpdateHandler();
}

void BoosterData::SelectAbility(BoosterType type) {
    if (IsIngameBoosterType(type)) SelectAbility(GetIngameBoosterAbility(type));
}

void BoosterData::DeselectAbility(const board::Ability* ability) {
    // Only the current selection is dropped: a late call for one ability leaves another, selected
    // since, in place.
    if (IsAbilityUsing(ability)) SetIngameBoosterAbility(nullptr);
}

void BoosterData::DeselectAbility(BoosterType type) {
    if (type == BoosterType::NONE || IsAbilityUsing(type)) SetIngameBoosterAbility(nullptr);
}

bool BoosterData::IsAbilityUsing(BoosterType type) {
    // The type is checked first, for the ability look-up throws for one without a row among the
    // level's boosters.
    return IsIngameBoosterType(type) && IsAbilityUsing(GetIngameBoosterAbility(type));
}

BoosterType BoosterData::GetIngameBoosterTypeFromSelectedAbilities() {
    return GetBoosterTypeFromAbility(IngameBoosterAbility());
}

}  // namespace game
