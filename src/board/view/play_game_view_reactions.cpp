// What the play view shows where it happens, and the goals.

#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/rainbow/rainbow_convert_abilities.h"
#include "board/abilities/ray_hit_abilities.h"
#include "board/model/controller/creator.h"
#include "board/model/controller/then.h"
#include "board/view/mission_animator.h"
#include "board/view/play_game_view.h"
#include "board/view/utility/default_effect.h"
#include "board/view/view_factory.h"
#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"

#include <cstdlib>

namespace board {

using namespace engine;

namespace {

// The fold tests one dynamic_cast after another and stops at the first that fits. A class derived
// from one of the kinds counts as well.
template <typename... Kinds>
bool IsAnyOf(const Ability& ability) {
    return (dynamic_cast<const Kinds*>(&ability) || ...);
}

// The wave spreads by columns plus rows, 0.06 seconds a step. The origin itself has distance 0 and
// still waits 0.06 seconds; a tile 3 columns and 1 row away has distance 4 and waits 5 * 0.06 =
// 0.3. Both tiles are held by reference over the wait, so they must outlive the task.
Task<> CompleteByDistance(const Tile& origin, Tile& tile, TileCallback onTileComplete) {
    const int distance = std::abs(origin.X() - tile.X()) + std::abs(origin.Y() - tile.Y());
    co_await Delay((distance + 1) * 0.06);
    onTileComplete(tile);
}

// All at once, when the tweens have run next.
Task<> CompleteWithTweens(std::vector<Tile*> tiles, TileCallback onTileComplete) {
    co_await Sequence();
    // The vector was passed by value, so the coroutine has its own list, whatever becomes of the
    // caller's during the wait.
    for (Tile* tile : tiles)
        onTileComplete(*tile);
}

// Keeps an ability's task open for 0.3 seconds after its tiles have been completed.
Task<> ShowConverted() {
    co_await Delay(0.3);
}

}  // namespace

// -- taps and hits

void PlayGameView::OnMatch(Tile& selectedTile, std::span<Tile* const> matchedTiles) {
    // Below the minimum no view is told, not even that of the selected tile. With a minimum of 2,
    // a match of one tile ends here.
    if (static_cast<int>(matchedTiles.size()) < controller->Initializer().MinimumViewMatchEventCount())
        return;
    const auto tell = [&](Tile& tile) {
        TileView* const tileView = GetTileView(tile);
        if (tileView && tile.CanMakeEntity()) tileView->OnMatch(*this, tile, selectedTile);
    };
    for (Tile* tile : matchedTiles)
        tell(*tile);
    // Told last, whether or not the span holds it.
    tell(selectedTile);
}

void PlayGameView::OnMatchFailed(Tile& tile) {
    if (TileView* const tileView = GetTileView(tile)) tileView->OnMatchFailed(*this, tile);
}

// Without a view of the tile there is nothing to wait for, and the empty task says so.
Task<> PlayGameView::OnHitEntity(Tile& tile, Entity& entity, HitType hitType) {
    TileView* const tileView = GetTileView(tile);
    if (!tileView) return {};
    const EntityView* const view = tileView->GetEntityView(entity);
    // The neighbours are told before the hit's own reaction is begun. If the entity has no view,
    // this step is skipped and the tile view logs the miss.
    if (view && view->IsRequireAdjacentUpdateOnHit()) SendUpdateToAdjacentEntityView(tile, entity.Layer());
    return tileView->OnHitEntity(*this, tile, entity, hitType);
}

Task<> PlayGameView::OnPrepareAbility(Ability& ability, std::span<Tile* const> targetTiles,
                                      std::span<Tile* const> affectedTiles, TileCallback onTileComplete) {
    // The first callback may already change what the span refers to.
    const std::vector<Tile*> affected(affectedTiles.begin(), affectedTiles.end());
    // The first target is where the wave starts. With no targets there is neither a wave nor a
    // line effect, and a line's tiles are completed at once below.
    const Tile* const origin = targetTiles.empty() ? nullptr : targetTiles[0];
    const auto* const line = dynamic_cast<const RemoveLineAbility*>(&ability);
    if (const TileView* const originView = line && origin ? GetTileView(*origin) : nullptr)
        DrawLinePieceEffect(line->LineDirection(), originView->Object().WorldPosition());
    // The task lasts until the last tile is reached: the board hits what is left when it ends.
    if (origin && (line || IsAnyOf<RemoveDiagonalCrossAbility>(ability))) {
        // One task for each tile, all running side by side. For an origin at x = 4 and tiles of
        // its row at x = 2 and x = 7, the callbacks come after 0.18 and 0.24 seconds, and the
        // group ends with the later one.
        TaskGroup hits;
        for (Tile* tile : affected)
            hits.Add(CompleteByDistance(*origin, *tile, onTileComplete));
        return hits.End();
    }
    if (IsAnyOf<RemoveRhombusBombAbility>(ability)) return CompleteWithTweens(affected, onTileComplete);
    // For the other abilities the callbacks run inside this call, before the caller has the task
    // in hand.
    for (Tile* tile : affected)
        onTileComplete(*tile);
    // Only these two wait afterwards; for the others the task is empty.
    return IsAnyOf<RainbowBombAbility, RainbowLineAbility>(ability) ? ShowConverted() : Task<>();
}

// Other directions draw nothing. The effect stands upright at angle 0, so a horizontal line needs
// the turn by 90.
void PlayGameView::DrawLinePieceEffect(LineDirection lineDirection, Vec3 effectPosition) {
    if (lineDirection != LineDirection::HORIZONTAL && lineDirection != LineDirection::VERTICAL) return;
    const DefaultEffect& effect = DefaultEffect::Play("LinePieceEffect", effectPosition, effectParent);
    effect.Object().SetLocalAngle(lineDirection == LineDirection::HORIZONTAL ? 90 : 0);
}

// -- what is made and changed

Task<> PlayGameView::OnMakeEntity(Tile& parentTile, Entity& madeEntity, MakeEntityReason reason) {
    EntityView* const view = GetEntityView(parentTile, madeEntity);
    return view ? view->React(view->OnMakeEntity(parentTile, madeEntity, reason)) : Task<>();
}

// The old view goes first, then the new one grows. Without a previous entity, or when it has no
// view, only the second step is done.
Task<> PlayGameView::OnConvert(Tile& tile, Entity& entity, Entity* previousEntity) {
    if (previousEntity && GetEntityView(tile, *previousEntity))
        GetTileView(tile)->DestroyEntityView(*previousEntity);
    EntityView* const view = GetEntityView(tile, entity);
    return view ? view->React(view->Enlarge()) : Task<>();
}

// What flies is the game's to draw.
Task<> PlayGameView::OnSendBooster(Tile&, double seconds) {
    co_await Delay(seconds);
}

Task<> PlayGameView::OnCreateBooster(Tile& tile, Entity& entity, Entity* previousEntity,
                                     CreateBoosterReason) {
    // Unlike a conversion it always takes the place of something that is to be seen.
    TileView* const tileView = GetTileView(tile);
    // There is no test for a view here, so a previous entity without one leaves a warning in the
    // log.
    if (tileView && previousEntity) tileView->DestroyEntityView(*previousEntity);
    // The previous entity is already dealt with, so null keeps OnConvert from looking for it
    // again.
    return OnConvert(tile, entity, nullptr);
}

Task<> PlayGameView::OnChangeColor(Tile& tile, Entity& changedEntity) {
    // The new colour is drawn at once; the wait after it only holds up whoever awaits the task.
    OnUpdateEntity(tile, &changedEntity);
    co_await Delay(0.3);
}

Task<> PlayGameView::OnHideEntities(Tile& tile, HideReason reason) {
    TileView* const tileView = GetTileView(tile);
    return tileView ? tileView->HideEntityViews(reason) : Task<>();
}

Task<> PlayGameView::OnRestoreHideEntities(Tile& tile, HideReason reason) {
    TileView* const tileView = GetTileView(tile);
    return tileView ? tileView->RestoreHideEntityViews(reason) : Task<>();
}

void PlayGameView::OnCreateEntityInCreator(Tile& tile, Creator& creator) {
    if (EntityView* const view = GetEntityView(tile, creator)) view->OnCreateEntityInCreator();
}

void PlayGameView::OnMoveFollower(Tile& tile, Tile& nextTile) {
    if (TileView* const tileView = GetTileView(tile)) tileView->OnMoveFollower(tile, nextTile);
}

Task<> PlayGameView::OnBeforeMoveClimber(Tile& tile, Tile& nextTile) {
    TileView* const tileView = GetTileView(tile);
    return tileView ? tileView->OnBeforeMoveClimber(tile, nextTile) : Task<>();
}

// -- goals

void PlayGameView::OnCreateMission(Mission& mission) {
    MissionView& view = ViewFactory::CreateMissionView(*controller, mission, *missionParent);
    AddMissionView(view);
    view.DrawGoal(mission.GetRemainCount(*controller));
}

void PlayGameView::OnChangeMission(Mission& mission, Tile*, Entity*) {
    if (MissionView* const view = GetMissionView(mission))
        view->DrawGoal(mission.GetRemainCount(*controller));
}

// The views of the goal's entity react as soon as nothing remains, before the last flight has
// arrived. With a tile the goal's count is left to the flight; without one there is nothing to
// fly, so the goal is redrawn at once.
void PlayGameView::OnAchieveMission(Mission& mission, Tile* tile, Entity* removedEntity) {
    MissionView* const view = GetMissionView(mission);
    if (!view) return;
    if (mission.GetRemainCount(*controller) == 0) OnMissionCompleted(mission);
    if (tile) {
        Start(AnimateAchievedMission(mission, *tile, removedEntity));
    } else {
        OnChangeMission(mission, tile, removedEntity);
    }
}

void PlayGameView::OnMissionCompleted(Mission& mission) {
    if (!mission.MissionEntity()) return;
    // A goal is tied to an entity by index, so the views of that index react, not just that of the
    // removed entity.
    for (EntityView* view : GetEntityViews(mission.MissionEntity()->Index()))
        Start(view->React(view->OnMissionCompleted()));
}

Task<> PlayGameView::AnimateAchievedMission(Mission& mission, Tile& tile, Entity* removedEntity) {
    // A handle and not a plain pointer, because the goal's view is asked for again after the
    // flight and may be gone by then.
    const Handle<MissionView> missionView = GetMissionView(mission);
    const TileView* const tileView = GetTileView(tile);
    if (!missionView || !tileView) co_return;
    // The count is read before the flight, so each flight brings the one of its own moment: two in
    // quick succession may register 4 and 3, even if both are still under way.
    missionView->RegisterMissionCounter(removedEntity, mission.GetRemainCount(*controller));
    // Also when the flight fails: the counts behind it must not wait for ever.
    const ScopeExit arrival([missionView, removedEntity] {
        if (missionView) missionView->FinishMissionCounter(removedEntity);
    });
    // Declared after the scope exit and so destroyed before it: the counter is finished when the
    // animator is gone.
    MissionAnimator animator;
    const Vec3 goal = missionView->Object().WorldPosition() + Vec3{0, 0, -10};
    co_await animator.Animate(*this, mission, tile, removedEntity, tileView->Object().WorldPosition(), goal);
}

}  // namespace board
