/*
 * Adjusts how fly-aways rank and accept their targets. CustomCalculatePriority corrects each
 * candidate by what stands on its tile and then passes the list to the base strategy. CanFlyAway
 * and IsValidTarget add conditions of their own to the answer of the base. ForgetFlyAwayTargets
 * clears what a dynamic strategy has cached.
 */
#include "game/board/abilities/custom_dynamic_fly_away_attack_strategy.h"

#include "board/model/controller/play_game_controller.h"

#include <algorithm>

namespace game {

using namespace board;

namespace {

// A hopeless tile is not removed from the list, only ranked far down: the amount is fifty times
// the treasure bonus.
constexpr int hopeless = -100000;
constexpr int spreadTreasureBonus = 2000;
constexpr int costOfFurtherHit = 1000;

bool LiesOnTreasure(const Tile& tile) {
    return std::ranges::any_of(tile.GravityDirectionTiles(), [](const Tile* below) {
        return below->HasEntity(EntityIndex::TREASURE_PIECE);
    });
}

// A piece without durability never counts as turned on.
bool IsTurnedOn(const Entity& turnOnPiece) {
    const IDurability* const durable = turnOnPiece.As<IDurability>();
    return durable && durable->Durability() == 0;
}

void CorrectPriority(TilePriority& candidate) {
    const Tile& tile = *candidate.tile;
    // The first kind that matches decides, so a tile gets one of these corrections at most. The
    // cost of further hits below comes on top of it.
    if (tile.HasEntity(EntityIndex::DESTROY_WITH_SPREAD_TREASURE_PIECE)) {
        candidate.AddPriority(spreadTreasureBonus);
    } else if (tile.HasEntity(EntityIndex::TREASURE_PIECE)) {
        if (LiesOnTreasure(tile)) candidate.AddPriority(hopeless);
    } else if (const Entity* const turnOnPiece = tile.GetEntity(EntityIndex::TURN_ON_PIECE)) {
        // The priority is replaced here, not lowered, so whatever the piece had earned before is
        // lost.
        if (IsTurnedOn(*turnOnPiece)) candidate.SetPriority(hopeless);
    }
    // What breaks at once comes first.
    for (const Entity* entity : tile.Entities()) {
        const IDurability* const durable = entity->As<IDurability>();
        if (durable && durable->Durability() >= 2) {
            // The first hit is free and each further one costs 1000. Durability 3 costs 2000, as
            // much as the treasure bonus gives; durability 1 costs nothing. Several durable
            // entities on one tile add up.
            candidate.priority -= (durable->Durability() - 1) * costOfFurtherHit;
        }
    }
}

}  // namespace

void CustomDynamicFlyAwayAttackStrategy::CalculateEntity(const CalculationParam& param) const {
    if (param.entity.Index() == EntityIndex::COLLECT_COLOR_PIECE) {
        CalculateDefaultEntity(param);
    } else {
        DynamicFlyAwayAttackStrategy::CalculateEntity(param);
    }
}

void CustomDynamicFlyAwayAttackStrategy::CustomCalculatePriority(std::span<TilePriority> tilePriorities,
                                                                 PlayGameController& controller,
                                                                 Ability& ability) const {
    // The corrections come first, so that the base strategy works with the corrected values.
    std::ranges::for_each(tilePriorities, CorrectPriority);
    DynamicFlyAwayAttackStrategy::CustomCalculatePriority(tilePriorities, controller, ability);
}

bool CustomDynamicFlyAwayAttackStrategy::CanFlyAway(const Tile& tile) const {
    // A shade is a target only with a piece on it; a bare one is refused.
    return DynamicFlyAwayAttackStrategy::CanFlyAway(tile) &&
           (!tile.HasEntity(EntityIndex::NORMAL_SHADE) || tile.Piece());
}

bool CustomDynamicFlyAwayAttackStrategy::IsValidTarget(const PlayGameController& controller,
                                                       const Mission& mission, const Tile& targetTile,
                                                       const Entity& targetEntity) const {
    // Only what takes more hits than are on their way is worth another one.
    const int coming = targetTile.FlyAwayCount();
    if (coming > 0 || targetTile.IsLockedFlyAway()) {
        const IDurability* const durable = targetEntity.As<IDurability>();
        // With 2 flights coming, durability 3 is still worth another one and durability 2 is not.
        // On a locked tile with none coming, at least 1 is needed. What has no durability is
        // refused in both cases.
        if (!durable || durable->Durability() <= coming) return false;
    }
    return DynamicFlyAwayAttackStrategy::IsValidTarget(controller, mission, targetTile, targetEntity);
}

void ForgetFlyAwayTargets(board::PlayGameController& controller) {
    board::IFlyAwayPieceAttackStrategy* const strategy = controller.FlyAwayPieceAttackStrategy();
    // With no strategy, or one that is not dynamic, there is nothing to reset.
    if (auto* const dynamic = strategy ? strategy->AsDynamic() : nullptr) dynamic->ResetCachedData();
}

}  // namespace game
