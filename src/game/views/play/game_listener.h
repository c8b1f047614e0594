#pragma once

#include "engine/graphics/sprite.h"

namespace board {
class PlayGameController;
}

namespace game {

struct GameEndResult;
struct Theme;

// What the play view tells the page around it, and asks of it.
class IGameListener {
public:
    virtual ~IGameListener() = default;

    // The view is bound to a play, whose level is not loaded yet.
    virtual void OnInitialize(board::PlayGameController&) {}
    // The play is over, once its last goal items have been counted.
    virtual void OnGameEnd(const GameEndResult& result) = 0;
    // It goes on after it was lost. The moves are not added yet.
    virtual void OnContinueGame(int /*addMoveCount*/) {}
    // A move was spent.
    virtual void OnMove() {}
    virtual void OnCombo(int /*combo*/) {}
    virtual void OnShuffle() {}
    // The view has moved on to another part of the board.
    virtual void OnEndMoveCamera() {}
    // The bottom bar and its booster buttons stand above the light of a double rainbow, or no longer.
    virtual void SetBottomUI(bool /*useRainbow*/) {}

    // The level is tried out from the editor.
    virtual bool IsFromEdit() const { return false; }
    // A mask that was drawn for the level. Without one the view makes it from the tiles.
    virtual engine::SpriteRef GetMaskSprite() const { return {}; }
    // Without one the goals look as their template has them.
    virtual const Theme* CurrentTheme() const { return nullptr; }
    // Wins in a row, for which the basket brings boosters.
    virtual int PicnicBasketCount() const { return 0; }
};

}  // namespace game
