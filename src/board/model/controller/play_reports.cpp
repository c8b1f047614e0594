/*
 * Turns events on the board into score, mission progress, notices to subscribers and calls to the
 * view. Creation, hits and destruction take the same path: an entity's score goes through
 * AddScoreWithTile to AddScoreWithList, where the running total grows, and the missions' answers
 * go through HandleMissionResult, which tells the view about progress. Score gained this way is
 * itself reported to the missions, so one destroyed entity can advance a score goal and a
 * collecting goal. The view is optional: each call to it is guarded, and where a task is expected
 * an empty one is returned instead, so callers can chain on it either way.
 */
#include "board/abilities/fly_away/fly_away_attack_data.h"
#include "board/level/model/camera_parameter.h"
#include "board/level/model/entity_score_manager.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_game_events.h"
#include "board/model/controller/then.h"

// What the play controller does with the news of the board: score and missions first, then the states, last
// the view.

namespace board {

// Subscribers are told before the entity exists, so they get the index and nothing they could
// change or keep.
Entity* PlayGameController::CreateEntity(EntityIndex index) {
    for (IPlayGameCreateEntityEvent& subscriber : subjectManager.GetSubject<IPlayGameCreateEntityEvent>()) {
        subscriber.OnCreateEntity(*this, index);
    }
    return GameController::CreateEntity(index);
}

// -- entities

// The level's missions answer, those of the camera only listen.
template <typename Report>
void PlayGameController::ReportToMissions(Tile& tile, Entity& entity, Report report) {
    // A slot in the mission list may be null and is skipped. The same report is run for both
    // lists, but the camera's answers are dropped, so its missions never reach HandleMissionResult
    // from here.
    for (Mission* mission : Missions()) {
        if (mission) HandleMissionResult(&tile, &entity, report(*mission), *mission);
    }
    if (!camera) return;
    for (Mission* mission : camera->missions) {
        if (mission) report(*mission);
    }
}

// While editing, nothing is reported. While loading, the entity's own creation hook is skipped,
// but score, missions, states and view still hear of it, unless ignoreMission holds back the first
// two.
void PlayGameController::SendCreateEntity(Tile& tile, Entity& entity, bool isLoading, bool ignoreMission) {
    if (isEditing) return;
    if (!isLoading) {
        entity.OnCreateInGameOnTile(*this, tile);
        // It has dissolved into others, and nobody must keep a picture of it.
        if (!tile.HasEntity(entity)) return;
    }
    // The flag covers the score as well as the missions; states and view are told regardless.
    if (!ignoreMission) {
        AddScoreWithTile(Initializer().EntityScores().GetCreateScore(entity.Index()), tile, &entity);
        ReportToMissions(tile, entity,
                         [&](Mission& mission) { return mission.OnCreateEntity(tile, entity); });
    }
    for (const std::unique_ptr<GameState>& state : states) {
        if (state) state->OnCreateEntity(entity);
    }
    if (view) view->OnCreateEntity(tile, entity);
}

// The hit type has no influence on the score or on what the missions are told. The view is not
// called here; OnHitEntity does that and returns the task to wait for.
void PlayGameController::SendHitEntity(Tile& tile, Entity& entity, HitType) {
    AddScoreWithTile(Initializer().EntityScores().GetHitScore(entity.Index()), tile, &entity);
    ReportToMissions(tile, entity, [&](Mission& mission) { return mission.OnHitEntity(tile, entity); });
    for (const std::unique_ptr<GameState>& state : states) {
        if (state) state->OnHitEntity(entity);
    }
}

// Reports a destruction to other tiles, missions, states, approaching flights and the view, in
// that order. All but the view's part is done when the call returns; the returned task stands for
// the view's part, and the tile takes no drops until it has ended.
engine::Task<> PlayGameController::SendDestroyEntity(Tile& tile, Entity& entity, Ignored ignored,
                                                     HitType hitType) {
    // In the editor the entity simply disappears from its tiles, without score, mission progress
    // or a view task.
    if (isEditing) {
        RemoveFromAllTiles(entity);
        return {};
    }
    // Most boards hold nothing that covers several tiles or dies with others.
    if (ReactingEntities() > 0 || entity.Has(Trait::Rect)) {
        // Two sorts of tile are told: those holding something that reacts to destruction, and
        // those that still hold this very entity as part of a rectangle. The test before the loop
        // spares a walk over the whole board when neither can apply.
        for (Tile* other : Tiles()) {
            if (other->Entities().Any(Rule::ReactsToDestruction) ||
                (other->HasRect() && other->HasEntity(entity)))
                other->OnDestroyEntities(*this, tile, entity);
        }
    }
    // Ignoring missions leaves the score out too. As CalculateScoreByHitType is then not called,
    // the entity is not marked as scored either.
    if (!ignored.Has(Ignore::Mission)) {
        AddScoreWithTile(CalculateScoreByHitType(entity, hitType), tile, &entity);
        ReportToMissions(tile, entity,
                         [&](Mission& mission) { return mission.OnDestroyEntity(tile, entity); });
    }
    for (const std::unique_ptr<GameState>& state : states) {
        if (state) state->OnDestroyEntity(tile, entity);
    }
    // The loop runs over a copy because a flight that leaves erases itself from the entity's list,
    // which would invalidate the iterators of a loop over the list itself.
    if (!entity.ComingFlyAways().empty()) {
        // Each flight leaves the list and looks for another target.
        const std::vector<FlyAwayAttackData*> flights = entity.ComingFlyAways();
        for (FlyAwayAttackData* flight : flights)
            flight->OnDestroyEntity(*this);
    }
    if (!view) return {};
    return LockWhile(tile, TileLock::Kind::Drop,
                     [&] { return view->OnDestroyEntity(tile, entity, ignored); });
}

void PlayGameController::OnHit(Tile& tile, Entity& entity, HitType hitType, board::Ability* hitAbility) {
    for (IPlayGameHitEvent& subscriber : subjectManager.GetSubject<IPlayGameHitEvent>()) {
        subscriber.OnHit(*this, tile, entity, hitType, hitAbility);
    }
}

void PlayGameController::OnSplashHit(Tile& tile, Tile& caller, HitType hitType, Entity* hitEntity,
                                     Entity& entity, board::Ability* hitAbility) {
    for (IPlayGameSplashHitEvent& subscriber : subjectManager.GetSubject<IPlayGameSplashHitEvent>()) {
        subscriber.OnSplashHit(*this, tile, caller, hitType, hitEntity, entity, hitAbility);
    }
}

void PlayGameController::OnShuffle() {
    for (IPlayGameShuffleEvent& subscriber : subjectManager.GetSubject<IPlayGameShuffleEvent>())
        subscriber.OnShuffle();
}

void PlayGameController::OnCascade(int count) {
    for (IPlayGameCascadeEvent& subscriber : subjectManager.GetSubject<IPlayGameCascadeEvent>()) {
        subscriber.OnCascade(count);
    }
}

// The counter is the total over all targets and must change together with the target's list, so
// flights should be added and removed through this pair of functions.
void PlayGameController::AddComingFlyAway(Entity& target, FlyAwayAttackData& flight) {
    target.comingFlyAways.push_back(&flight);
    ++comingFlyAwayCount;
}

// std::erase returns how many entries it removed, so a flight that is not in the list leaves the
// counter as it was, and one that was entered twice lowers it by two.
void PlayGameController::RemoveComingFlyAway(Entity& target, FlyAwayAttackData& flight) {
    comingFlyAwayCount -= static_cast<int>(std::erase(target.comingFlyAways, &flight));
}

// -- the view

engine::Task<> PlayGameController::OnHitEntity(Tile& tile, Entity& entity, HitType hitType) {
    return view ? view->OnHitEntity(tile, entity, hitType) : engine::Task<>();
}

engine::Task<> PlayGameController::OnMove(Tile& dropFromTile, Tile& tile) {
    return view ? view->OnMove(dropFromTile, tile) : engine::Task<>();
}

engine::Task<> PlayGameController::OnConvert(Tile& tile, Entity& entity, Entity* previousEntity) {
    return view ? view->OnConvert(tile, entity, previousEntity) : engine::Task<>();
}

engine::Task<> PlayGameController::OnCreateBooster(Tile& tile, Entity& entity, Entity* previousEntity,
                                                   CreateBoosterReason reason) {
    return view ? view->OnCreateBooster(tile, entity, previousEntity, reason) : engine::Task<>();
}

void PlayGameController::OnChangeEntity(Tile& tile, Entity& entity) {
    if (view) view->OnUpdateEntity(tile, &entity);
}

void PlayGameController::OnChangeEntity(Tile& start, Tile& end, Entity& entity) {
    if (view) view->OnChangeEntity(start, end, entity);
}

void PlayGameController::OnAddEntity(Tile& tile, Tile& extraTile, Entity& entity) {
    if (view) view->OnAddEntity(tile, extraTile, entity);
}

void PlayGameController::OnUpdateTile(Tile& tile) {
    if (view) view->OnUpdateTile(tile);
}

void PlayGameController::OnChangeAllowedMove(int newAllowedMove) {
    if (view) view->OnChangeAllowedMove(newAllowedMove);
}

// What could move on the target tile is detached first, so that the arriving entities do not mix
// with it. The detached entities are on no layer of that tile any more, and the caller gets them
// back to place them elsewhere.
EntityArray PlayGameController::MoveEntities(Tile& toTile, std::span<Entity* const> moveEntities) {
    const EntityArray detached = toTile.DetachCanMoveEntities();
    toTile.AddOrUpdateEntities(moveEntities);
    return detached;
}

engine::Task<> PlayGameController::OnMoveEntities(Tile& fromTile, Tile& toTile,
                                                  std::span<Entity* const> moveEntities) {
    // The entities learn of their move before the view does, so the view is called with them
    // already updated.
    for (Entity* entity : moveEntities)
        entity->OnMoved(*this, fromTile, toTile);
    return view ? view->OnMoveEntities(fromTile, toTile, moveEntities) : engine::Task<>();
}

// Same as OnMoveEntities, but the target tile is kept from dropping until the view has finished.
// The tile moved from is not locked here.
engine::Task<> PlayGameController::OnMoveEntitiesAsync(Tile& fromTile, Tile& toTile,
                                                       std::span<Entity* const> moveEntities) {
    return LockWhile(toTile, TileLock::Kind::Drop,
                     [&] { return OnMoveEntities(fromTile, toTile, moveEntities); });
}

// -- score

int PlayGameController::CalculateScoreByHitType(Entity& destroyedEntity, HitType) const {
    // An entity scores for its destruction once. The first call sets the mark and returns the
    // score from the table; a later call for the same entity returns 0, which AddScoreWithList
    // then discards.
    if (destroyedEntity.DidCalculatedScore()) return 0;
    destroyedEntity.SetDidCalculatedScore(true);
    return Initializer().EntityScores().GetDestroyScore(destroyedEntity.Index());
}

void PlayGameController::AddScoreWithList(int addedScore, std::span<Tile* const> scoredTiles,
                                          Entity* entity) {
    // Zero or negative amounts end here, without a word to missions or view.
    if (addedScore < 1) return;
    for (Mission* mission : Missions()) {
        // Score belongs to no single tile or entity, hence the null pointers. The missions are
        // asked before the total grows: with 100 points and 30 more coming, a mission is handed 30
        // while the controller's score is still 100.
        if (mission) HandleMissionResult(nullptr, nullptr, mission->OnScore(addedScore), *mission);
    }
    score += addedScore;
    if (view) view->OnChangeScore(score, addedScore, scoredTiles, entity);
}

void PlayGameController::AddScoreWithTile(int addedScore, Tile& tile, Entity* entity) {
    AddScoreWithList(addedScore, tile.AsSpan(), entity);
}

void PlayGameController::AddScore(int addedScore) {
    AddScoreWithList(addedScore, {}, nullptr);
}

// The score for the destroyed entities and the match bonus are added in one step, so missions and
// view see one change. The combo is shown even if that sum is below 1 and no score was added.
void PlayGameController::AddMatchScore(int matchedCount, int combo, int destroyedScore,
                                       std::span<Tile* const> scoredTiles, Entity* entity) {
    AddScoreWithList(destroyedScore + CalculateMatchScore(matchedCount, combo), scoredTiles, entity);
    if (view) view->OnCombo(combo);
}

// -- missions and moves

void PlayGameController::HandleMissionResult(Tile* tile, Entity* entity, MissionResult missionResult,
                                             Mission& mission) {
    // Progress and completion are separate messages: a mission that answers ACHIEVED does not also
    // cause OnChangeMission. Tile and entity may be null, as they are for score.
    if (missionResult == MissionResult::CHANGED && view) view->OnChangeMission(mission, tile, entity);
    if (missionResult != MissionResult::ACHIEVED) return;
    if (entity) entity->OnAchieveMission(&mission);
    if (view) view->OnAchieveMission(mission, tile, entity);
}

// Completed means that no mission has 1 or more left. Empty slots do not count, and with no
// missions at all the answer is true.
bool PlayGameController::IsMissionCompleted() const {
    return std::none_of(Missions().begin(), Missions().end(), [&](const Mission* mission) {
        return mission && mission->GetRemainCount(*this) >= 1;
    });
}

// Empty slots add 0: remains of 3, none and 2 give 5.
int PlayGameController::GetTotalRemainMissionCount() const {
    int count = 0;
    for (const Mission* mission : Missions())
        count += mission ? mission->GetRemainCount(*this) : 0;
    return count;
}

int PlayGameController::GetTotalInitialMissionCount() const {
    int count = 0;
    for (const Mission* mission : Missions())
        count += mission ? mission->GetInitialGoalCount() : 0;
    return count;
}

// The move is taken off before subscribers are called, so with 12 moves left they are told 11. The
// count of used moves rises only on request, which lets a move be taken away without counting as
// played.
void PlayGameController::DecreaseAllowedMove(bool increaseUsedMove) {
    SetAllowedMove(AllowedMove() - 1);
    if (increaseUsedMove) ++usedMove;
    for (IAllowedMoveEvent& subscriber : subjectManager.GetSubject<IAllowedMoveEvent>()) {
        subscriber.OnDecreaseAllowedMove(AllowedMove());
    }
}

// A bomb has gone off when its count is exactly 0. Bombs outside the current camera are ignored,
// and the piece is tested before the camera because many tiles may be empty.
bool PlayGameController::DidTimeBombExploded() const {
    const std::span<Tile* const> tiles = Tiles();
    return std::any_of(tiles.begin(), tiles.end(), [&](const Tile* tile) {
        const ITimeBomb* const bomb =
            tile->Piece() && IsInsideCurrentCamera(*tile) ? tile->Piece()->As<ITimeBomb>() : nullptr;
        return bomb && bomb->TimeCount() == 0;
    });
}

// Unlike DidTimeBombExploded this does not ask for the camera: bombs on all playing tiles get the
// moves. With 5 moves, a bomb at 3 is set to 8; a negative number would shorten the time.
void PlayGameController::AddTimeBombMove(int moves) {
    if (moves == 0) return;
    for (Tile* tile : PlayingTiles()) {
        ITimeBomb* const bomb = tile->Piece() ? tile->Piece()->As<ITimeBomb>() : nullptr;
        if (bomb) bomb->SetTimeCount(bomb->TimeCount() + moves);
    }
}

}  // namespace board
