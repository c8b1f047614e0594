#pragma once

#include "game/board/match/booster_type.h"

#include <string>

namespace game {

// The gift with which each booster of a level is brought in, one level before it is unlocked.
class BoosterUnlockManager {
public:
    static constexpr const char* FreeUnlockBoosterKey = "FREE_UNLOCK_BOOSTER_";

    static bool IsFreeUnlockBoosterType(int levelIndex, BoosterType type);
    // NONE for a level without one.
    static BoosterType GetFreeUnlockBoosterType(int levelIndex);
    static bool IsFreeUnlockBoosterLevel(int levelIndex) {
        return GetFreeUnlockBoosterType(levelIndex) != BoosterType::NONE;
    }

    static bool DidReceivedFreeUnlockBooster(BoosterType type);
    static void SetReceivedFreeUnlockBooster(BoosterType type);
    static std::string GetFreeUnlockBoosterKey(BoosterType type);
};

}  // namespace game
