/*
 * Turns finished touches into moves and booster strikes. Update sends a touch to one of three
 * paths: a booster on one tile, a pair of tiles, or a single tap. The pair path keeps a first tile
 * between touches, together with its frame and the highlights around it. Boosters pass through
 * Aim, which returns a copy that may be fired, and then through the task UseAbility, which lets
 * the tool play before the board is struck.
 */
#include "game/play/touch/touch_handler.h"

#include "board/abilities/rearranging/switch_ability.h"
#include "board/model/controller/game_initializer.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/grid/capabilities.h"
#include "board/model/rules/interaction_strategy.h"
#include "board/view/tile_view.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/pieces/glintberry.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/views/play/custom_play_game_view.h"

#include <algorithm>
#include <limits>

namespace game {

using namespace engine;
using board::Ability;
using board::Tile;

TouchHandler::MoveKind TouchHandler::MoveKindOf(const board::PlayGameController& controller) {
    const board::IInteractionStrategy& strategy = controller.Initializer().InteractionStrategy();
    return dynamic_cast<const board::SameMatchInteractionStrategy*>(&strategy) ? MoveKind::Tap
                                                                               : MoveKind::Swap;
}

void TouchHandler::Update(const Ability* selectedAbility) {
    const std::optional<board::TouchData> touch = defaultInput.Update();
    if (!touch) return;
    Tile* const tile = TileOf(touch->selectedObjects.front());
    // A refused touch is forgotten as well, or its selection would last and be joined to the next
    // one.
    if (!IsAllowedByTutorial(*touch)) return defaultInput.RemoveTouchInfo(touch->touchId);
    // A SwitchAbility needs two tiles, so it isn't aimed here but goes along with an ordinary
    // swap.
    if (selectedAbility && !dynamic_cast<const board::SwitchAbility*>(selectedAbility)) {
        HandleAbilityInputOneTile(tile, *selectedAbility);
    } else if (moveKind == MoveKind::Swap) {
        HandleTwoTiles(*touch, selectedAbility);
    } else {
        HandleSingleTile(tile);
    }
    defaultInput.RemoveTouchInfo(touch->touchId);
}

// An object without a tile view gives the lowest int, which stands for no tile.
int TouchHandler::GetTileIndexByObject(const SceneObject& object) {
    const auto* const tileView = object.Get<board::TileView>();
    return tileView ? tileView->Tile().Index() : std::numeric_limits<int>::min();
}

// The handle is tested first, since the object may be gone by now.
Tile* TouchHandler::TileOf(const Handle<SceneObject>& object) const {
    return object ? controller.GetTile(GetTileIndexByObject(*object)) : nullptr;
}

// Without a tutorial every touch passes. During one, each touched object must be a tile the
// tutorial allows, so a pair with one forbidden end is refused as a whole.
bool TouchHandler::IsAllowedByTutorial(const board::TouchData& touch) const {
    return !TutorialPopup::IsProcessingTutorial() ||
           std::ranges::all_of(touch.selectedObjects, [this](const Handle<SceneObject>& object) {
               const Tile* const tile = TileOf(object);
               return tile && TutorialManager::CanClickTile({tile->X(), tile->Y()});
           });
}

// -- taps and pairs

void TouchHandler::HandleSingleTile(Tile* tile) {
    // The result isn't needed: a tap goes to the controller even when the tile cannot be selected.
    SelectTile(tile);
    if (tile) HandleDefaultInput({tile});
}

// Two objects are a finished pair and end the selection whatever comes of it. A single one is
// either the first of a pair or the partner of the tile selected before.
void TouchHandler::HandleTwoTiles(const board::TouchData& touch, const Ability* ability) {
    Tile* const tile = TileOf(touch.selectedObjects.front());
    if (touch.selectedObjects.size() == 2) {
        OnPlayerInput.Call();
        ClearSelectedTile();
        Tile* const other = TileOf(touch.selectedObjects.back());
        if (tile && other && controller.IsInsideCurrentCamera(*tile) &&
            controller.IsInsideCurrentCamera(*other))
            HandleTwoTilesInput(*tile, *other, ability);
        return;
    }
    if (!tile) return;
    // With A selected, A again drops the selection, and a partner that is accepted does so too. If
    // A and C are refused as a pair, C is tried as the new first tile.
    if (tile == lastSelectedTile ||
        (lastSelectedTile && HandleTwoTilesInput(*lastSelectedTile, *tile, ability))) {
        ClearSelectedTile();
    } else {
        SelectFirstOfPair(tile, ability);
    }
}

// Returns whether the pair was accepted. A pair the tutorial isn't waiting for is turned away
// before the listeners hear of it; they do hear of pairs that the controller or the booster then
// refuses.
bool TouchHandler::HandleTwoTilesInput(Tile& a, Tile& b, const Ability* ability) {
    if (TutorialPopup::IsWaitingPlayerSwap() && !TutorialPopup::CanSwapTile(a, b)) return false;
    onTwoTileInput.Call(a, b);
    return ability ? HandleSwitchAbility(a, b, *ability) : HandleDefaultInput({&a, &b});
}

bool TouchHandler::HandleDefaultInput(std::vector<Tile*> tiles) {
    return controller.HandleUserInput(tiles);
}

// -- boosters

bool TouchHandler::CanUseAbility(const Tile* tile) {
    using enum board::EntityIndex;
    if (!tile || tile->HasCreator() || !tile->Visible()) return false;
    // Without a piece, the tile is a target only if Glintberry finds its entity there.
    if (!tile->Piece()) return Glintberry::CheckEntity(*tile);
    const board::EntityIndex piece = tile->Piece()->Index();
    // A treasure can be struck only while a lock lies on it.
    if (piece == TREASURE_PIECE) return tile->HasEntity(BLOCKER_LOCK);
    return piece != DIRECTION_CLEAR_BLOCKER_PIECE;
}

bool TouchHandler::HandleSwitchAbility(Tile& a, Tile& b, const Ability& ability) {
    // Tiles that aren't neighbours are refused before a copy is made. The returned false lets
    // HandleTwoTiles start a new pair with the second tile.
    Ability* const fired = Tile::IsAdjacent(a, b) ? Aim(ability, {&a, &b}) : nullptr;
    if (fired) controller.Start(UseAbility(ability, *fired, {&a, &b}));
    return fired != nullptr;
}

void TouchHandler::HandleAbilityInputOneTile(Tile* tile, const Ability& ability) {
    Ability* const fired = CanUseAbility(tile) ? Aim(ability, {tile}) : nullptr;
    if (!fired) return;
    // Called only once the booster is sure to be fired; a tap on an unsuitable tile isn't
    // reported.
    OnPlayerInput.Call();
    // A booster with a colour takes that of the tapped tile. It is set on the copy, so the
    // selected ability stays as it was.
    if (board::IColor* const colored = fired->AsColor())
        colored->SetColor(board::PlayTileExtension::GetColor(tile));
    controller.Start(UseAbility(ability, *fired, {tile}));
}

// Returns a copy of the ability, made in the controller's arena, if it may be used on these tiles
// now, and null otherwise.
Ability* TouchHandler::Aim(const Ability& ability, const std::vector<Tile*>& tiles) {
    // A busy board would ignore a booster that has been paid for.
    const bool isReady = controller.GetCurrentStateIndex() == board::GameStateIndex::READY;
    if (!isReady || CustomPlayGameController::From(controller).IsLockedInput()) return nullptr;
    Ability* const copy = ability.Clone(controller.Arena());
    return controller.CanUseAbility(*copy, tiles) ? copy : nullptr;
}

// The list is taken by value because the task outlives the call that started it. The two abilities
// are references and have to last until the task is done.
Task<> TouchHandler::UseAbility(const Ability& ability, Ability& fired, std::vector<Tile*> tiles) {
    {
        // Held while the tool is shown and let go at the end of the block, before the strike
        // itself.
        const InputLock lock(controller);
        // It strikes even when its tool cannot be shown.
        co_await foundation::Guard("UseBooster", boosterListener.UseBooster(view, ability, tiles));
    }
    controller.UseAbility(fired, tiles);
}

// -- the selection

bool TouchHandler::SelectTile(Tile* tile) {
    // A tile that is refused leaves the earlier selection as it is.
    if (!tile || !controller.IsInsideCurrentCamera(*tile) ||
        tile->GetSwapState() != Tile::SwapState::Possible)
        return false;
    onOneTileInput.Call(*tile);
    lastSelectedTile = tile;
    ClearHighlightedTiles();
    return true;
}

void TouchHandler::SelectFirstOfPair(Tile* tile, const Ability* ability) {
    if (!SelectTile(tile)) return;
    selectBlockHandler.Show(view, view.GetTilePosition(*tile));
    // An ability that gets this far is a SwitchAbility, so the neighbours it could switch with are
    // marked. At the board's edge some are null, which HighlightTile skips.
    if (!ability) return;
    for (const Tile* neighbor : {tile->Up(), tile->Down(), tile->Right(), tile->Left()})
        HighlightTile(neighbor);
}

void TouchHandler::HighlightTile(const Tile* tile) {
    if (!tile || !controller.IsInsideCurrentCamera(*tile) || !tile->CanMove()) return;
    highlightEffects.emplace_back(
        EffectHandler::CreateEffect("SwitchTarget", view.EffectParent(), view.GetTilePosition(*tile)));
}

// The tile, its frame and the highlights go together; a frame left behind would promise a partner
// that nobody waits for.
void TouchHandler::ClearSelectedTile() {
    lastSelectedTile = nullptr;
    selectBlockHandler.Reset();
    ClearHighlightedTiles();
}

}  // namespace game
