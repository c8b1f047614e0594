#pragma once

#include "engine/core/random.h"
#include "game/board/boosters/booster_index.h"
#include "game/meta/economy/boosters/booster_info.h"
#include "game/meta/economy/rewards/reward_info.h"
#include "game/meta/economy/server_timers.h"

#include <functional>
#include <vector>

namespace game {

enum class Earned;

// The eight boosters and all that the player has of them: four that are used in a level, and four ready ones
// that are chosen before it and may be unlimited for a while. What gives or uses items saves.
class BoosterData {
public:
    using ReadyList = std::vector<BoosterIndex>;

    // -- The catalogue. A look-up throws std::out_of_range for what has no such row, unless it says
    // otherwise.

    // Those of a level first.
    static const std::vector<BoosterInfo*>& AllBoosterInfos();
    static const std::vector<IngameBoosterInfo>& IngameBoosterInfoValues();
    static const std::vector<ReadyBoosterInfo>& ReadyBoosterInfoValues();
    static BoosterInfo& GetBoosterInfo(BoosterType type);

    static int GetBoosterMinLevel(BoosterType type) { return GetBoosterInfo(type).GetMinLevelNumber(); }
    static BoosterHandler* GetBoosterButton(BoosterType type);
    static const std::string& GetBoosterItemId(BoosterType type);
    static const std::string& GetBoosterInfinityItemId(BoosterType type);
    static const std::string& GetBoosterDescription(BoosterType type);
    static InventoryItem* GetBoosterInventoryItem(BoosterType type);
    static engine::SpriteRef GetBoosterSprite(BoosterType type);
    static engine::SpriteRef GetBoosterTitleSprite(BoosterType type);
    static engine::SpriteRef GetBoosterStoreUnlockSprite(BoosterType type);
    // In coins.
    static int BoosterPrices(BoosterType type);
    static const board::Ability* GetIngameBoosterAbility(BoosterType type);
    static BoosterType GetBoosterTypeFromId(const std::string& itemId);
    static BoosterType GetReadyBoosterTypeWithInfinityInventoryItemId(const std::string& itemId);

    static bool HasInventoryIDMatchingWith(const std::string& itemId);
    static bool IsReadyBooster(BoosterType type);
    static bool IsIngameBoosterType(BoosterType type);
    // None, or NONE, for any but the catalogue's own objects.
    static const IngameBoosterInfo* GetIngameBoosterInfo(const board::Ability* ability);
    static BoosterType GetBoosterTypeFromAbility(const board::Ability* ability);
    // The line piece for what is no ready booster.
    static BoosterIndex GetBoosterIndex(BoosterType type);
    // NONE, and a warning, for a start piece of no booster.
    static BoosterType ConvertBoosterIndexToType(BoosterIndex index);
    // The player has come that far, or that level has.
    static bool IsBoosterUnlocked(BoosterType type, int levelIndex);

    // -- Unlimited time

    static std::string GetBoosterTimerKey(BoosterType type);
    static ServerTimers::TimerPtr GetInfiniteBoosterTimer(BoosterType type);
    static bool IsInfiniteBoosterWithTimer(BoosterType type);
    static bool IsThereAnyInfiniteBooster();
    static void AddInfiniteBoosterTime(BoosterType type, int minutes);
    static void AddInfiniteBoosterTime(const std::string& infinityItemId, int minutes);
    static void SetInfiniteBoosterTime(BoosterType type, engine::DateTime startTime, engine::DateTime endTime,
                                       platform::utility::Timer::UtcOffset offset);
    static void ResetAllInfiniteBooster();
    // From now on each gain or use of an infinite item moves its timer by as many minutes. The items stay in
    // the wallet; a load or a restore moves nothing.
    static void SetWalletCallback();
    // For minutes that have just been gained: they become time once, and leave the wallet.
    static void TurnGainIntoTime(const std::string& infinityItemId, int minutes);

    // -- Using

