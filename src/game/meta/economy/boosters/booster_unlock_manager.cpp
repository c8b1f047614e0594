/*
 * Decides from a level's index whether a booster is given away there, and remembers in the
 * preferences which gifts were taken.
 */
#include "game/meta/economy/boosters/booster_unlock_manager.h"

#include "engine/core/preferences.h"
#include "game/meta/economy/boosters/booster_data.h"

namespace game {

bool BoosterUnlockManager::IsFreeUnlockBoosterType(int levelIndex, BoosterType type) {
    // A booster with minimum level 10 is given at index 9, as 9 + 1 == 10.
    return BoosterData::IsIngameBoosterType(type) && levelIndex + 1 == BoosterData::GetBoosterMinLevel(type);
}

BoosterType BoosterUnlockManager::GetFreeUnlockBoosterType(int levelIndex) {
    for (const Booster& row : BoosterData::IngameBoosterInfoValues()) {
        if (IsFreeUnlockBoosterType(levelIndex, row.boosterType)) return row.boosterType;
    }
    return BoosterType::NONE;
}

bool BoosterUnlockManager::DidReceivedFreeUnlockBooster(BoosterType type) {
    return engine::Preferences::Current().HasKey(GetFreeUnlockBoosterKey(type));
}

void BoosterUnlockManager::SetReceivedFreeUnlockBooster(BoosterType type) {
    // DidReceivedFreeUnlockBooster looks only for the key, not for the value 1.
    engine::Preferences::Current().SetInt(GetFreeUnlockBoosterKey(type), 1);
    engine::Preferences::Current().Save();
}

std::string BoosterUnlockManager::GetFreeUnlockBoosterKey(BoosterType type) {
    // The enum's name is part of the stored key, so renaming a value would lose its mark.
    return FreeUnlockBoosterKey + engine::EnumName(type);
}

}  // namespace game
