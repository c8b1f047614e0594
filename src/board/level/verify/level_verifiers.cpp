/*
 * Inspects a loaded level and gathers errors and warnings about setups that would keep it from
 * playing or being won as configured. The verifiers hold no state: a check reads tiles, missions,
 * global settings and the game's initializer through the controller and returns a fresh result, so
 * the checks can run in any order. Mission checks first count what the board already holds and
 * turn to IsSpawnable only when that falls short of the goal. Path and portal checks walk from
 * tile to tile and need their own means of stopping on a ring. The helpers in the unnamed
 * namespaces absorb null missions, missing parameters and absent settings.
 */
#include "board/level/verify/level_verifiers.h"

#include "board/entities/blockers/rect_blockers.h"
#include "board/level/model/global_settings.h"
#include "board/level/model/missions.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/creator.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>
#include <map>
#include <set>

#include <fmt/format.h>

namespace board {

using LevelVerifyUtility::HasEntity;
using LevelVerifyUtility::IsSpawnable;

namespace {

// Callers take null to mean that the level has no such setting, so they test the result before
// they read from it.
template <typename Setting>
const Setting* FindSetting(const GameController& controller, GlobalSettingIndex index) {
    return controller.GetGlobalSetting<Setting>(index);
}

// The entity's parameter, when it is of that type.
template <typename T>
const T* ParameterOf(const Entity& entity) {
    // The cast itself checks nothing, so the type test has to come first. It compares exact types:
    // asking for a base class of the stored parameter yields null.
    return entity.GetParameter() && entity.GetParameterType() == typeid(T)
               ? static_cast<const T*>(entity.GetParameter())
               : nullptr;
}

// Null missions and missions without an entity are passed over, so check may dereference
// MissionEntity() without a test of its own.
template <typename Check>
void ForEachMission(const GameController& controller, MissionIndex index, Check check) {
    for (const Mission* mission : controller.Missions()) {
        if (mission && mission->Index() == index && mission->MissionEntity()) check(*mission);
    }
}

bool IsOneOf(EntityIndex index, std::initializer_list<EntityIndex> indices) {
    return std::ranges::find(indices, index) != indices.end();
}

}  // namespace

// One error is added per obstructing entity, not per tile: a boss on a tile with two entities that
// answer PreventBossMove gives two messages. Boss pieces are left out of the inner loop so that a
// boss is not reported against itself.
LevelVerifyResult BossPieceOverlapVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    for (const Tile* tile : controller.Tiles()) {
        if (!tile->HasEntity(EntityIndex::BOSS_PIECE)) continue;
        for (const Entity* entity : tile->Entities()) {
            if (entity->Index() == EntityIndex::BOSS_PIECE || !entity->Answers(Rule::PreventBossMove))
                continue;
            result.AddError(fmt::format("[Tile({},{})] 보스장치와 {} 장치는 같은 타일에 배치될 수 없습니다.",
                                        tile->X(), tile->Y(), Name(entity->Index())));
        }
    }
    return result;
}

LevelVerifyResult CollectColorLockVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    std::set<int> orders;
    for (const Tile* tile : controller.Tiles()) {
        const Entity* const lock = tile->GetEntity(EntityIndex::COLLECT_COLOR_LOCK);
        const auto* const parameter = lock ? ParameterOf<CollectColorLockParameter>(*lock) : nullptr;
        // Only the tile that the parameter names as its own position counts. If the same lock is
        // also found on other tiles, it is passed over there; otherwise its order would be
        // inserted twice and clash with itself.
        if (!parameter || parameter->x != tile->X() || parameter->y != tile->Y()) continue;
        // insert reports false in second when the order is already in the set, so the error falls
        // on the later tile. Orders 1, 2, 2 give one error.
        if (!orders.insert(parameter->order).second) {
            result.AddError(
                fmt::format("CollectColorLock: 중복되는 Order가 있습니다. ({})", tile->ToString()));
        }
    }
    return result;
}

LevelVerifyResult CreatorVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    for (const Tile* tile : controller.Tiles()) {
        // The creator is itself among the tile's entities, so a size of exactly one means that it
        // has the tile to itself.
        if (tile->HasCreator() && tile->Entities().size() != 1) {
            result.AddError(fmt::format("Creator가 있는 타일에 다른 장치가 있습니다.({})", tile->ToString()));
        }
    }
    return result;
}