    static bool IsBoosterUsable(BoosterType type, int levelIndex);
    static void UseBoosterItem(const std::string& itemId) { UseBoosterItemWithTimer(itemId, 1); }
    static void UseBoosterItemWithTimer(const std::string& itemId, int count);
    // The infinite item's while it is free.
    static std::string GetReadyBoosterId(BoosterIndex index);
    // Takes nothing while it is free.
    static void ConsumeBooster(BoosterIndex index);

    // -- The booster that the next tap on the board fires: one of the catalogue's abilities, or none

    static const board::Ability* IngameBoosterAbility();
    static void SetIngameBoosterAbility(const board::Ability* ability);
    // Selecting refreshes the booster's button; deselecting doesn't.
    static void SelectAbility(const board::Ability* ability);
    static void SelectAbility(BoosterType type);
    static void DeselectAbility(const board::Ability* ability);
    // NONE stands for whichever is selected.
    static void DeselectAbility(BoosterType type);
    static bool IsAbilityUsing(const board::Ability* ability) { return ability == IngameBoosterAbility(); }
    static bool IsAbilityUsing(BoosterType type);
    static BoosterType GetIngameBoosterTypeFromSelectedAbilities();

    // -- The ready boosters that go into the next level, in the order in which they were chosen

    static ReadyList& ReadyBoosters();
    static void ListUpReadyBooster(BoosterIndex index) { ReadyBoosters().push_back(index); }
    static void ListOutReadyBooster(BoosterIndex index);
    static void ClearReadyBooster() { ReadyBoosters().clear(); }
    static int GetSelectedReadyBoosterCount() { return static_cast<int>(ReadyBoosters().size()); }
    static bool IsReadyBoosterSelected(BoosterIndex index);
    static bool IsReadyBoosterSelected(BoosterType type) {
        return IsReadyBoosterSelected(GetBoosterIndex(type));
    }
    // The tap on Play: what is unlimited now costs nothing in that level, though a lesson may outlast its
    // time.
    static void KeepFreeReadyBoosters();
    static bool IsFree(BoosterIndex index);
    static void ProcessOnSelectedReadyBoosters(const std::function<void(ReadyList&)>& callback);

    // -- Unlocks, and the ready boosters' tutorial

    static constexpr int GetMinLevelIndexToUnlockAllReadyBooster() { return 6; }
    static bool IsAvailableLevelToShowTutorial(int levelIndex);
    static bool IsReadyBoosterUnlock(int levelIndex, BoosterType type);
    static std::string IsUnlockBoosterKey(BoosterType type);
    static bool IsUnlockedReadyBooster(BoosterType type);
    static void UnlockReadyBooster(BoosterType type, bool isUnlocked);
    static bool IsUnlockAnyReadyBooster();
    static bool HasReadyBoosterTutorialShown();
    static void SetHasReadyBoosterTutorialShown(bool hasShown);
    static bool ReserveUnlockAllReadyBoostersEarlier();
    static void SetReserveUnlockAllReadyBoostersEarlier(bool isReserved);
    static bool IsReadyBoosterTutorialTime(int levelIndex);
    static bool IsTutorialTimeButAlreadyBoosterGet(int levelIndex);
    // For what was bought: unlimited boosters are unlocked, and unless all four are among them the tutorial
    // is brought forward.
    static void CheckUnlockBoosters(const std::vector<RewardInfo>& rewards);

    // -- Gifts

    // Three of each, at every call: set the tutorial's flag in the same Preferences::Batch.
    static void CheckGiveFirstReadyBoosterAfterTutorial();
    static bool HasIngameBoosterFirstGet(BoosterType type);
    static void SetIngameBoosterFirstGet(BoosterType type, bool hasGot = true);
    // Three, once.
    static void CheckAndGiveFirstIngameBooster(BoosterType type);

    // To a player who is stuck, once a run.
    static bool CanGiveFreeBooster(int levelIndex);
    // One ready booster, which is also chosen for the coming level.
    static void GiveRandomFreeBooster(const std::string& where, Earned earned,
                                      engine::Random& random = engine::Random::Shared());
    // What the last draw gave, until the play page has logged its use.
    static ReadyList& FreeBoostersWithSentLogs();
};

}  // namespace game
