/*
 * Holds the ready boosters chosen for the next level, the saved flags for unlocks and the
 * tutorial, and the booster gifts. The choice lives in memory in one singleton; flags go through
 * PrefsHelper and items through the Wallet. At the tap on Play, KeepFreeReadyBoosters notes which
 * chosen boosters are free, IsFree then honours that note beside the running timers, and
 * ProcessOnSelectedReadyBoosters drops it after its callback. Whatever charges for a booster
 * therefore has to run before that callback returns.
 */
#include "engine/core/preferences.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/level_counts.h"
#include "game/board/setup/tillward_where.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/sync/data_sync_helper.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {
namespace {

constexpr const char* tutorialShownKey = "ready_popup_tutorial_shown";
constexpr const char* unlockEarlierKey = "reserveUnlockAllReadyBoostersEarlier";
constexpr int firstGiftCount = 3;
constexpr int firstLevelOfFreeBoosters = 21;
constexpr int failsForFreeBooster = 2;
// GiveRandomFreeBooster subtracts these in turn from one draw, so they have to add up to 1. If
// they came to 0.9, a draw of 0.95 would pass all the rows and give nothing.
constexpr FreeBoosterInfo FreeBoosters[] = {{{BoosterType::ROCKET}, 0.25f},
                                            {{BoosterType::FIRECRACKER}, 0.25f},
                                            {{BoosterType::BOMB}, 0.25f},
                                            {{BoosterType::RAINBOW}, 0.25f}};

// None of this is written to the preferences, unlike the unlock and gift flags below.
struct ReadyChoice : foundation::Singleton<ReadyChoice> {
    BoosterData::ReadyList readyBoosters, freeAtPlay, freeBoostersWithSentLogs;
    bool didGetFreeBoosterThisSession = false;
};

// Built from the enumerator's name, so renaming one loses sight of its saved flag and the first
// gift would be due again.
std::string FirstGetKey(BoosterType type) {
    return "hasIngameBoosterFirstGet_" + engine::EnumName(type);
}

// Saves the wallet itself, so a caller that gives several items or sets a flag along with the gift
// opens a Preferences::Batch first.
void GiveBoosters(BoosterType type, int count, const std::string& where = TillwardWhere::Initial,
                  Earned earned = Earned::WithoutAd, ItemUse use = ItemUse::Stock) {
    const std::string itemId = BoosterData::GetBoosterItemId(type);
    Wallet::Gain(itemId, count);
    Wallet::Save();
    LogHelper::SendEarnLog(itemId, count, where, earned, use);
}

}  // namespace

// -- the choice for the next level

BoosterData::ReadyList& BoosterData::ReadyBoosters() {
    return ReadyChoice::Instance().readyBoosters;
}

void BoosterData::ListOutReadyBooster(BoosterIndex index) {
    ReadyList& list = ReadyBoosters();
    // Takes out the first match only. Nothing stops an index from being listed twice, and then the
    // second entry stays chosen.
    if (const auto found = std::ranges::find(list, index); found != list.end()) list.erase(found);
}

bool BoosterData::IsReadyBoosterSelected(BoosterIndex index) {
    return std::ranges::count(ReadyBoosters(), index) > 0;
}

void BoosterData::KeepFreeReadyBoosters() {
    ReadyList& free = ReadyChoice::Instance().freeAtPlay;
    // Has to come before the copy, for IsFree reads this same list: an entry left from an earlier
    // level would count as free although its time is over.
    free.clear();
    std::ranges::copy_if(ReadyBoosters(), std::back_inserter(free), IsFree);
}

// Free by the note made at Play or by a timer that still runs. With one minute left at Play and a
// lesson of two, the timer is done but the note still answers true.
bool BoosterData::IsFree(BoosterIndex index) {
    return std::ranges::count(ReadyChoice::Instance().freeAtPlay, index) > 0 ||
           IsInfiniteBoosterWithTimer(ConvertBoosterIndexToType(index));
}

void BoosterData::ProcessOnSelectedReadyBoosters(const std::function<void(ReadyList&)>& callback) {
    if (!callback) return;
    // The callback gets the live list and may change it. The guard contains a failure, so the note
    // of free boosters is cleared after that too; with an empty callback it is kept.
    foundation::Guard("BoosterData.ProcessOnSelectedReadyBoosters", [&] { callback(ReadyBoosters()); });
    ReadyChoice::Instance().freeAtPlay.clear();
}

// -- unlocks

bool BoosterData::IsAvailableLevelToShowTutorial(int levelIndex) {
    return levelIndex >= GetMinLevelIndexToUnlockAllReadyBooster();
}

bool BoosterData::IsReadyBoosterUnlock(int levelIndex, BoosterType type) {
    return levelIndex >= GetMinLevelIndexToUnlockAllReadyBooster() || IsUnlockedReadyBooster(type);
}

// The key begins with the enumerator's number, so reordering BoosterType would hand saved unlocks
// to other boosters.
std::string BoosterData::IsUnlockBoosterKey(BoosterType type) {
    return fmt::format("{}IsUnlockBoosterKey", static_cast<int>(type));
}

bool BoosterData::IsUnlockedReadyBooster(BoosterType type) {
    return IsReadyBooster(type) && PrefsHelper::GetBool(IsUnlockBoosterKey(type));
}

