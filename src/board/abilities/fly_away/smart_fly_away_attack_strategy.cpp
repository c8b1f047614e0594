/*
 * Ranks fly-away targets by where they lie on the way a treasure would fall.
 * CalculateTreasurePiecePriority walks the tiles depth first with a stack, starting from those the
 * treasure can enter next, and AddNextTile supplies each following step. Every tile walked lowers
 * the offset by one, and CalculateUnderTreasure adds that offset to the candidates it meets, so
 * nearer tiles on a way rank higher.
 */
#include "board/abilities/fly_away/smart_fly_away_attack_strategy.h"

#include "board/entities/paths/treasure.h"
#include "board/model/controller/game_controller.h"
#include "board/model/grid/rect.h"

#include <algorithm>

namespace board {
namespace {

bool IsAmong(std::span<Tile* const> tiles, const Tile& tile) {
    return std::ranges::count(tiles, &tile) > 0;
}

// A tile below counts only when its own rise directions lead back here, so both tiles must agree
// on the link. Diagonal drops are asked for only when gravity leads to no tile at all.
void AddNextTile(const Tile& dropFromTile, std::vector<Tile*>& stack) {
    const std::span<Tile* const> below = dropFromTile.GravityDirectionTiles();
    if (below.empty()) {
        std::ranges::copy_if(
            dropFromTile.DiagonalAdjacentTiles(), std::back_inserter(stack), [&](Tile* tile) {
                return TreasurePiece::CanSideDropFrom(tile->Controller(), *tile, dropFromTile);
            });
    }
    std::ranges::copy_if(below, std::back_inserter(stack), [&](const Tile* tile) {
        return IsAmong(tile->GravityRiseDirectionTiles(), dropFromTile);
    });
}

// A tile that is no target keeps its group, though its priority still changes.
void CalculateDefaultUnderTreasure(TilePriority& tilePriority, int offset) {
    if (tilePriority.priorityGroup != FlyAwayPriorityGroup::NOT_TARGET_GROUP) {
        tilePriority.SetPriorityGroup(FlyAwayPriorityGroup::MISSION_GROUP);
    }
    tilePriority.AddPriority(offset);
}

bool IsStillOff(const Entity& turnOnPiece) {
    const IDurability* const durable = turnOnPiece.As<IDurability>();
    return durable && durable->Durability() >= 1;
}

// One that is on goes only when all of its group are.
void CalculateTurnOnUnderTreasure(TilePriority& tilePriority, const Entity& piece, int offset,
                                  std::span<TilePriority> tilePriorities) {
    if (IsStillOff(piece)) {
        tilePriority.SetPriorityGroup(FlyAwayPriorityGroup::MISSION_GROUP);
        tilePriority.AddPriority(offset);
        return;
    }
    const IGroup* const group = piece.As<IGroup>();
    // This piece is already on, so hitting it gains nothing. The offset goes to the candidates of
    // its group that are still off, wherever they stand, and without a group nothing is raised.
    for (TilePriority& candidate : tilePriorities) {
        const Entity* const other = candidate.tile->GetEntity(EntityIndex::TURN_ON_PIECE);
        const IGroup* const othersGroup = other && IsStillOff(*other) ? other->As<IGroup>() : nullptr;
        if (group && othersGroup && group->Group() == othersGroup->Group()) {
            CalculateDefaultUnderTreasure(candidate, offset);
        }
    }
}

// Subtracting the remainder removes the random part: were chanceRange 10, a priority of 57 would
// become 50 before the offset is added. The offset is added once for each entity that counts, so
// two of them at offset -2 lower the tile by 4.
void CalculateUnderTreasure(TilePriority& tilePriority, int offset, std::span<TilePriority> tilePriorities) {
    // The way decides in place of chance.
    tilePriority.priority -= tilePriority.priority % DefaultFlyAwayPieceAttackStrategy::chanceRange;
    for (const Entity* entity : tilePriority.tile->Entities()) {
        const IRect* const rect = entity->As<IRect>();
        // An entity that spans several tiles counts only at its root, or it would be weighed again
        // on each tile it covers.
        if (rect && !tilePriority.tile->IsRootInRect(*rect)) continue;
        if (entity->Index() == EntityIndex::TURN_ON_PIECE) {
            CalculateTurnOnUnderTreasure(tilePriority, *entity, offset, tilePriorities);
        } else if (!DefaultFlyAwayPieceAttackStrategy::IsFixture(entity->Index())) {
            CalculateDefaultUnderTreasure(tilePriority, offset);
        }
    }
}

}  // namespace

void SmartFlyAwayPieceAttackStrategy::CalculateTreasurePiecePriority(std::span<TilePriority> tilePriorities,
                                                                     const Tile& treasureTile) const {
    std::vector<Tile*> stack;
    TileSet visited;
    AddNextTile(treasureTile, stack);
    for (int offset = 0; !stack.empty();) {
        Tile& tile = *stack.back();
        stack.pop_back();
        // A tile can be reached by two ways, or lead back to itself. The first visit fixes its
        // offset, and skipping the rest is what lets the walk end.
        if (!visited.Add(tile)) continue;
        const auto under = std::ranges::find(tilePriorities, &tile, &TilePriority::tile);
        if (under != tilePriorities.end()) CalculateUnderTreasure(*under, offset, tilePriorities);
        // The step counts tiles that are no candidates too, so the third tile walked gets -2 even
        // if the second was none. At a fork one branch is walked to its end first, and the other
        // goes on from the offset reached there.
        --offset;
        AddNextTile(tile, stack);
    }
}

}  // namespace board
