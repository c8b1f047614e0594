/*
 * Collects treasures that have arrived and puzzles that have been uncovered, and decides when a
 * treasure may slip sideways. A treasure's Validate notices the arrival and sends a hit to its
 * tile; Hit checks the arrival again, so that other hits cannot destroy a treasure on its way. A
 * puzzle instead waits for shades to be destroyed and looks over its rectangle each time.
 */
#include "board/entities/paths/treasure.h"

#include "board/abilities/ability.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

#include <algorithm>

namespace board {

TreasurePiece::TreasurePiece(int width, int height) : EntityKind(EntityIndex::TREASURE_PIECE, Layer::PIECE) {
    SetWidth(width);
    SetHeight(height);
    Answer({Rule::CanMove, Rule::PreventMatch}, true);
    Answer(Rule::CanPlacePiece, false);
    // Left to AnswerNow, because the answer depends on the size: a 1 by 1 treasure rides a
    // conveyor, a 2 by 1 does not.
    AnswerByState(Rule::CanMoveOnConveyor);
}

bool TreasurePiece::AnswerNow(Rule rule) const {
    return rule == Rule::CanMoveOnConveyor ? Width() == 1 && Height() == 1 : EntityWithRect::AnswerNow(rule);
}

HitResult TreasurePiece::Hit(PlayGameController& controller, Tile& parentTile, HitType,
                             board::Ability* hitAbility) {
    if (MatchState() != MatchState::READY || parentTile.IsLocked()) return HitResult::NONE;
    if (hitAbility && hitAbility->IsDirectionClear()) return HitResult::NONE;
    if (!IsTreasureArrived(parentTile, controller)) return HitResult::NONE;
    // PreventHit stays false, so the treasure does not shield what lies under it.
    return {.Changed = true, .Destroyed = true, .PreventHit = false};
}

void TreasurePiece::Validate(Tile& tile, PlayGameController& controller) {
    // Only once: while the arrival is shown, each further frame would hit what lies under it again.
    if (MatchState() == MatchState::READY && IsTreasureArrived(tile, controller))
        PlayTileExtension::Hit(tile, controller, HitType::ARRIVED, nullptr, false);
}

bool TreasurePiece::IsTreasureArrived(const Tile& tile, PlayGameController& controller) const {
    if (!tile.Piece() || !tile.CanMove()) return false;
    // By default a goal on the tile is required. A kind that overrides
    // CanAchievedWhenArrivedEndTiles is measured against the drop end tiles instead.
    if (!CanAchievedWhenArrivedEndTiles()) return tile.HasEntity(EntityIndex::TREASURE_GOAL);
    const std::vector<int>& ends = controller.DropEndTiles();
    return std::ranges::find(ends, tile.Index()) != ends.end();
}

bool TreasurePiece::CanDropFromGravityRiseDirection(const GameController& controller, Tile& tile) {
    // Each tile once: portals may lead round in a ring.
    TileSet reached;
    reached.Append(tile);
    // A breadth-first search by index, because the set grows while it is being read. The starting
    // tile comes first, so a creator on it is enough.
    for (size_t next = 0; next < reached.size(); ++next) {
        const Tile& below = *reached[next];
        if (below.HasCreator()) return true;
        for (Tile* above : below.GravityRiseDirectionTiles()) {
            if (!WallChecker::HasWall(*above, below) && RectChecker::HasSpace(controller, *above, below))
                reached.Add(*above);
        }
    }
    return false;
}

bool TreasurePiece::CanSideDropFrom(const GameController& controller, Tile& dropToTile,
                                    const Tile& dropFromTile) {
    if (!dropToTile.Visible() || !dropFromTile.Visible()) return false;
    // A tile that a creator can still reach from above waits for that supply and takes nothing
    // from the side.
    if (CanDropFromGravityRiseDirection(controller, dropToTile)) return false;
    // Portals count in the search for a creator but not here, since a tile beyond a portal does
    // not lie beside this one.
    return std::ranges::any_of(dropToTile.GravityRiseDirectionTilesExceptPortal(), [&](const Tile* above) {
        return std::ranges::count(above->DropFromSideDirectionTiles(), &dropFromTile) > 0;
    });
}

Puzzle::Puzzle(int width, int height) : EntityKind(EntityIndex::PUZZLE, Layer::PUZZLE) {
    SetWidth(width);
    SetHeight(height);
    Answer({Rule::PreventSendSplashHit, Rule::PreventBossMove, Rule::PreventGrow, Rule::PreventSwap}, false);
    Answer(Rule::ReactsToDestruction, true);
}

bool Puzzle::Validate(const GameController& controller) const {
    // One shaded tile is enough to keep the puzzle. HasShade also counts a null tile as shaded.
    return std::ranges::any_of(controller.GetRectAreaTiles(*this), HasShade);
}

void Puzzle::InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) {
    // A puzzle that starts with no shade on it would have no last shade to wait for, so it is
    // taken away at once.
    if (!Validate(controller)) tile.DestroyEntity(this);
}

bool Puzzle::OnDestroyEntity(PlayGameController& controller, Tile&, Tile&, Entity& destroyedEntity) {
    // The destroyed shade must already be off its tile at this point, or Validate would still find
    // it and the last one would not release the puzzle.
    return destroyedEntity.Index() == EntityIndex::NORMAL_SHADE && !Validate(controller);
}

}  // namespace board
