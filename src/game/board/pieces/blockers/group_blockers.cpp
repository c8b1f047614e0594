/*
 * Gives a grouped blocker its play and editor behaviour. Ordinary hits go to the base class, while
 * an INFINITE hit destroys the piece outright and sets a flag. OnBeforeDestroy reads that flag to
 * decide whether the piece fires an ability carrying its group number. In the editor, placing or
 * undoing a piece also updates neighbouring tiles, and the wheel changes its durability.
 */
#include "game/board/pieces/blockers/group_blockers.h"

#include "board/entities/editor_wheel.h"
#include "board/model/controller/play_game_controller.h"
#include "game/board/abilities/blockers/custom_group_blocker_piece_ability.h"

#include <algorithm>

namespace game {

using namespace board;

// Those that the framework does not draw again.
static constexpr Directions otherSides{Direction::LEFT, Direction::DOWN};

CustomGroupBlockerPiece::CustomGroupBlockerPiece(int durability) : EntityKind(durability) {
    SetSplashes(Splashes::MatchAndRainbow);
    Answer(Rule::ReactsToDestruction, false);
}

void CustomGroupBlockerPiece::CheckTop(const Tile& tile) {
    // A missing tile above counts as no group member, so a piece in the top row is a top.
    isTop = !tile.Up() || !tile.Up()->IsSameGroup<CustomGroupBlockerPiece>(*this, false);
}

HitResult CustomGroupBlockerPiece::Hit(PlayGameController& controller, Tile& parentTile, HitType hitType,
                                       board::Ability* hitAbility) {
    if (hitType != HitType::INFINITE) return EntityKind::Hit(controller, parentTile, hitType, hitAbility);
    // Must be set before OnBeforeDestroy runs, which would otherwise give this piece a group
    // ability of its own. Durability is not consulted here: a piece with 5 layers left goes as
    // surely as one with 1.
    isDestroyed = true;
    return {.Changed = true, .Destroyed = true, .PreventHit = true};
}

void CustomGroupBlockerPiece::OnBeforeDestroy(PlayGameController& controller) {
    // The strike may reach the one that fired it, and must not go off again there.
    SetAbility(isDestroyed ? nullptr : controller.Arena().Make<CustomGroupBlockerPieceAbility>(Group()));
}

void CustomGroupBlockerPiece::Apply(GameController& controller, Tile* tile) {
    EntityKind::Apply(controller, tile);
    // Runs after the base class has changed the tile, so that the neighbours are updated against
    // the new state; UndoApply keeps the same order.
    UpdateSideTiles(controller, tile, otherSides);
}

void CustomGroupBlockerPiece::UndoApply(GameController& controller, Tile* tile) {
    EntityKind::UndoApply(controller, tile);
    UpdateSideTiles(controller, tile, otherSides);
}

bool CustomGroupBlockerPiece::OnWheelScrollCombination(GameController& controller, Tile& tile,
                                                       int scrollAmount, int keyCode) {
    // Only 'd' is handled here; other keys, such as the one for the group, are left to the base
    // class.
    if (keyCode != 'd') return EntityKind::OnWheelScrollCombination(controller, tile, scrollAmount, keyCode);
    SetTargetDurability(controller, tile, scrollAmount);
    return true;
}

void CustomGroupBlockerPiece::SetTargetDurability(GameController& controller, Tile& tile, int scrollAmount) {
    constexpr int most = 5;
    SetDurability(AddScroll(Durability(), scrollAmount, 1, most));
    controller.OnChangeEntity(tile, *this);
}

}  // namespace game
