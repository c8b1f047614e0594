/*
 * Hands out landing places to fly-aways from a ranking that is kept between searches.
 * GetDynamicFlyAwayData takes tiles from the back of cachedTargets and ranks the board again,
 * through the inherited scoring, when too few are left or the next one serves no mission.
 * CreateAttackData decides at the moment of taking whether a flight follows an entity or just
 * heads for the tile. If the ranking runs dry, random tiles fill the gap.
 */
#include "board/abilities/fly_away/dynamic_fly_away_attack_strategy.h"

#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>
#include <limits>

namespace board {
namespace {

constexpr int missionBonus = 100000;

bool IsServedByHits(MissionIndex index) {
    return index == MissionIndex::DESTROY_ENTITY || index == MissionIndex::HIT_ENTITY ||
           index == MissionIndex::ELIMINATE_ENTITY || index == MissionIndex::ELIMINATE_DURABILITY_ENTITY;
}

// Walks against gravity along the first neighbour at each step and leaves the tile itself out. The
// Height() bound also ends the walk where the links lead in a circle.
bool IsUnderTreasure(const PlayGameController& controller, const Tile& tile) {
    const Tile* above = &tile;
    for (int step = 0; step < controller.Height() && !above->GravityRiseDirectionTiles().empty(); ++step) {
        above = above->GravityRiseDirectionTiles()[0];
        if (above->HasEntity(EntityIndex::TREASURE_PIECE)) return true;
    }
    return false;
}

}  // namespace

std::vector<FlyAwayTarget> DynamicFlyAwayAttackStrategy::GetDynamicFlyAwayData(
    PlayGameController& controller, int searchCount, std::span<Tile* const> ignoreTiles,
    DynamicFlyAwayAbility& ability) {
    std::vector<FlyAwayTarget> targets;
    const auto needCount = [&] { return searchCount - static_cast<int>(targets.size()); };

    // The cache may stem from a search with another ignore list, so ignored tiles have to be
    // removed here as well as in the ranking.
    std::erase_if(cachedTargets, [&](const Tile* tile) { return std::ranges::count(ignoreTiles, tile) > 0; });
    if (!cachedTargets.empty()) {
        const FlyAwayTarget next = TakeCachedTarget(controller);
        if (next.entity) {
            targets.push_back(next);
        } else {
            // The best tile left has no entity that serves a mission, so the whole order is given
            // up. The empty cache then forces a new ranking below for a searchCount of 1 or more.
            ResetCachedData();
        }
    }
    // With a searchCount of 1 and one cached tile, that tile has just been taken, 0 < 1 holds, and
    // the ranking is rebuilt for later calls although this one is already served.
    if (static_cast<int>(cachedTargets.size()) < searchCount) {
        cachedTargets =
            GetTargetTilesOrderByPriority(controller, std::numeric_limits<int>::max(), ignoreTiles, ability);
        // The ranking comes best first; turned round, pop_back takes the best tile without moving
        // the others.
        std::ranges::reverse(cachedTargets);
    }
    while (needCount() > 0 && !cachedTargets.empty()) {
        const FlyAwayTarget next = TakeCachedTarget(controller);
        // Those that are on their way there are enough for it.
        if (!next.entity && next.tile->FlyAwayCount() > 0) continue;
        targets.push_back(next);
    }
    if (needCount() > 0) AddFlyAwayDataIfNeeded(controller, targets, needCount());
    return targets;
}

FlyAwayTarget DynamicFlyAwayAttackStrategy::TakeCachedTarget(const PlayGameController& controller) {
    Tile& tile = *cachedTargets.back();
    cachedTargets.pop_back();
    return CreateAttackData(controller, tile);
}

// Entities are tried in the order of the tile, each against the missions, whose pointers may be
// null. A null entity in the result is a normal answer, by which the search recognizes a tile that
// is of no use to a mission.
FlyAwayTarget DynamicFlyAwayAttackStrategy::CreateAttackData(const PlayGameController& controller,
                                                             Tile& tile) const {
    for (Entity* entity : tile.Entities()) {
        for (const Mission* mission : controller.Missions()) {
            if (mission && IsValidTarget(controller, *mission, tile, *entity)) return {&tile, entity};
        }
    }
    return {&tile, nullptr};
}

void DynamicFlyAwayAttackStrategy::AddFlyAwayDataIfNeeded(PlayGameController& controller,
                                                          std::vector<FlyAwayTarget>& targets,
                                                          int needCount) const {
    std::vector<Tile*> candidates;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(candidates),
                         [this](const Tile* tile) { return CanFlyAwayNotStrictly(*tile); });
    if (candidates.empty()) return;
    for (int added = 0; added < needCount; ++added) {
        // The upper bound is exclusive. A chosen tile stays in the list, so it can be drawn again
        // and needCount may exceed the number of candidates.
        const int choice = controller.Random().Next(0, static_cast<int>(candidates.size()));
        targets.push_back({candidates[static_cast<size_t>(choice)], nullptr});
    }
}

