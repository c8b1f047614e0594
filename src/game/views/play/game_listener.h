#pragma once

namespace game {

struct GameEndResult;

// What the play view tells the page around it.
class IGameListener {
public:
    virtual ~IGameListener() = default;

    // The play is over, once its last goal items have been counted.
    virtual void OnGameEnd(const GameEndResult& result) = 0;
    // A move was spent.
    virtual void OnMove() {}
    virtual void OnShuffle() {}
    // The view has moved on to another part of the board.
    virtual void OnEndMoveCamera() {}
};

}  // namespace game
