// What the play view shows when entities change tiles. The views change their tiles before they move, so that
// the next report finds each on the tile where the board has put its entity.

#include "board/abilities/fly_away/fly_away_attack_data.h"
#include "board/model/controller/then.h"
#include "board/model/grid/rect.h"
#include "board/model/rules/merge_condition.h"
#include "board/model/rules/shuffle.h"
#include "board/view/play_game_view.h"
#include "board/view/view_factory.h"
#include "engine/motion/object_tweens.h"

namespace board {

using namespace engine;

namespace {

constexpr double moveSeconds = 0.3;
// ThrowCopy relies on this: its flight starts at 0.1 and has to end with the scaling, 0.1 + 0.6 =
// 0.55 + 0.15.
constexpr double flySeconds = 0.6;

// Makes a task of a tween for methods that aren't coroutines themselves. The tween lives in this
// coroutine, so the caller may drop its own.
Task<> Finish(Tween tween) {
    co_await tween;
}

// Keeps the item until it has arrived.
Task<> Fly(ViewHolder item, Vec3 to, double seconds, double delay = 0) {
    Tween flight = MoveLocal(item->Object(), to, seconds);
    flight.SetDelay(delay);
    co_await flight;
}

}  // namespace

// -- drops and swaps

Task<> PlayGameView::OnMove(Tile& start, Tile& end) {
    TileView* const startView = GetTileView(start);
    TileView* const endView = GetTileView(end);
    if (!startView || !endView) return {};
    for (EntityView* view : startView->GetCanMoveEntityView()) {
        if (view->Entity().Has(Trait::Rect)) {
            RelocateRect(*view, start, end);
        } else {
            startView->RemoveEntityView(*view);
            // Keeps its place on the screen under the new parent, so that the move starts where
            // the view was last seen.
            endView->AddEntityView(*view, KeepPlace::World);
        }
    }
    endView->CreateEntityViewsForNotExisting(*this, start);
    return endView->MoveAsync(*this, start, end, MovingReason::MOVE);
}

// Takes the view off all tiles of the old place before it joins those of the new one. The two
// overlap when a 2 by 2 rect goes one tile on, and a later removal would strike the view from
// tiles that it has just joined.
void PlayGameView::RelocateRect(EntityView& view, Tile& start, Tile& end) {
    const IRect& rect = *view.Entity().As<IRect>();
    for (const Tile* left :
         RectExtension::GetRectInfoFromPosition(rect, *controller, start.X(), start.Y()).tiles) {
        if (TileView* const leftView = GetTileView(*left)) leftView->RemoveEntityView(view);
    }
    for (const Tile* covered :
         RectExtension::GetRectInfoFromPosition(rect, *controller, end.X(), end.Y()).tiles) {
        TileView* const coveredView = GetTileView(*covered);
        if (!coveredView) continue;
        if (covered == &end) {
            coveredView->AddEntityView(view, KeepPlace::World);
        } else {
            coveredView->AddEntityViewWithoutChangeParent(view);
        }
    }
}

Task<> PlayGameView::OnSwap(Tile& from, Tile& to, SwapReason) {
    TileView* const fromView = GetTileView(from);
    TileView* const toView = GetTileView(to);
    if (!fromView || !toView) return {};
    // Both lists are taken before anything changes; afterwards a tile would offer the other's
    // views as its own.
    const TileView::Views leaving = fromView->GetCanMoveEntityView();
    const TileView::Views coming = toView->GetCanMoveEntityView();
    fromView->RemoveEntityViews(leaving);
    toView->RemoveEntityViews(coming);
    fromView->AddEntityViews(coming);
    toView->AddEntityViews(leaving);
    TaskGroup moves;
    moves.Add(toView->MoveAsync(*this, from, to, MovingReason::SWAP));
    moves.Add(fromView->MoveAsync(*this, to, from, MovingReason::SWAP));
    return moves.End();
}

// Works in two rounds for each line: first all tiles give up their riders, then each gets those of
// its neighbour. In a single round the last tile would get the riders that the first has just
// taken over.
Task<> PlayGameView::OnConveyor(const std::vector<std::vector<Tile*>>& tileLines) {
    TaskGroup moves;
    for (const std::vector<Tile*>& line : tileLines) {
        std::vector<TileView::Views> riders;
        for (const Tile* tile : line) {
            TileView* const tileView = GetTileView(*tile);
            if (!tileView) return moves.End();
            riders.push_back(tileView->GetCanMoveOnConveyorEntityView());
            tileView->RemoveEntityViews(riders.back());
        }
        // Each tile takes over from the next one in the line, the last one from the first.
        for (size_t i = 0; i < line.size(); ++i) {
            // In a line of three, tile 0 takes from 1, tile 1 from 2 and tile 2 from 0, since (2 +
            // 1) % 3 = 0.
            const size_t source = (i + 1) % line.size();
            GetTileView(*line[i])->AddEntityViews(riders[source]);
            moves.Add(GetTileView(*line[i])->Conveyor(*this, *line[source], *line[i]));
        }
    }
    return moves.End();
}

Task<> PlayGameView::OnConveyorEntity(Tile& parentTile, Entity& movingEntity,
                                      std::span<Tile* const> movingPath) {
    EntityView* const found = GetEntityView(parentTile, movingEntity);
    // A handle, since the view may be destroyed during a step; the loop then stops.
    const Handle<EntityView> view = found;
    // Copied, because the list behind the span need not last until the later steps.
    const std::vector<Tile*> path(movingPath.begin(), movingPath.end());
    // The first tile is where the way begins: a path of three tiles makes two steps.
    for (size_t i = 1; i < path.size() && view; ++i) {
        // Every move ends in the middle of the tile that the view hangs under.
        if (TileView* const next = GetTileView(*path[i])) next->Carry(*view);
        co_await view->React(view->Conveyor(*this, *path[i - 1], *path[i]));
    }
}

// -- merges and shuffles

Task<> PlayGameView::OnMerge(std::span<Tile* const> origins, Tile& dest, MergeCondition& mergeCondition) {
    // A single origin under this rule changes places with the destination. Otherwise the views
    // only slide and stay listed on their own tiles.
    if (mergeCondition.Rule().swapOnMerge && origins.size() == 1)
        return OnSwap(*origins[0], dest, SwapReason::MERGE);
    Sequence slide;
    for (const Tile* origin : origins) {
        const TileView* const tileView = GetTileView(*origin);
        if (!tileView) continue;
        for (EntityView* view : tileView->GetCanMoveEntityView()) {
            // A view's position counts from its own tile, so the goal is the difference: from tile
            // (1, 2) to (3, 2), with tiles 100 wide, that is (200, 0).
            const Vec3 way = GetTilePosition(dest) - GetTilePosition(*origin);
            slide.Insert(0, MoveEntityView(*view, way.Flat()));
        }
    }
    return Finish(slide);
}

Task<> PlayGameView::OnShuffle(std::span<const ShuffleHistory> shuffleHistories, ShuffleReason) {
    Sequence moves;
    for (const ShuffleHistory& history : shuffleHistories) {
        TileView* const from = GetTileView(*history.from);
        TileView* const to = GetTileView(*history.to);
        if (!from || !to) continue;
        for (EntityView* view :
             from->DetachEntityViews({history.shuffleEntities.begin(), history.shuffleEntities.end()})) {
            to->AddEntityView(*view, KeepPlace::World);
            if (history.colorChanged) view->OnUpdate(history.to, view->Entity(), Layer::END);
            moves.Insert(0, MoveShuffledView(*view));
        }
    }
    return Finish(moves);
}

Tween PlayGameView::MoveShuffledView(EntityView& view) {
    // The view already hangs under its new tile, so the way ends at that tile's origin.
    return MoveEntityView(view, {});
}

Tween PlayGameView::MoveEntityView(EntityView& view, Vec2 position) {
    return MoveLocal(view.Object(), position, moveSeconds);
}

void PlayGameView::OnPlayTweens(std::span<const Tween> tweens, std::function<void()> onComplete) {
    Sequence together;
    for (const Tween& tween : tweens)
        together.Insert(0, tween);
    // All begin at 0, so with tweens of 0.2 and 0.5 seconds the callback comes after 0.5.
    Start(Then(Finish(together), std::move(onComplete)));
}

// -- single entities

Task<> PlayGameView::OnMoveEntities(Tile& fromTile, Tile& toTile, std::span<Entity* const> moveEntities) {
    TileView* const from = GetTileView(fromTile);
    TileView* const to = GetTileView(toTile);
    if (!from || !to) co_return;
    const TileView::Views detached = from->DetachEntityViews(moveEntities);
    to->AddEntityViews(detached);
    TaskGroup moves;
    for (EntityView* view : detached)
        moves.Add(view->React(view->OnMoveEntity(fromTile, toTile)));
    // Views may go while the moves are under way; only those still there are told of the end.
    const std::vector<Handle<EntityView>> moved(detached.begin(), detached.end());
    co_await moves.End();
    for (const Handle<EntityView>& view : moved) {
        if (view) view->OnEndMoveEntity(fromTile, toTile);
    }
}

void PlayGameView::OnChangeEntity(Tile& start, Tile& end, Entity& entity) {
    EntityView* const view = GetEntityView(start, entity);
    TileView* const endView = GetTileView(end);
    if (!view || !endView) return;
    GetTileView(start)->RemoveEntityView(*view);
    endView->AddEntityView(*view);
    view->Object().SetLocalPosition({});
}

// -- what flies over the board

ViewHolder PlayGameView::CreateFlyingView(Entity& entity, const Tile& from) {
    ViewHolder flying(&ViewFactory::CreateEntityView(nullptr, entity, DrawMode::GAME));
    flying->ResetRenderers("MissionEffect");
    // Below CameraOffset it moves with the board, its place is counted as in GetTilePosition, and
    // ClearAll finds it if the play ends during the flight.
    flying->Object().SetParent(*cameraOffset);
    flying->Object().SetLocalPosition(GetTilePosition(from));
    return flying;
}

Task<> PlayGameView::OnFlyAway(Tile& start, Tile* end, ColorIndex color, Ability&, int) {
    // Without a target no piece is created, and the task is done at once.
    Entity* const piece = end ? controller->CreateEntity(EntityIndex::FLY_AWAY_PIECE) : nullptr;
    if (!piece) return {};
    if (IColor* const colored = piece->As<IColor>()) colored->SetColor(color);
    return Fly(CreateFlyingView(*piece, start), GetTilePosition(*end), flySeconds);
}

Task<> PlayGameView::OnDynamicFlyAway(FlyAwayAttackData& flight, int) {
    Entity* const piece = controller->CreateEntity(EntityIndex::FLY_AWAY_PIECE);
    if (!piece || !flight.StartTile()) co_return;
    const ViewHolder flying = CreateFlyingView(*piece, *flight.StartTile());
    // Null at first, so there is at least one flight. A change on the way counts only after
    // landing: the piece goes on from there, and two flights take 1.2 seconds. The flight data has
    // to outlive them.
    const Tile* arrivedAt = nullptr;
    // On to the next target when that changed on the way.
    while (flying && arrivedAt != &flight.TargetTile()) {
        arrivedAt = &flight.TargetTile();
        co_await MoveLocal(flying->Object(), GetTilePosition(*arrivedAt), flySeconds);
    }
}

Task<> PlayGameView::OnSpreadPiece(Tile& start, std::span<Tile* const> end, Entity& createdEntity,
                                   TileCallback onTileComplete) {
    TaskGroup throws;
    for (Tile* tile : end)
        throws.Add(ThrowCopy(CreateFlyingView(createdEntity, start), *tile, onTileComplete));
    return throws.End();
}

Task<> PlayGameView::ThrowCopy(ViewHolder copy, Tile& end, TileCallback onTileComplete) {
    // Large at the height of its way.
    Sequence flight;
    flight.Append(ScaleTo(copy->Object(), 2, 0.55).SetEase(Ease::Linear));
    flight.Append(ScaleTo(copy->Object(), 1, 0.15).SetEase(Ease::Linear));
    flight.Insert(0.1, MoveLocal(copy->Object(), GetTilePosition(end), flySeconds).SetEase(Ease::Linear));
    co_await flight;
    // Gone before the callback, so that the copy isn't seen beside what the callback may show on
    // the tile. The callback comes even if the copy was lost on the way.
    if (copy) copy->DestroySelf();
    onTileComplete(end);
}

Task<> PlayGameView::OnCollectEntity(Tile& startTile, Entity& entity, Tile& endTile, Entity& collectEntity,
                                     int displayDurability, int order) {
    Vec3 goal = GetTilePosition(endTile);
    if (const IRect* const rect = collectEntity.As<IRect>()) {
        // Leads from the middle of the end tile to the middle of the rect: 2 by 2 tiles of 100 add
        // (50, 50). For that the end tile has to be the corner with the lowest x and y.
        const Vec2 lastTile{static_cast<float>(rect->Width() - 1), static_cast<float>(rect->Height() - 1)};
        goal += lastTile * TileSize() * 0.5f;
    }
    ViewHolder item = CreateEntityViewForCollect(entity, startTile);
    // Items leave one after another: the one with order 3 waits 0.3 seconds at its start and then
    // flies for 1.
    co_await Fly(std::move(item), goal, 1, order * 0.1);
    // Looked up only after the flight, since the collector may have gone meanwhile.
    EntityView* const collector = GetEntityView(endTile, collectEntity);
    if (!collector) co_return;
    co_await collector->React(collector->OnCollectEntity(startTile, entity, endTile, displayDurability));
}

ViewHolder PlayGameView::CreateEntityViewForCollect(Entity& entity, const Tile& startTile) {
    return CreateFlyingView(entity, startTile);
}

}  // namespace board
