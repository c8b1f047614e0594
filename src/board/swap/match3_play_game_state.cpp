/*
 * Runs the falling and matching steps of play, with side drops as a last resort. A tile that finds
 * no straight drop is put in a list; when the base state has nothing left to drop, CheckDrop takes
 * one tile from that list per call and looks for a piece beside the tiles above it. The source of
 * a side drop is queued for a straight one, which goes ahead of further side drops.
 */
#include "board/swap/match3_play_game_state.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/rect.h"

namespace board {

void Match3PlayGameState::FindMatch(PlayGameController& controller) {
    // With one colour every refill matches again: the turn would never end.
    constexpr int longestCascade = 100;
    if (Combo() < longestCascade) return PlayGameState::FindMatch(controller);
    controller.TakeCheckedTiles(changedTiles);
}

void Match3PlayGameState::FindDroppableTiles(PlayGameController& controller) {
    PlayGameState::FindDroppableTiles(controller);
    sideDropList.clear();
}

void Match3PlayGameState::CheckDrop(PlayGameController& controller) {
    if (PlayGameState::HasDroppable()) return PlayGameState::CheckDrop(controller);
    CheckSideDrop(controller);
}

void Match3PlayGameState::OnNotFoundStraightDrop(Tile& tile) {
    PlayGameState::OnNotFoundStraightDrop(tile);
    sideDropList.emplace(tile.SideDropFrame(), &tile);
}

void Match3PlayGameState::CheckSideDrop(PlayGameController& controller) {
    // The list must not be empty here. The entry goes whether or not a piece drops, so each call
    // shortens the list.
    Tile& tile = *sideDropList.extract(sideDropList.begin()).mapped();
    if (tile.IsLocked() || tile.IsLockedDrop() || !tile.CanPlacePiece()) return;
    Tile* const source = tile.SelectDropFromTile(FindDroppableTileFromSide(controller, tile));
    if (!source) return;
    Drop(*source, tile, controller);
    // Tiles listed later sort by this: one filled at frame 3 goes before one filled at frame 5.
    tile.SetSideDropFrame(DropFrame());
    QueueStraightDrop(*source);
}

std::vector<Tile*> Match3PlayGameState::FindDroppableTileFromSide(PlayGameController& controller,
                                                                  const Tile& tile) {
    std::vector<Tile*> sources;
    if (tile.CanDropFromGravityRiseDirection()) return sources;
    for (const Tile* above : tile.GravityRiseDirectionTilesExceptPortal()) {
        for (Tile* side : above->DropFromSideDirectionTiles()) {
            if (!side || side->IsLocked() || side->IsLockedDrop() || side->HasCreator()) continue;
            if (side->CanMove() && side->IsStable() && !WallChecker::HasWall(*side, tile) &&
                RectChecker::HasSpace(controller, *side, tile)) {
                sources.push_back(side);
            }
        }
    }
    return sources;
}

}  // namespace board