LevelVerifyResult DestroyEntityMissionVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    ForEachMission(controller, MissionIndex::DESTROY_ENTITY,
                   [&](const Mission& mission) { VerifyMission(result, controller, mission); });
    return result;
}

// Tries to show that the goal can be met and adds an error only when nothing does. The sources
// that need no counting return early; after them the stock on the board is compared with the goal,
// and IsSpawnable is the last resort.
void DestroyEntityMissionVerify::VerifyMission(LevelVerifyResult& result, const GameController& controller,
                                               const Mission& mission) const {
    const Entity& wanted = *mission.MissionEntity();
    // The board makes these all the time.
    if (IsOneOf(wanted.Index(), {EntityIndex::NORMAL_PIECE, EntityIndex::LINE_PIECE, EntityIndex::BOMB_PIECE,
                                 EntityIndex::RAINBOW_PIECE, EntityIndex::CROSS_PIECE,
                                 EntityIndex::FLY_AWAY_PIECE, EntityIndex::GROW_PIECE})) {
        return;
    }
    // The spreader has to stand on the board as well as be configured, since the setting alone
    // spreads nothing. Only the index is compared, so any variant of the wanted kind is enough
    // here, whereas IsSpawnable compares with CompareTo.
    if (HasEntity(controller, EntityIndex::PERMANENT_PIECE_SPREADER)) {
        const auto* const spreader =
            FindSetting<SpreaderGlobalSetting>(controller, GlobalSettingIndex::PIECE_SPREADER);
        if (spreader && spreader->SpreadEntity() && spreader->SpreadEntity()->Index() == wanted.Index())
            return;
    }
    if (HasEntity(controller, EntityIndex::MYSTERY_PIECE)) {
        const auto* const mystery =
            FindSetting<MysteryGlobalSetting>(controller, GlobalSettingIndex::MYSTERY);
        // An outcome may have no entity, and one with probability 0 never comes up, so neither
        // counts as a supply.
        const auto isWanted = [&](const MysteryProbability& outcome) {
            return outcome.entity && outcome.entity->Index() == wanted.Index() && outcome.probability > 0;
        };
        if (mystery && std::ranges::any_of(mystery->GeneratableEntities(), isWanted)) return;
    }

    int count = controller.GetEntityCountOfMission(wanted);
    // Treasures still held in a showcase are added to those counted on the board.
    if (wanted.Index() == EntityIndex::TREASURE_PIECE) {
        for (const Tile* tile : controller.Tiles()) {
            const auto* const showcase = tile->GetEntity<DestroyWithSpreadTreasurePiece>();
            // A showcase can cover several tiles and is met on each of them, so only its root tile
            // adds the count. One that covers four tiles and spreads 3 adds 3, not 12.
            if (showcase && tile->IsRootInRect(*showcase)) count += showcase->SpreadCount();
        }
    }
    // With a goal of 10 and 8 on the board, the level passes only if more can be spawned. With 10
    // on the board the goal is covered and IsSpawnable is not asked.
    if (count < mission.GetInitialGoalCount() && !IsSpawnable(controller, wanted)) {
        result.AddError(fmt::format(
            "초기 보드에 존재하는 장치 수보다 미션 목표가 더 많은데, 생성장치에서 생성되지 않음: {}",
            Name(wanted.Index())));
    }
}

// The walk over the tiles is fixed, and a derived verifier changes only the answer of
// CanDurableCoverExistOn. That method is asked only about tiles that already have a cover.
LevelVerifyResult DurableCoverVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    for (const Tile* tile : controller.Tiles()) {
        if (tile->HasEntity(EntityIndex::DURABLE_COVER) && !CanDurableCoverExistOn(*tile)) {
            result.AddError(fmt::format(
                "DURABLE_COVER가 겹칠 수 없는 장치와 같은 타일에 배치되어 있습니다. ({})", tile->ToString()));
        }
    }
    return result;
}

// By default a cover needs a normal piece beneath or beside it on the same tile; any other
// content, or none, is refused.
bool DurableCoverVerify::CanDurableCoverExistOn(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::NORMAL_PIECE);
}

