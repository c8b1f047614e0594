/*
 * When one of these blockers breaks, it hands over an ability that carries out its effect. Most
 * set it in OnBeforeDestroy, which knows the controller but not the tile or the hit. Where those
 * matter, CheckHit steps in: LineResistancePiece starts its ability there at once, and the shade
 * blocker notes its tile for later use.
 */
#include "board/entities/blockers/firing_blockers.h"

#include "board/abilities/add_move_ability.h"
#include "board/abilities/fly_away/fly_away_abilities.h"
#include "board/abilities/placing/add_layer_abilities.h"
#include "board/abilities/placing/add_resistance_abilities.h"
#include "board/abilities/ray_hit_abilities.h"
#include "board/abilities/spreading_explosion_abilities.h"
#include "board/abilities/tile_search_utility.h"
#include "board/model/controller/play_game_controller.h"

namespace board {

SquareExplosionPiece::SquareExplosionPiece(int durability)
    : EntityKind(EntityIndex::SQUARE_EXPLOSION_PIECE, Mobility::Fixed, Splashes::Match, durability) {}

// The ability is made in the controller's arena, and nothing here deletes it.
void SquareExplosionPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<RemoveSquareAbility>());
}

ChainObstaclePiece::ChainObstaclePiece(int durability)
    : EntityKind(EntityIndex::CHAIN_OBSTACLE_PIECE, Mobility::FixedButSwappable, Splashes::MatchAndRainbow,
                 durability) {}

// The ability gets this piece's own index to tell which neighbours it is meant for. A neighbour
// that breaks sets the same ability in turn, which is how a row goes one after another.
void ChainObstaclePiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<RemoveSameAdjacentPieceAbility>(Index()));
}

LineResistancePiece::LineResistancePiece(int durability)
    : EntityKind(EntityIndex::LINE_RESISTANCE_PIECE, Mobility::Falls, Splashes::Match, durability) {}

HitResult LineResistancePiece::CheckHit(const IncomingHit& hit) {
    const HitResult result = EntityKind::CheckHit(hit);
    // Resistance needs the last layer, a line and the ability that drives it. A line that merely
    // takes a layer off, or a match that breaks the piece, sets up none.
    if (result.Destroyed && hit.type == HitType::LINE && hit.ability) {
        // At once: by the time that the hit has been shown, the line would be past.
        auto* const resistance =
            hit.controller.Arena().Make<AddResistanceOnTileAbility>(hit.ability, hit.tile);
        hit.controller.Start(resistance->Run(hit.controller, hit.tile.AsSpan()));
    }
    return result;
}

FlyAwayBlockerPiece::FlyAwayBlockerPiece(int durability, int flyCount)
    : EntityKind(EntityIndex::FLY_AWAY_BLOCKER_PIECE, Mobility::Fixed, Splashes::Match, durability) {
    parameter->count = flyCount;
}

void FlyAwayBlockerPiece::OnBeforeDestroy(PlayGameController& controller) {
    // The count lives in the parameter record, so without a record no fly-aways are released.
    if (parameter) SetAbility(controller.Arena().Make<FlyAwayAbility>(parameter->count));
}

AddMovePiece::AddMovePiece(int durability, int move, int displayType)
    : EntityKind(EntityIndex::ADD_MOVE_PIECE, Mobility::Falls, Splashes::MatchAndRainbow, durability) {
    parameter->move = move;
    SetDisplayType(displayType);
    SetShield(Shield::WhenWorn);
}

void AddMovePiece::OnBeforeDestroy(PlayGameController& controller) {
    // Move() gives 0 without a parameter record, so the ability can be made in that case too.
    SetAbility(controller.Arena().Make<AddMoveAbility>(Move()));
}

MovableDestroyWithShadeBlockerPiece::MovableDestroyWithShadeBlockerPiece(int durability)
    : EntityKind(EntityIndex::MOVABLE_DESTROY_WITH_SHADE_BLOCKER_PIECE, Mobility::Falls, Splashes::Match,
                 durability) {
    SetShield(Shield::WhenWorn);
}

// OnBeforeDestroy gets no tile, so the breaking hit has to leave its index here first. Hits that
// leave layers standing do not touch it.
HitResult MovableDestroyWithShadeBlockerPiece::CheckHit(const IncomingHit& hit) {
    const HitResult result = EntityKind::CheckHit(hit);
    if (result.Destroyed) destroyedTileIndex = hit.tile.Index();
    return result;
}

// CreateAbility and GetAffectedTiles are virtual: a subclass can change what is laid, or just
// where, and keep this order of steps.
void MovableDestroyWithShadeBlockerPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(CreateAbility(controller));
}

Ability* MovableDestroyWithShadeBlockerPiece::CreateAbility(PlayGameController& controller) const {
    return CreateShadeAbility(controller, GetAffectedTiles(controller));
}

std::vector<Tile*> MovableDestroyWithShadeBlockerPiece::GetAffectedTiles(
    const PlayGameController& controller) const {
    // The index must be that of a tile on the board, since the result is dereferenced at once. It
    // is the place of the breaking hit, which matters because the piece falls and may have left
    // its starting tile.
    const Tile& center = *controller.GetTile(destroyedTileIndex);
    std::vector<Tile*> tiles;
    TileSearchUtility::FindSquareTiles(controller, tiles, 1, center.X(), center.Y(), 1, 1);
    return tiles;
}

// A free function, so that blockers of other classes can lay the same shade on tiles of their own
// choice.
Ability* CreateShadeAbility(PlayGameController& controller, std::span<Tile* const> tiles) {
    constexpr int layers = 2;
    return controller.Arena().Make<AddShadeAbility>(layers, layers, tiles);
}

}  // namespace board
