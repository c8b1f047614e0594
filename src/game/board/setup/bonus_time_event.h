#pragma once

#include "engine/core/tasks/task.h"
#include "foundation/core/subject_manager.h"

namespace board {
class Tile;
}

namespace game {

// What a play publishes of the time after a win, when what is left on the board turns into coins.
class IBonusTimeEvent : public foundation::SubjectEvent<IBonusTimeEvent> {
public:
    // The coins of the level itself.
    virtual void OnStartBonusTime(int /*clearReward*/) {}
    // All moves that were left are pieces on the board now, and the special pieces begin to fire.
    virtual void OnStartBonusTimeHitBooster() {}
    // A special piece broke and earned coins, which fly from its tile. Ends when they have arrived.
    virtual engine::Task<> OnDestroyBonusPiece(board::Tile&, int /*clearReward*/) { return {}; }
    // The reward is settled: the player gets it now. Comes once in a play, also when the player skips.
    virtual void OnEndBonusTime(int /*clearReward*/) {}
};

}  // namespace game
