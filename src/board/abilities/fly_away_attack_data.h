#pragma once

namespace board {

class PlayGameController;

// One fly-away on its way to a target. It lives in the arena of its board; the play controller keeps the
// flights heading for each entity.
class FlyAwayAttackData {
public:
    virtual ~FlyAwayAttackData() = default;
    // The target was destroyed: look for another one.
    virtual void OnDestroyEntity(PlayGameController& controller) = 0;
};

}  // namespace board
