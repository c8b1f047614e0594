#pragma once

#include <string>

namespace game {

struct PremiumPassUserData;

// The testers' hold on the season pass. Without CanCheat nothing changes. Steps count from 1, and what is
// out of range is taken as the nearest.
class PremiumPassCheatHelper {
public:
    // In a test build, while a season is playing.
    static bool CanCheat();
    static int CurrentTierNumber();
    // "(2/3)"
    static std::string CurrentGaugeString();

    // To the start of that step, with the track's rewards unclaimed.
    static void CheatMoveStep(int destStepNumber);
    static void CheatLocalCount(int destLocalCount);
    static void CheatClaimAllByCurrentTier();
    // The season anew.
    static void CheatReset();
    // As if the pass had never been opened.
    static void CheatResetAll();

private:
    static PremiumPassUserData& MyUserData();
};

}  // namespace game