// Compares the goal with the number of tiles on which the wanted entity could be created as the
// board stands now. It uses the remaining count, so entities that already satisfy the mission are
// not asked for again.
LevelVerifyResult FillEntityMissionVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    ForEachMission(controller, MissionIndex::FILL_ENTITY, [&](const Mission& mission) {
        const Entity& wanted = *mission.MissionEntity();
        const int goal = mission.GetRemainCount(controller);
        const auto places = std::ranges::count_if(
            controller.Tiles(), [&](const Tile* tile) { return wanted.CanCreateOnTile(*tile); });
        // A goal below 1 is an error too, as there would be nothing to fill. With a goal of 6,
        // five possible tiles fail and six pass.
        if (goal < 1 || places < goal) {
            result.AddError(fmt::format("FillEntityMission error: {}", Name(wanted.Index())));
        }
    });
    return result;
}

LevelVerifyResult HitEntityMissionVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    ForEachMission(controller, MissionIndex::HIT_ENTITY,
                   [&](const Mission& mission) { VerifyMission(result, controller, mission); });
    return result;
}

// Adds up the hits that the matching entities can take and compares the sum with the goal. At most
// one entity per tile is counted, the first that CompareTo finds equal to the wanted one.
void HitEntityMissionVerify::VerifyMission(LevelVerifyResult& result, const GameController& controller,
                                           const Mission& mission) const {
    const Entity& wanted = *mission.MissionEntity();
    int count = 0;
    for (const Tile* tile : controller.Tiles()) {
        const auto found = std::ranges::find_if(
            tile->Entities(), [&](const Entity* entity) { return entity->CompareTo(&wanted) == 0; });
        if (found == tile->Entities().end()) continue;
        // These take any number of hits.
        if (IsOneOf((*found)->Index(),
                    {EntityIndex::PERMANENT_BLOCKER_PIECE, EntityIndex::HIT_MISSION_BLOCKER_PIECE}))
            return;
        // An entity without durability takes a single hit. A durability of 3 on one tile and a
        // plain entity on another make 4, which falls short of a goal of 5 unless more can be
        // spawned.
        const IDurability* const durable = (*found)->As<IDurability>();
        count += durable ? durable->Durability() : 1;
    }
    if (count < mission.GetInitialGoalCount() && !IsSpawnable(controller, wanted)) {
        result.AddError(fmt::format("미션 클리어 가능 여부 확인 필요: {}", Name(wanted.Index())));
    }
}

LevelVerifyResult InvisibleTileVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    for (const Tile* tile : controller.Tiles()) {
        // Visible tiles may hold anything as far as this check goes. On the others each entity
        // that is neither a creator nor a wall gets its own error.
        if (tile->Visible()) continue;
        for (const Entity* entity : tile->Entities()) {
            if (entity->Answers(Rule::IsCreator) ||
                IsOneOf(entity->Index(), {EntityIndex::TOP_WALL, EntityIndex::RIGHT_WALL})) {
                continue;
            }
            result.AddError(fmt::format("Insivible 타일에 다른 장치가 있습니다.({}, {})", tile->ToString(),
                                        entity->ToString()));
        }
    }
    return result;
}

LevelVerifyResult MysteryPieceVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    if (!HasEntity(controller, EntityIndex::MYSTERY_PIECE)) return result;
    const auto* const setting = FindSetting<MysteryGlobalSetting>(controller, GlobalSettingIndex::MYSTERY);
    // A missing setting and an empty list come to the same thing for the player, a mystery piece
    // with nothing inside, so they share one message.
    if (!setting || setting->GeneratableEntities().empty()) {
        result.AddError(
            "MysteryPiece는 있으나 MysteryGlobalSetting이 없습니다. Mystery에서 어떤장치도 생성되지 "
            "않습니다.");
    }
    return result;
}