void DynamicFlyAwayAttackStrategy::CustomCalculatePriority(std::span<TilePriority> tilePriorities,
                                                           PlayGameController& controller,
                                                           Ability& ability) const {
    DynamicFlyAwayAbility* const flyAway = ability.AsDynamicFlyAway();
    Ability* const landAbility = flyAway ? flyAway->LandAbility() : nullptr;
    if (!landAbility) return;

    std::vector<int> scores(controller.Tiles().size());
    // The scores are copied before the next loop changes any priority, so no bonus builds on
    // another and the order of the candidates does not matter. Tiles that are not candidates keep
    // 0.
    for (const TilePriority& candidate : tilePriorities)
        scores[static_cast<size_t>(candidate.tile->Index())] = GetAdditionalScore(candidate);
    for (TilePriority& candidate : tilePriorities) {
        for (const Tile* hit : GetAdditionalHitTiles(controller, *candidate.tile, *landAbility)) {
            // A candidate of 300 whose landing also reaches a mission tile of 10500 ends at 300 +
            // 110500 = 110800. Its group stays as it is, so a NORMAL_GROUP tile still ranks behind
            // those in MISSION_GROUP.
            if (hit != candidate.tile) candidate.AddPriority(scores[static_cast<size_t>(hit->Index())]);
        }
    }
}

int DynamicFlyAwayAttackStrategy::GetAdditionalScore(const TilePriority& tilePriority) const {
    const bool isSought = tilePriority.priorityGroup > FlyAwayPriorityGroup::NORMAL_GROUP;
    return tilePriority.priority + (isSought ? missionBonus : 0);
}

std::vector<Tile*> DynamicFlyAwayAttackStrategy::GetAdditionalHitTiles(PlayGameController& controller,
                                                                       Tile& hitTile,
                                                                       Ability& landAbility) const {
    ICalculableRangeAbility* const range = landAbility.AsCalculableRange();
    return range ? range->CalculateAffectedTiles(controller, hitTile) : std::vector<Tile*>();
}

// The inherited treasure walk calls this too, so a change here also affects which tile is raised
// under a treasure.
bool DynamicFlyAwayAttackStrategy::CanFlyAway(const Tile& tile) const {
    return CanFlyAwayNotStrictly(tile) && !tile.IsLocked() && !tile.Entities().empty();
}

bool DynamicFlyAwayAttackStrategy::CanFlyAwayNotStrictly(const Tile& tile) const {
    return tile.Visible() && !tile.IsLockedFlyAway() && !tile.HasCreator() && !HasPreventFlyAwayEntity(tile);
}

bool DynamicFlyAwayAttackStrategy::IsValidTarget(const PlayGameController& controller, const Mission& mission,
                                                 const Tile& targetTile, const Entity& targetEntity) const {
    const Entity* const missionEntity = mission.MissionEntity();
    // A tile that ranks high for another kind of mission, such as FILL_ENTITY, gives no entity to
    // follow for it; the flight then goes to the tile.
    if (!missionEntity || !IsServedByHits(mission.Index())) return false;
    // Under a treasure any entity on the tile will do, since clearing the way is what counts.
    if (missionEntity->Index() == EntityIndex::TREASURE_PIECE && IsUnderTreasure(controller, targetTile)) {
        return true;
    }
    if (missionEntity->Index() == EntityIndex::PUZZLE && targetTile.HasEntity(EntityIndex::PUZZLE)) {
        // For this mission the flight follows the entity in the SHADE layer; others on the tile
        // are refused.
        return targetEntity.Layer() == Layer::SHADE;
    }
    return targetEntity.IsValidMission(&targetTile, missionEntity);
}

}  // namespace board
