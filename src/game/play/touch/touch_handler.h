#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "game/play/touch/editor_touch.h"
#include "game/play/touch/select_block_handler.h"

#include <list>
#include <vector>

namespace board {
class Ability;
class PlayGameController;
class Tile;
}  // namespace board

namespace game {

class CustomPlayGameView;

class IUseBoosterListener {
public:
    virtual ~IUseBoosterListener() = default;
    // Takes the booster and shows its tool. Ends at the moment when that strikes.
    virtual engine::Task<> UseBooster(CustomPlayGameView& view, const board::Ability& ability,
                                      std::vector<board::Tile*> tiles) = 0;
};

// Turns the player's taps into input of one play's board, or aims the selected booster with them.
class TouchHandler {
public:
    // A move of the game is one tap, or the swap of two tiles.
    enum class MoveKind { Tap, Swap };
    static MoveKind MoveKindOf(const board::PlayGameController& controller);

    TouchHandler(board::PlayGameController& controller, MoveKind moveKind, CustomPlayGameView& view,
                 IUseBoosterListener& boosterListener)
        : controller(controller), moveKind(moveKind), view(view), boosterListener(boosterListener) {}

    // In each frame in which the board may be touched, with the selected booster's ability or none.
    void Update(const board::Ability* selectedAbility);
    // In each other frame.
    void Ignore() { defaultInput.Ignore(); }
    void OnBoosterChanged() { ClearSelectedTile(); }

    // The smallest int for an object that is no tile.
    static int GetTileIndexByObject(const engine::SceneObject& object);
    // Whether a booster may be aimed at it at all.
    static bool CanUseAbility(const board::Tile* tile);

    // The player drew two tiles together, or aimed a booster at one.
    engine::Listeners<> OnPlayerInput;
    // A tile was selected; a pair is about to be tried.
    engine::Listeners<board::Tile&> onOneTileInput;
    engine::Listeners<board::Tile&, board::Tile&> onTwoTileInput;

private:
    board::Tile* TileOf(const engine::Handle<engine::SceneObject>& object) const;
    bool IsAllowedByTutorial(const board::TouchData& touch) const;
    void HandleSingleTile(board::Tile* tile);
    void HandleTwoTiles(const board::TouchData& touch, const board::Ability* ability);
    // False when the pair is refused.
    bool HandleTwoTilesInput(board::Tile& a, board::Tile& b, const board::Ability* ability);
    bool HandleSwitchAbility(board::Tile& a, board::Tile& b, const board::Ability& ability);
    void HandleAbilityInputOneTile(board::Tile* tile, const board::Ability& ability);
    bool HandleDefaultInput(std::vector<board::Tile*> tiles);
    // The board's own copy of the ability, if it can fire at these.
    board::Ability* Aim(const board::Ability& ability, const std::vector<board::Tile*>& tiles);
    engine::Task<> UseAbility(const board::Ability& ability, board::Ability& fired,
                              std::vector<board::Tile*> tiles);

    // False when it cannot be.
    bool SelectTile(board::Tile* tile);
    void SelectFirstOfPair(board::Tile* tile, const board::Ability* ability);
    void ClearSelectedTile();
    void HighlightTile(const board::Tile* tile);
    void ClearHighlightedTiles() { highlightEffects.clear(); }

    board::PlayGameController& controller;
    MoveKind moveKind;
    CustomPlayGameView& view;
    IUseBoosterListener& boosterListener;
    CustomEditorTouch defaultInput;
    SelectBlockHandler selectBlockHandler;
    board::Tile* lastSelectedTile = nullptr;
    std::list<EffectHolder> highlightEffects;
};

}  // namespace game