namespace {

// Returns the first path parameter found on the tile, or null if it has none. The three concrete
// types are tried one by one because ParameterOf matches exact types and would not find them
// through their common base.
const AbstractPathParameter* PathOf(const Tile& tile) {
    for (const Entity* entity : tile.Entities()) {
        if (const auto* path = ParameterOf<PathParameter>(*entity)) return path;
        if (const auto* path = ParameterOf<ConveyorParameter>(*entity)) return path;
        if (const auto* path = ParameterOf<RollUpParameter>(*entity)) return path;
    }
    return nullptr;
}

// Follows the path to its end on one side. Back at the start it has none, and needs none.
bool ReachesEnd(const Tile& start, PathType end, Direction AbstractPathParameter::*next,
                std::set<const Tile*>& checked) {
    // The caller picks the direction through next: input leads back to the beginning, output on to
    // the end. walked belongs to this one walk and stops it on a ring, while checked is shared
    // between walks and tells the caller which tiles are done.
    std::set<const Tile*> walked;
    for (const Tile* tile = &start; tile && walked.insert(tile).second;
         tile = tile->Neighbor(PathOf(*tile)->*next)) {
        // This test also protects the step in the loop header, which dereferences PathOf(*tile)
        // again without asking.
        const AbstractPathParameter* const path = PathOf(*tile);
        if (!path) return false;
        // Tiles are marked even if the walk later fails, which keeps a broken path from being
        // reported again from its other tiles.
        checked.insert(tile);
        // A SINGLE tile is beginning and end at once, so it satisfies either direction.
        if (path->type == PathType::SINGLE || path->type == end) return true;
        // Leaving the board is a failure and has to be caught here. The loop then ends only on a
        // tile already walked, which is why the line after it may return true.
        if (!tile->Neighbor(path->*next)) return false;
    }
    return true;
}

}  // namespace

LevelVerifyResult PathEntityVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    std::set<const Tile*> checked;
    for (const Tile* tile : controller.Tiles()) {
        // A path is walked once, from whichever of its tiles comes first. If that is the middle of
        // three, the two walks mark both neighbours and these are skipped later.
        if (!PathOf(*tile) || checked.contains(tile)) continue;
        // Both ways even when the first fails, or the rest of the path would be reported cell by cell.
        const bool begins = ReachesEnd(*tile, PathType::BEGIN, &AbstractPathParameter::input, checked);
        const bool ends = ReachesEnd(*tile, PathType::END, &AbstractPathParameter::output, checked);
        if (!begins || !ends) {
            result.AddError(
                fmt::format("[Tile({},{})] 연결이 끊어진 장치가 있습니다.", tile->X(), tile->Y()));
        }
    }
    return result;
}

LevelVerifyResult PermanentPieceSpreaderVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    if (!HasEntity(controller, EntityIndex::PERMANENT_PIECE_SPREADER)) return result;
    const auto* const setting =
        FindSetting<SpreaderGlobalSetting>(controller, GlobalSettingIndex::PIECE_SPREADER);
    // A missing setting ends the check here, because the comparison below reads the index of the
    // spread entity.
    if (!setting || !setting->SpreadEntity()) {
        result.AddWarning("나무 장치가 있는데, 글로벌세팅이 null임");
        return result;
    }
    const EntityIndex spread = setting->SpreadEntity()->Index();
    if (std::ranges::none_of(controller.Initializer().SpreaderEntities(),
                             [&](const CreatorDetail& detail) { return detail.entity->Index() == spread; })) {
        result.AddWarning(fmt::format(
            "CustomGameInitializer.SpreaderEntities에 없는 장치가 SpreaderGlobalSetting으로 설정되있음: {}",
            Name(spread)));
    }
    return result;
}

LevelVerifyResult PortalVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    if (!HasEntity(controller, EntityIndex::ENTRANCE_PORTAL) &&
        !HasEntity(controller, EntityIndex::EXIT_PORTAL)) {
        return result;
    }
    // Follows the first drop direction from an entrance portal and counts steps. A way that
    // repeats no tile cannot have more steps than the board has tiles, so on a board of 81 tiles
    // the 82nd step proves a ring. Without that bound the loop would not end on one.
    const auto fallsForEver = [&](const Tile* tile) {
        if (!tile->EntrancePortal()) return false;
        size_t steps = 0;
        while (!tile->DropDirectionTiles().empty() && steps <= controller.Tiles().size()) {
            tile = tile->DropDirectionTiles().front();
            ++steps;
        }
        return steps > controller.Tiles().size();
    };
    if (std::ranges::any_of(controller.Tiles(), fallsForEver)) result.AddError("Portal infinite loop!!");

    struct Count {
        int entrances = 0;
        int exits = 0;
    };
    // Entrances and exits that belong together share a target index, so that index is the key. A
    // first use of counts[...] creates an entry with both numbers at zero.
    std::map<int, Count> counts;
    for (const Tile* tile : controller.Tiles()) {
        if (const IPortal* portal = tile->EntrancePortal()) ++counts[portal->TargetIndex()].entrances;
        if (const IPortal* portal = tile->ExitPortal()) ++counts[portal->TargetIndex()].exits;
    }
    for (const auto& [target, count] : counts) {
        if (count.entrances > 1) result.AddWarning("같은 인덱스인 EntrancePortal이 두개 이상 있음");
        if (count.exits > 1) result.AddWarning("같은 인덱스인 ExitPortal이 두개 이상 있음");
    }
    // One entrance and one exit make 2. A lone portal makes 1 and is caught here; two entrances
    // without an exit also make 2, but the loop above has already warned about them.
    if (std::ranges::any_of(
            counts, [](const auto& each) { return each.second.entrances + each.second.exits != 2; })) {
        result.AddWarning("포탈 짝이 맞지 않음!!");
    }
    for (const Tile* tile : controller.Tiles()) {
        if (tile->HasLayer(Layer::PORTAL) && tile->DropDirections().size() > 1) {
            result.AddError(fmt::format("인덱스 {} 타일이 포탈인데 드랍 방향이 두 개 이상임", tile->Index()));
        }
    }
    return result;
}

