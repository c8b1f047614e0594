#pragma once

namespace game {

class CustomPlayGameController;

// Tells how narrowly a play was won or lost, for the level designers. Once it was lost, nothing that follows
// a continue says anything about the level.
class NarrownessLog {
public:
    // The share of the moves that were used.
    void SendWinNarrowness(const CustomPlayGameController& controller) const;
    // The share of the goals that were reached.
    void SendLoseNarrowness(const CustomPlayGameController& controller);

private:
    bool hasUsedContinueThisGame = false;
};

}  // namespace game