void BoosterData::UnlockReadyBooster(BoosterType type, bool isUnlocked) {
    if (IsReadyBooster(type)) PrefsHelper::SetBool(IsUnlockBoosterKey(type), isUnlocked);
}

bool BoosterData::IsUnlockAnyReadyBooster() {
    return std::ranges::any_of(ReadyBoosterInfoValues(), IsUnlockedReadyBooster, &Booster::boosterType);
}

bool BoosterData::HasReadyBoosterTutorialShown() {
    return PrefsHelper::GetBool(tutorialShownKey);
}

void BoosterData::SetHasReadyBoosterTutorialShown(bool hasShown) {
    PrefsHelper::SetBool(tutorialShownKey, hasShown);
}

bool BoosterData::ReserveUnlockAllReadyBoostersEarlier() {
    return PrefsHelper::GetBool(unlockEarlierKey);
}

void BoosterData::SetReserveUnlockAllReadyBoostersEarlier(bool isReserved) {
    PrefsHelper::SetBool(unlockEarlierKey, isReserved);
}

bool BoosterData::IsReadyBoosterTutorialTime(int levelIndex) {
    if (HasReadyBoosterTutorialShown()) return false;
    const bool isFarEnough = IsAvailableLevelToShowTutorial(levelIndex);
    const bool isReserved = ReserveUnlockAllReadyBoostersEarlier();
    // While some booster is unlimited both conditions are needed, otherwise either will do. At
    // level index 6 with nothing reserved the answer is true without unlimited time and false with
    // it; at index 3 with the reservation it is the same.
    return IsThereAnyInfiniteBooster() ? isFarEnough && isReserved : isFarEnough || isReserved;
}

bool BoosterData::IsTutorialTimeButAlreadyBoosterGet(int levelIndex) {
    return IsReadyBoosterTutorialTime(levelIndex) && IsUnlockAnyReadyBooster();
}

void BoosterData::CheckUnlockBoosters(const std::vector<RewardInfo>& rewards) {
    const engine::Preferences::Batch oneWrite;
    size_t unlimited = 0;
    for (const RewardInfo& reward : rewards) {
        if (!RewardInfo::IsInfiniteReadyBooster(reward.itemId)) continue;
        ++unlimited;
        UnlockReadyBooster(GetReadyBoosterTypeWithInfinityInventoryItemId(reward.itemId), true);
    }
    // Also reached when nothing bought was unlimited: 0 is less than 4, so the tutorial is brought
    // forward. With four the flag stays as it was; it isn't cleared.
    if (unlimited < ReadyBoosterInfoValues().size()) SetReserveUnlockAllReadyBoostersEarlier(true);
}

// -- gifts

void BoosterData::CheckGiveFirstReadyBoosterAfterTutorial() {
    const engine::Preferences::Batch oneWrite;
    for (const Booster& row : ReadyBoosterInfoValues()) {
        GiveBoosters(row.boosterType, firstGiftCount);
        UnlockReadyBooster(row.boosterType, true);
    }
}

bool BoosterData::HasIngameBoosterFirstGet(BoosterType type) {
    return PrefsHelper::GetBool(FirstGetKey(type));
}

void BoosterData::SetIngameBoosterFirstGet(BoosterType type, bool hasGot) {
    PrefsHelper::SetBool(FirstGetKey(type), hasGot);
}

void BoosterData::CheckAndGiveFirstIngameBooster(BoosterType type) {
    // Without a wallet it returns before the flag is set, so the gift remains due for a later
    // call.
    if (!IsIngameBoosterType(type) || HasIngameBoosterFirstGet(type) || !Wallet::Current()) return;
    const engine::Preferences::Batch oneWrite;
    SetIngameBoosterFirstGet(type);
    GiveBoosters(type, firstGiftCount);
    DataSyncHelper::UploadBoosterData();
}

bool BoosterData::CanGiveFreeBooster(int levelIndex) {
    // The level is an index, so 21 itself qualifies, as does a second failure at that level.
    return levelIndex >= firstLevelOfFreeBoosters && !ReadyChoice::Instance().didGetFreeBoosterThisSession &&
           FailCount::Get(levelIndex) >= failsForFreeBooster;
}

// Doesn't ask CanGiveFreeBooster; the caller does that first, and the flag set here makes its next
// answer false.
void BoosterData::GiveRandomFreeBooster(const std::string& where, Earned earned, engine::Random& random) {
    ReadyChoice::Instance().didGetFreeBoosterThisSession = true;
    FreeBoostersWithSentLogs().clear();
    double drawn = random.NextDouble();
    for (const FreeBoosterInfo& entry : FreeBoosters) {
        drawn -= entry.probability;
        // The first row that brings the draw to 0 or below wins. A draw of 0.6 goes to 0.35, 0.1
        // and -0.15, which gives the third row, BOMB; exactly 0.25 still gives the first.
        if (drawn > 0) continue;
        GiveBoosters(entry.boosterType, 1, where, earned, ItemUse::Instant);
        ListUpReadyBooster(GetBoosterIndex(entry.boosterType));
        FreeBoostersWithSentLogs().push_back(GetBoosterIndex(entry.boosterType));
        return;
    }
}

BoosterData::ReadyList& BoosterData::FreeBoostersWithSentLogs() {
    return ReadyChoice::Instance().freeBoostersWithSentLogs;
}

}  // namespace game