// The two mismatches differ in weight: a mission for a puzzle that is not on the board is an
// error, while a puzzle that no mission asks for is only a warning.
LevelVerifyResult PuzzleVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    const bool isOnBoard = HasEntity(controller, EntityIndex::PUZZLE);
    const bool isWanted = std::ranges::any_of(controller.Missions(), [](const Mission* mission) {
        return mission && mission->MissionEntity() &&
               mission->MissionEntity()->Index() == EntityIndex::PUZZLE;
    });
    if (isWanted && !isOnBoard) result.AddError("미션에 퍼즐이 있는데 보드에 없음");
    if (isOnBoard && !isWanted) result.AddWarning("보드에 퍼즐이 있는데 미션에 없음");
    return result;
}

LevelVerifyResult ScoreVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    const auto* const setting = FindSetting<ScoreGlobalSetting>(controller, GlobalSettingIndex::SCORE);
    if (!setting) return result;
    const std::vector<int> scores = setting->Scores();
    // all_of is true for an empty list, so a setting without scores is reported as all zero as
    // well.
    if (std::ranges::all_of(scores, [](int score) { return score == 0; })) {
        // The mission serves only to make the message easier to place. Without a mission that has
        // an entity, NONE is named.
        const auto first = std::ranges::find_if(controller.Missions(), [](const Mission* mission) {
            return mission && mission->MissionEntity();
        });
        const EntityIndex wanted =
            first == controller.Missions().end() ? EntityIndex::NONE : (*first)->MissionEntity()->Index();
        result.AddError(fmt::format("스코어가 모두 0임 (미션: {})", Name(wanted)));
    } else if (std::ranges::adjacent_find(scores, std::greater_equal()) != scores.end()) {
        result.AddError("스코어세팅이 증가하지 않음");
    }
    return result;
}

LevelVerifyResult ShadePlacementVerify::CheckLevel(const GameController& controller) const {
    static constexpr EntityIndex cannotPlaceEntityIndices[] = {EntityIndex::CREATOR_PIECE,
                                                               EntityIndex::MAKE_GROW_PIECE,
                                                               EntityIndex::GENERATE_GROW_PIECE,
                                                               EntityIndex::PERMANENT_ROAD,
                                                               EntityIndex::PERMANENT_BLOCKER_PIECE,
                                                               EntityIndex::PERMANENT_PIECE_SPREADER,
                                                               EntityIndex::PERMANENT_NORMAL_PIECE_SPREADER};
    LevelVerifyResult result;
    for (const Tile* tile : controller.Tiles()) {
        if (!tile->HasLayer(Layer::SHADE)) continue;
        // A shaded tile gives one error, however many of the listed entities stand on it.
        if (std::ranges::any_of(cannotPlaceEntityIndices,
                                [&](EntityIndex index) { return tile->HasEntity(index); })) {
            result.AddError(
                fmt::format("Tile({},{})가 shade가 설치될 수 없는 곳에 shade가 있습니다. 확인해주세요.",
                            tile->X(), tile->Y()));
        }
    }
    return result;
}

