/*
 * Ranks the playing tiles as landing places and returns the best ones. Each tile that passes
 * CanFlyAway starts with a random priority, then CalculateTile adds what its entities and the open
 * fill missions are worth. Only when all tiles have their score do the treasure pass and the
 * CustomCalculatePriority hook run, as they look at several tiles at once. A sort by group and
 * then by priority gives the result; nothing is kept between calls.
 */
#include "board/abilities/fly_away/fly_away_attack_strategy.h"

#include "board/abilities/ability.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>

namespace board {
namespace {

using enum FlyAwayPriorityGroup;

// Larger than the range of chance: of two tiles in the same group with one default entity each,
// the fixed one has at least 10000 and the movable one at most 999.
constexpr int fixedTileBonus = 10000;
// One step outweighs chance: at distance 2 the best draw gives -2000 + 999 = -1001, still below
// the -1000 of distance 1 with the worst draw.
constexpr int costOfRollUpTile = 1000;

bool Serves(const PlayGameController& controller, const Tile& tile, const Entity& entity,
            const Mission& mission) {
    if (entity.Index() != EntityIndex::FOLLOWER_SENDER_PIECE) {
        return entity.IsValidMission(&tile, mission.MissionEntity());
    }
    // Missions count the receiver, which breaks when enough senders have.
    const auto& templates = controller.Initializer().EntityTemplates();
    const auto receiver = templates.find(EntityIndex::FOLLOWER_RECEIVER_PIECE);
    // If there is no template for the receiver, senders serve no mission.
    return receiver != templates.end() && mission.IsValid(&tile, *receiver->second);
}

// Returns the first open mission that the entity serves. Completed ones are passed over, so an
// entity that was needed for them alone falls back to the normal group.
const Mission* GetRelatedMission(const PlayGameController& controller, const Tile& tile,
                                 const Entity& entity) {
    for (const Mission* mission : controller.Missions()) {
        if (mission && mission->GetRemainCount(controller) >= 1 &&
            Serves(controller, tile, entity, *mission)) {
            return mission;
        }
    }
    return nullptr;
}

// Accepts null, so that the result of GetRelatedMission can be passed on unchecked.
bool IsAbout(const Mission* mission, EntityIndex index) {
    return mission && mission->MissionEntity() && mission->MissionEntity()->Index() == index;
}

// A mission to fill the board with spread asks for tiles that can take some, or that keep it from going on.
void CalculateFillEntityMission(TilePriority& tilePriority, const Mission& mission, const Ability& ability) {
    if (!IsAbout(&mission, EntityIndex::SPREAD)) return;
    const Tile& tile = *tilePriority.tile;
    if (ability.HasSpread()) {
        if (!tile.HasObstacle() && mission.MissionEntity()->CanCreateOnTile(tile)) {
            tilePriority.SetPriorityGroup(MISSION_GROUP);
        }
    } else if (tile.HasObstacle()) {
        // Raises the priority but not the group: an obstacle tile moves ahead among its equals and
        // does not overtake a higher group.
        tilePriority.AddPriority(tile.HasSpread() ? 50000 : 20000);
    }
}

// One that can fall needs no hit.
void CalculateTreasure(TilePriority& tilePriority) {
    if (!tilePriority.tile->CanMove()) tilePriority.SetPriorityGroup(MISSION_GROUP);
}

void CalculatePuzzle(TilePriority& tilePriority, const Mission* mission) {
    if (IsAbout(mission, EntityIndex::PUZZLE) && tilePriority.tile->HasEntity(EntityIndex::NORMAL_SHADE))
        tilePriority.SetPriorityGroup(MISSION_GROUP);
}

// The closer it is to throwing, the better; chance has no say.
void CalculatePermanentNormalPieceSpreader(TilePriority& tilePriority, const Entity& entity,
                                           const PlayGameController& controller) {
    const IPermanentSpreader* const spreader = entity.As<IPermanentSpreader>();
    const IDurability* const durable = entity.As<IDurability>();
    if (!spreader || !durable || !spreader->IsActive(controller)) return;
    tilePriority.SetPriorityGroup(MISSION_GROUP);
    // Replaces the random draw and whatever earlier entities of the tile have added. With a
    // maximum of 3, a durability of 1 gives 2 * 300 + 500 = 1100, and an untouched one gives 500.
    tilePriority.SetPriority((spreader->DurabilityMax() - durable->Durability()) * 300 + 500);
}

}  // namespace

std::vector<Tile*> DefaultFlyAwayPieceAttackStrategy::GetTargetTilesOrderByPriority(
    PlayGameController& controller, int searchCount, std::span<Tile* const> ignoreTiles,
    Ability& ability) const {
    std::vector<TilePriority> tilePriorities;
    for (Tile* tile : controller.PlayingTiles()) {
        if (!CanFlyAway(*tile) || std::ranges::count(ignoreTiles, tile) > 0) continue;
        // The draw comes first because the rules that follow add to it or, for an active spreader,
        // overwrite it.
        tilePriorities.push_back({.tile = tile, .priority = controller.Random().Next(0, chanceRange)});
        CalculateTile(tilePriorities.back(), controller, ability);
    }
    // Has to wait until the loop is done: it looks up other tiles in the list and passes over
    // those still in NOT_TARGET_GROUP.
    CalculateTreasures(tilePriorities, controller);
    CustomCalculatePriority(tilePriorities, controller, ability);

    // CompareTo puts the better tile first, so "less" means better here: MISSION_GROUP with 200
    // comes before NORMAL_GROUP with 10900. Equal tiles keep the order of the board.
    std::ranges::stable_sort(tilePriorities, [](const TilePriority& a, const TilePriority& b) {
        return std::is_lt(a.CompareTo(b));
    });
    std::vector<Tile*> targets;
    // Tiles in NOT_TARGET_GROUP are not dropped; they stand at the end and are returned when the
    // better ones do not suffice.
    for (const TilePriority& candidate : tilePriorities) {
        if (static_cast<int>(targets.size()) >= searchCount) break;
        targets.push_back(candidate.tile);
    }
    return targets;
}

void DefaultFlyAwayPieceAttackStrategy::CalculateTile(TilePriority& tilePriority,
                                                      PlayGameController& controller,
                                                      const Ability& ability) const {
    // The entities of a tile add up: a fixed tile with two default entities gets the bonus twice,
    // 20000 in all, while its group is the highest that any of them asked for.
    for (Entity* entity : tilePriority.tile->Entities()) {
        const Mission* const mission = GetRelatedMission(controller, *tilePriority.tile, *entity);
        CalculateEntity({tilePriority, *entity, mission, controller});
    }
    for (const Mission* mission : controller.Missions()) {
        if (mission && mission->Index() == MissionIndex::FILL_ENTITY &&
            mission->GetRemainCount(controller) > 0) {
            CalculateFillEntityMission(tilePriority, *mission, ability);
        }
    }
}

void DefaultFlyAwayPieceAttackStrategy::CalculateDefaultEntity(const CalculationParam& param) const {
    if (!param.tilePriority.tile->CanMove()) param.tilePriority.AddPriority(fixedTileBonus);
    param.tilePriority.SetPriorityGroup(param.mission ? MISSION_GROUP : NORMAL_GROUP);
}

void DefaultFlyAwayPieceAttackStrategy::CalculateTimeBomb(const CalculationParam& param) const {
    CalculateDefaultEntity(param);
    const ITimeBomb* const bomb = param.entity.As<ITimeBomb>();
    // On its last count the bomb goes ahead of the missions, provided that a move is left;
    // otherwise it keeps the default score.
    if (bomb && bomb->TimeCount() == 1 && param.controller.AllowedMove() > 0)
        param.tilePriority.SetPriorityGroup(PREVENT_GAMEOVER_GROUP);
}

void DefaultFlyAwayPieceAttackStrategy::CalculateTurnOn(const CalculationParam& param) const {
    CalculateDefaultEntity(param);
    const IDurability* const piece = param.entity.As<IDurability>();
    // A piece with durability left gets a second bonus: 20000 on a fixed tile, 10000 on one that
    // can move.
    if (piece && piece->Durability() >= 1) param.tilePriority.AddPriority(fixedTileBonus);
}

void DefaultFlyAwayPieceAttackStrategy::CalculateRollUp(const CalculationParam& param) const {
    CalculateDefaultEntity(param);
    const IRollUp* const rollUp = param.entity.As<IRollUp>();
    if (!rollUp || !param.mission) return;
    const int distance = rollUp->DistanceFromEnd(param.controller, *param.tilePriority.tile);
    // The nearer to the end, the better: on a fixed tile at distance 3 this leaves 10000 - 3000 =
    // 7000 plus chance. A negative distance counts as 0. Without a mission the distance plays no
    // part.
    param.tilePriority.AddPriority(-std::max(distance, 0) * costOfRollUpTile);
}

void DefaultFlyAwayPieceAttackStrategy::CalculateTurnInvinciblePiece(const CalculationParam& param) const {
    const ITurnInvincible* const blocker = param.entity.As<ITurnInvincible>();
    // While it is invincible it adds nothing, so a tile with no other scoring entity stays in
    // NOT_TARGET_GROUP.
    if (blocker && !blocker->IsInvincible()) CalculateDefaultEntity(param);
}

void DefaultFlyAwayPieceAttackStrategy::CalculateEntity(const CalculationParam& param) const {
    switch (param.entity.Index()) {
        case EntityIndex::TIME_BOMB_PIECE:
            return CalculateTimeBomb(param);
        case EntityIndex::TREASURE_PIECE:
            return CalculateTreasure(param.tilePriority);
        case EntityIndex::TURN_ON_PIECE:
            return CalculateTurnOn(param);
        case EntityIndex::PUZZLE:
            return CalculatePuzzle(param.tilePriority, param.mission);
        case EntityIndex::PERMANENT_NORMAL_PIECE_SPREADER:
            return CalculatePermanentNormalPieceSpreader(param.tilePriority, param.entity, param.controller);
        case EntityIndex::ROLL_UP:
            return CalculateRollUp(param);
        case EntityIndex::MOVABLE_TURN_INVINCIBLE_BLOCK_PIECE:
            return CalculateTurnInvinciblePiece(param);
        case EntityIndex::ABSORB_PIECE:
        case EntityIndex::DIRECTION_CLEAR_BLOCKER_PIECE:
        case EntityIndex::FILL_COLOR_PIECE:
        case EntityIndex::FOLLOWER_GOAL:
        case EntityIndex::FOLLOWER_RECEIVER_PIECE:
        case EntityIndex::SPREAD:
        case EntityIndex::GENERATE_GROW_PIECE:
        case EntityIndex::COLLECT_COLOR_PIECE:
        case EntityIndex::COLLECT_COLOR_LOCK:
            return;  // a fly-away does nothing to them
        default:
            // A kind that is listed neither above nor in IsFixture becomes a target by default. A
            // new kind that a fly-away should pass over has to be entered in one of the two.
            if (!IsFixture(param.entity.Index())) CalculateDefaultEntity(param);
    }
}

bool DefaultFlyAwayPieceAttackStrategy::IsFixture(EntityIndex kind) {
    switch (kind) {
        case EntityIndex::CHANGE_COLOR_PANEL:
        case EntityIndex::CLIMBER_CHANGER:
        case EntityIndex::NORMAL_CONVEYOR:
        case EntityIndex::CLOCKWISE_CONVEYOR:
        case EntityIndex::COUNTER_CLOCKWISE_CONVEYOR:
        case EntityIndex::EAT_COLOR_PIECE:
        case EntityIndex::REMOVABLE_ROAD:
        case EntityIndex::PERMANENT_ROAD:
        case EntityIndex::EXIT_PORTAL:
        case EntityIndex::ENTRANCE_PORTAL:
        case EntityIndex::REVERSE_GRAVITY_EXIT_PORTAL:
        case EntityIndex::REVERSE_GRAVITY_ENTRANCE_PORTAL:
        case EntityIndex::TREASURE_GOAL:
        case EntityIndex::TOP_WALL:
        case EntityIndex::RIGHT_WALL:
            return true;
        default:
            return false;
    }
}

// Besides filtering the candidates, this decides which tiles the treasure walk passes over.
bool DefaultFlyAwayPieceAttackStrategy::CanFlyAway(const Tile& tile) const {
    return tile.Visible() && !tile.IsLocked() && !tile.IsLockedDrop() && !tile.IsLockedFlyAway() &&
           !tile.IsLockedRainbow() && !tile.HasCreator() && !tile.Entities().empty() &&
           !HasPreventFlyAwayEntity(tile);
}

// One such entity rules out the whole tile, whatever else stands on it.
bool DefaultFlyAwayPieceAttackStrategy::HasPreventFlyAwayEntity(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::COLLECT_COLOR_LOCK);
}

