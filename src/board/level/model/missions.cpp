/*
 * Decides which board events count towards a mission and how much is left to do. Missions with a
 * goal count a stored number down, while the eliminate missions store none and recount their tiles
 * when asked. Matching is mostly left to the entity, which is asked whether it suits the mission's
 * entity. The two missions about hits look up their hit score during initialization, so their
 * total score is meaningful only afterwards.
 */
#include "board/level/model/missions.h"

#include "board/level/model/entity_score_manager.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/game_controller.h"

#include <algorithm>
#include <limits>

namespace board {

namespace {

// Counts and scores are added up in 64 bits and narrowed here, so an extreme value stops at the
// int limit.
int ClampToInt(int64_t count) {
    return static_cast<int>(
        std::clamp<int64_t>(count, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

// A mission without an entity matches nothing. Whether the tile belongs to the mission is not
// checked here.
bool IsValidFor(const Mission& mission, const Tile* tile, const Entity& entity) {
    return mission.MissionEntity() && entity.IsValidMission(tile, mission.MissionEntity());
}

// The first entity of the tile that the condition accepts, what an effect hides there last.
template <typename Condition>
Entity* FindEntity(const Tile& tile, Condition condition) {
    // Stops at the first match, so a caller gets at most one entity from a tile, however many
    // would fit.
    for (Entity* entity : tile.Entities()) {
        if (condition(*entity)) return entity;
    }
    for (Entity* entity : tile.HiddenEntities()) {
        if (condition(*entity)) return entity;
    }
    return nullptr;
}

int HitScoreOf(const Mission& mission, const GameController& controller) {
    const Entity* const entity = mission.MissionEntity();
    return entity ? controller.Initializer().EntityScores().GetHitScore(entity->Index()) : 0;
}

}  // namespace

DestroyEntityMission::DestroyEntityMission(Entity* missionEntity)
    : MissionWithGoal(MissionIndex::DESTROY_ENTITY) {
    SetMissionEntity(missionEntity);
}

// Only the match is decided here; the class adds no counting of its own.
bool DestroyEntityMission::IsValid(const Tile* tile, const Entity& entity) const {
    return IsValidFor(*this, tile, entity);
}

// The index is a parameter so that the durability variant can reuse this constructor under its own
// index.
EliminateEntityMission::EliminateEntityMission(Entity* missionEntity, MissionIndex index)
    : MissionWithParameter(index) {
    SetMissionEntity(missionEntity);
}

bool EliminateEntityMission::IsValid(const Tile* tile, const Entity& entity) const {
    return IsValidFor(*this, tile, entity);
}

// A new match raises what is left, so this reports a change and no progress. Nothing is stored,
// because the count is taken from the board.
MissionResult EliminateEntityMission::OnCreateEntity(Tile& tile, Entity& entity) {
    return IsValid(&tile, entity) ? MissionResult::CHANGED : MissionResult::NONE;
}

MissionResult EliminateEntityMission::OnDestroyEntity(Tile& tile, Entity& entity) {
    return IsValid(&tile, entity) ? MissionResult::ACHIEVED : MissionResult::NONE;
}

// Counts tiles, not entities: three tiles with a match give 3, even if one of them holds two
// matching entities.
int EliminateEntityMission::GetGoalCount() const {
    return static_cast<int>(std::ranges::count_if(Tiles(), [&](const Tile* tile) {
        return FindEntity(*tile, [&](const Entity& entity) {
                   return entity.IsAchievableMission(tile, MissionEntity());
               }) != nullptr;
    }));
}

EliminateDurabilityEntityMission::EliminateDurabilityEntityMission(Entity* missionEntity)
    : EliminateEntityMission(missionEntity, MissionIndex::ELIMINATE_DURABILITY_ENTITY) {}

// Progress is reported by the hit alone. Destruction reports nothing in this class, so the last
// hit is not announced a second time.
MissionResult EliminateDurabilityEntityMission::OnHitEntity(Tile& tile, Entity& entity) {
    return IsValid(&tile, entity) ? MissionResult::ACHIEVED : MissionResult::NONE;
}

// Adds up the durability left on one entity for each tile: entities with 3 and 1 left give 4.
int EliminateDurabilityEntityMission::GetGoalCount() const {
    int64_t count = 0;
    for (const Tile* tile : Tiles()) {
        const Entity* const found = FindEntity(*tile, [&](const Entity& entity) {
            // Testing the trait inside the search passes over a matching entity without durability
            // and goes on to the next one on the tile. It also guards the unchecked conversion to
            // IDurability below.
            return entity.Has(Trait::Durability) && entity.IsAchievableMission(tile, MissionEntity());
        });
        if (found) count += found->As<IDurability>()->Durability();
    }
    return ClampToInt(count);
}

void EliminateDurabilityEntityMission::AfterInitialize(GameController& controller,
                                                       std::span<Tile* const> missionTiles) {
    EliminateEntityMission::AfterInitialize(controller, missionTiles);
    // Looked up now because GetTotalScore has no controller to ask.
    hitScore = HitScoreOf(*this, controller);
}

int EliminateDurabilityEntityMission::GetTotalScore() const {
    // Uses the initial count, so the total does not shrink as the mission advances: a hit score of
    // 10 and 12 initial hits give 120. Widening first keeps the product from overflowing int.
    return ClampToInt(int64_t{hitScore} * GetInitialGoalCount());
}

HitEntityMission::HitEntityMission(Entity* missionEntity) : MissionWithGoal(MissionIndex::HIT_ENTITY) {
    SetMissionEntity(missionEntity);
}

bool HitEntityMission::IsValid(const Tile* tile, const Entity& entity) const {
    return IsValidFor(*this, tile, entity);
}

MissionResult HitEntityMission::OnHitEntity(Tile& tile, Entity& entity) {
    // Borrows the countdown that the base class runs for destroyed entities. The call must name
    // the base class, since this class overrides OnDestroyEntity to do nothing.
    return MissionWithGoal::OnDestroyEntity(tile, entity);
}

// An entity with durability stands for as many hits as it has left, any other for one.
int HitEntityMission::GetMissionCountByEntity(const Entity& entity) const {
    const IDurability* const durable = entity.As<IDurability>();
    return durable ? durable->Durability() : 1;
}

void HitEntityMission::AfterInitialize(GameController& controller, std::span<Tile* const> missionTiles) {
    MissionWithGoal::AfterInitialize(controller, missionTiles);
    hitScore = HitScoreOf(*this, controller);
}

int HitEntityMission::GetTotalScore() const {
    return ClampToInt(int64_t{hitScore} * GetInitialGoalCount());
}

FillEntityMission::FillEntityMission(Entity* missionEntity) : MissionWithGoal(MissionIndex::FILL_ENTITY) {
    SetMissionEntity(missionEntity);
}

bool FillEntityMission::IsValid(const Tile* tile, const Entity& entity) const {
    return IsValidFor(*this, tile, entity);
}

MissionResult FillEntityMission::OnCreateEntity(Tile& tile, Entity& entity) {
    // Runs the base countdown for an entity that appears, again by naming the base class because
    // destruction does not count here.
    return MissionWithGoal::OnDestroyEntity(tile, entity);
}

// The goal is the number of mission tiles that can take the entity at the time of the call, so the
// result depends on what the board holds then.
int FillEntityMission::GetAutoCalculatedGoalCount(const GameController&) const {
    if (!MissionEntity()) return 0;
    return static_cast<int>(std::ranges::count_if(
        Tiles(), [&](const Tile* tile) { return MissionEntity()->CanCreateOnTile(*tile); }));
}

// The first piece is kept as the mission's entity and the second in the parameter; matching and
// comparing need both.
MergeSpecialPieceMission::MergeSpecialPieceMission(Entity* firstPiece, Entity* secondPiece)
    : MissionWithGoal(MissionIndex::MERGE_SPECIAL_PIECE) {
    SetMissionEntity(firstPiece);
    parameter->entity = secondPiece;
}

// With A and B wanted, merging B with A counts as well as A with B, but A with A does not. A goal
// already at 0 is left alone, so extra merges never take it below.
MissionResult MergeSpecialPieceMission::OnMergeSpecialPiece(const Entity* piece1, const Entity* piece2) {
    if (!piece1 || !piece2 || !parameter || parameter->Goal() < 1) return MissionResult::NONE;
    const auto isSame = [](const Entity& piece, const Entity* wanted) {
        // Both index and display type must agree. A wanted piece that is not set matches nothing,
        // so the mission cannot advance without both.
        return wanted && piece.Index() == wanted->Index() && piece.DisplayType() == wanted->DisplayType();
    };
    const Entity* const first = MissionEntity();
    const Entity* const second = parameter->entity;
    const bool counts = (isSame(*piece1, first) && isSame(*piece2, second)) ||
                        (isSame(*piece2, first) && isSame(*piece1, second));
    if (!counts) return MissionResult::NONE;
    SetGoal(parameter->Goal() - 1);
    return MissionResult::ACHIEVED;
}

int MergeSpecialPieceMission::CompareTo(const Mission* other) const {
    // Also guards the cast below, which needs the other mission to be of this class.
    if (!other || other->Index() != Index()) return -1;
    if (const int order = Mission::CompareTo(other)) return order;
    const Entity* const mine = parameter ? parameter->entity : nullptr;
    const auto& otherParameter = static_cast<const MergeSpecialPieceMission*>(other)->parameter;
    const Entity* const others = otherParameter ? otherParameter->entity : nullptr;
    // Two missions that both lack a second piece are equal; if only one lacks it the result is -1,
    // whichever side that is.
    if (!mine || !others) return mine == others ? 0 : -1;
    return mine->CompareTo(others);
}

ReachScoreMission::ReachScoreMission(Entity* scoreDisplayer) : MissionWithGoal(MissionIndex::REACH_TO_SCORE) {
    SetMissionEntity(scoreDisplayer);
    // The goal comes from the level's star scores by default, not from a number set by hand.
    parameter->SetAutoCalculated(true);
}

// Takes the points off the goal but reports NONE even when the goal is passed: 100 left and 150
// added leave -50. Whoever needs to know must look at the remaining count.
MissionResult ReachScoreMission::OnScore(int addedScore) {
    if (parameter) SetGoal(ClampToInt(int64_t{parameter->Goal()} - addedScore));
    return MissionResult::NONE;
}

// Reads the one-star score as it stands at the time of the call, so a recalculation of the star
// scores has to come first. Without a score setting the goal is 0.
int ReachScoreMission::GetAutoCalculatedGoalCount(const GameController& controller) const {
    const auto* const setting = controller.GetGlobalSetting<ScoreGlobalSetting>(GlobalSettingIndex::SCORE);
    return setting ? setting->GetScore(1) : 0;
}

}  // namespace board