namespace {

// A time bomb, whatever its colour and count, for the question whether any can be made.
bool IsTimeBomb(const Entity* entity) {
    return entity && entity->Index() == EntityIndex::TIME_BOMB_PIECE;
}

// IsSpawnable needs an entity to compare with, so the game's template stands in for the time bomb.
// A game without such a template cannot spawn one.
bool CanSpawnTimeBomb(const GameController& controller) {
    const auto& templates = controller.Initializer().EntityTemplates();
    const auto bomb = templates.find(EntityIndex::TIME_BOMB_PIECE);
    return bomb != templates.end() && IsSpawnable(controller, *bomb->second);
}

// An outcome counts if it is a time bomb itself or if its parameter is a list that contains one.
// Outcomes with a probability below 1 or without an entity are passed over.
bool DoesMysteryMakeTimeBombs(const GameController& controller) {
    const auto* const setting = FindSetting<MysteryGlobalSetting>(controller, GlobalSettingIndex::MYSTERY);
    return setting &&
           std::ranges::any_of(setting->GeneratableEntities(), [](const MysteryProbability& outcome) {
               if (outcome.probability < 1 || !outcome.entity) return false;
               const auto* const several = ParameterOf<EntityListParameter>(*outcome.entity);
               return IsTimeBomb(outcome.entity) ||
                      (several && std::ranges::any_of(several->entities, IsTimeBomb));
           });
}

// Looks for creators that make time bombs, directly or by way of mystery pieces, and for mystery
// pieces already on the board. The mystery setting is read once, before the tiles, since its
// answer is the same for all of them. Unlike CanSpawnTimeBomb, it goes by kind alone and does not
// ask for a valid spawn setting.
bool CanCreateTimeBomb(const GameController& controller) {
    const bool isInMystery = DoesMysteryMakeTimeBombs(controller);
    const auto makesOne = [&](const CreatorSelectionParameter& selection) {
        const Entity* const made = selection.createdEntity;
        return selection.selected &&
               (IsTimeBomb(made) || (isInMystery && made && made->Index() == EntityIndex::MYSTERY_PIECE));
    };
    return std::ranges::any_of(controller.Tiles(), [&](const Tile* tile) {
        // On a tile with a creator the creator's selections alone decide, and the tile's piece is
        // not looked at.
        if (const Creator* creator = tile->GetEntity<Creator>()) {
            const auto* const parameter = ParameterOf<CreatorParameter>(*creator);
            return parameter && parameter->creatorSelections &&
                   std::ranges::any_of(*parameter->creatorSelections, makesOne);
        }
        return isInMystery && tile->Piece() && tile->Piece()->Index() == EntityIndex::MYSTERY_PIECE;
    });
}

}  // namespace

LevelVerifyResult TimeBombCountVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    if (!HasEntity(controller, EntityIndex::TIME_BOMB_PIECE)) return result;
    const int moves = controller.InitialAllowedMove();
    for (const Tile* tile : controller.Tiles()) {
        const ITimeBomb* const bomb = tile->GetEntity<ITimeBomb>();
        // A count equal to the number of moves is reported as well: with 20 moves, a bomb at 19
        // passes and one at 20 does not.
        if (!bomb || bomb->TimeCount() < moves) continue;
        result.AddWarning(fmt::format("무브수({})보다 높은 카운트({})를 가진 타임밤이 있습니다.", moves,
                                      bomb->TimeCount()));
        // One warning is enough for the level, however many bombs have too high a count.
        break;
    }
    const auto* const setting = FindSetting<TimeBombGlobalSetting>(controller, GlobalSettingIndex::TIME_BOMB);
    // Bombs made during play are held to the same limit. The numbers are compared first, so the
    // search for a source runs only when its answer matters.
    if (setting && setting->CreationTimeCount() >= moves && CanSpawnTimeBomb(controller)) {
        result.AddWarning(fmt::format(
            "타임밤 생성장치가 있으며, 생성되는 타임밤의 세팅값({})이 무브수({})보다 높거나 같습니다.",
            setting->CreationTimeCount(), moves));
    }
    return result;
}

// The setting is required only if the level can create time bombs. Its count must then be at least
// 1; zero and negative values are errors.
LevelVerifyResult TimeBombPieceCreationVerify::CheckLevel(const GameController& controller) const {
    LevelVerifyResult result;
    if (!CanCreateTimeBomb(controller)) return result;
    const auto* const setting = FindSetting<TimeBombGlobalSetting>(controller, GlobalSettingIndex::TIME_BOMB);
    if (!setting) {
        result.AddError("Level HasTimeBomb. But TimeBombGlobalSetting is not EXIST!!!");
    } else if (setting->CreationTimeCount() < 1) {
        result.AddError("timeBombGlobalSetting.Parameter.creationTimeCount IS ZERO!!!");
    }
    return result;
}

}  // namespace board