void DefaultFlyAwayPieceAttackStrategy::CalculateTreasures(std::span<TilePriority> tilePriorities,
                                                           const PlayGameController& controller) const {
    const auto isAboutTreasure = [](const Mission* mission) {
        return IsAbout(mission, EntityIndex::TREASURE_PIECE);
    };
    if (std::ranges::none_of(controller.Missions(), isAboutTreasure)) return;
    for (const TilePriority& candidate : tilePriorities) {
        if (candidate.tile->HasEntity(EntityIndex::TREASURE_PIECE) && candidate.tile->CanMove()) {
            CalculateTreasurePiecePriority(tilePriorities, *candidate.tile);
        }
    }
}

// Follows gravity down from the treasure and raises the first tile that a fly-away could clear.
// Tiles it cannot reach are passed over, and so is another free treasure, since it falls by
// itself: with treasure, treasure, block from top to bottom, the block is raised.
void DefaultFlyAwayPieceAttackStrategy::CalculateTreasurePiecePriority(std::span<TilePriority> tilePriorities,
                                                                       const Tile& treasureTile) const {
    // Portals may lead in a circle.
    TileSet passed;
    for (const Tile* tile = &treasureTile; !tile->GravityDirectionTiles().empty();) {
        Tile& next = *tile->GravityDirectionTiles()[0];
        if (!passed.Add(next)) return;
        tile = &next;
        const bool holdsFreeTreasure = next.HasEntity(EntityIndex::TREASURE_PIECE) && !next.HasLock();
        if (!CanFlyAway(next) || holdsFreeTreasure) continue;
        const auto under = std::ranges::find(tilePriorities, &next, &TilePriority::tile);
        // A tile that is missing from the list, for example because it is ignored, or that has no
        // score of its own is not raised. The walk ends there all the same and looks no further
        // down.
        if (under != tilePriorities.end() && under->priorityGroup != NOT_TARGET_GROUP) {
            under->SetPriorityGroup(MISSION_GROUP);
        }
        return;
    }
}

}  // namespace board
