/*
 * Keeps the views of the entities on one tile and passes the board's events on to them. A view is
 * in one of two lists, the visible or the hidden one, and a breaking view is in neither, though it
 * may still hang below displayParent. Lookups by entity search both lists, while those by layer or
 * rule and most events see only the visible one. Since a reaction may change the lists, events
 * mostly run over copies. Reactions that take time are gathered in a group, whose task the caller
 * can await.
 */
#include "board/view/tile_view.h"

#include "board/model/controller/then.h"
#include "board/model/rules/editor_logger.h"
#include "board/view/play_game_view.h"
#include "board/view/tile_debug_view.h"
#include "board/view/utility/material_cache_manager.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/box_collider.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "resources/pool/pool.h"

#include <fmt/format.h>

namespace board {

using namespace engine;

namespace {

// A visible tile is grey if it has the default creator and black otherwise. One that isn't visible
// is green where pieces can pass through and red where they can't.
Color BackgroundColorOf(const Tile& tile) {
    if (tile.Visible()) return tile.HasEntity(EntityIndex::DEFAULT_CREATOR) ? Color{0.5f, 0.5f, 0.5f} : black;
    return tile.CanPassThroughPiece() ? Color{0, 1, 0} : Color{1, 0, 0};
}

}  // namespace

// -- life

void TileView::OnCreate(board::Tile& newTile, Vec3 position, DrawMode mode) {
    // Set before anything else because CreateDebugView reads it.
    tile = &newTile;
    Object().SetLocalPosition(position);
    if (mode == DrawMode::GAME) ApplyMaterial(MaskMaterial::game, *background);
    if (mode == DrawMode::EDITOR) {
        const IGameInitializer& game = newTile.Controller().Initializer();
        Object().SetLayer("TileView");
        AddColliderIfNull({game.TileWidth(), game.TileHeight()});
        ApplyMaterial(MaskMaterial::editor, *background);
    }
    // A debug view that is still there is kept. OnUpdateTile comes last so that it finds the debug
    // view and can set its arrows.
    if (!debugView) CreateDebugView(mode);
    OnUpdateTile(newTile, mode);
}

void TileView::OnUpdateTile(board::Tile& updatedTile, DrawMode mode) {
    tile = &updatedTile;
    // Only the game hides the background of a tile that can't be shown; in the other modes it
    // stays, so that its colour can tell the kind of tile.
    background->Object().SetActive(mode != DrawMode::GAME || updatedTile.CanShow(mode));
    background->SetTint(BackgroundColorOf(updatedTile));
    if (debugView)
        debugView->ActivateDropDirectionArrows(updatedTile.GravityDirections(), mode == DrawMode::EDITOR);
}

void TileView::DestroySelf() {
    // The lists are emptied first, so that they hold no pointer to a view that is destroyed below.
    entityViews.clear();
    hideEntityViews.clear();
    // Also those that no list has any more because they are breaking.
    for (EntityView* view : displayParent->AllBelow<EntityView>())
        view->DestroySelf();
    // The debug view hangs below this object and has to go back to the pool before the object
    // itself does.
    DestroyDebugView();
    resources::Pool::AbandonImmediate(Object());
}

void TileView::Describe(Fields& fields) {
    fields.Add("displayParent", displayParent)
        .Add("background", background)
        .Add("coordinateText", coordinateText);
}

// -- touches and the editor

void TileView::AddColliderIfNull(Vec2 size) {
    // A collider that is already there is kept with the size it has; the given size counts only
    // for a new one.
    if (!Object().Get<BoxCollider>()) Object().Add<BoxCollider>(size);
}

void TileView::EnableCollider(bool enabled) {
    if (BoxCollider* const collider = Object().Get<BoxCollider>()) collider->SetEnabled(enabled);
}

void TileView::CreateDebugView(DrawMode mode) {
    if (mode != DrawMode::EDITOR) return;
    debugView = resources::Pool::GetItem<TileDebugView>("TileDebugView", displayParent);
    debugView->Object().ResetPlace();
    debugView->Initialize(*tile, *this, mode);
}

void TileView::DestroyDebugView() {
    if (!debugView) return;
    // Its curtain may have the touches, which the tile's next use needs.
    EnableCollider(true);
    // The exchange clears the member before the object is given away, so that debugView never
    // points to something in the pool.
    resources::Pool::AbandonImmediate(std::exchange(debugView, nullptr)->Object());
}

bool TileView::IsCoordinateTextOn() const {
    return coordinateText && coordinateText->Object().IsSwitchedOn();
}

void TileView::ShowCoordinateText(bool isOn, int x, int y) {
    if (!coordinateText) return;
    coordinateText->Object().SetActive(isOn);
    if (isOn) coordinateText->SetText(fmt::format("({},{})", x, y));
}

// -- its views

void TileView::AddEntityView(EntityView& view, KeepPlace keep) {
    // The list isn't searched for duplicates: a view added twice would get each event twice.
    view.Object().SetParent(*displayParent, keep);
    entityViews.push_back(&view);
}

void TileView::AddEntityViews(const Views& views, KeepPlace keep) {
    for (EntityView* view : views)
        AddEntityView(*view, keep);
}

void TileView::RemoveEntityView(const Entity& entity) {
    if (const EntityView* const view = GetEntityView(entity)) RemoveEntityView(*view);
}

void TileView::RemoveEntityViews(const Views& views) {
    for (const EntityView* view : views)
        RemoveEntityView(*view);
}

// The hidden list is searched only if the visible one didn't have the view. False means that it
// was in neither, which the callers take as a sign that it isn't theirs to destroy.
bool TileView::RemoveFromList(const EntityView& view) {
    return std::erase(entityViews, &view) > 0 || std::erase(hideEntityViews, &view) > 0;
}

bool TileView::RemoveFromList(const Entity& entity) {
    const EntityView* const view = GetEntityView(entity);
    return view && RemoveFromList(*view);
}

// The result follows the order of the entities and leaves out those without a view, so it can be
// shorter and its indices needn't match.
TileView::Views TileView::DetachEntityViews(std::span<Entity* const> entities) {
    Views detached;
    for (const Entity* entity : entities) {
        EntityView* const view = GetEntityView(*entity);
        if (!view) continue;
        RemoveEntityView(*view);
        detached.push_back(view);
    }
    return detached;
}

void TileView::DestroyEntityView(EntityView& view) {
    // A view that is breaking has left the lists already and is not destroyed a second time from
    // here.
    if (RemoveFromList(view)) view.DestroySelf();
}

void TileView::DestroyEntityView(const Entity& entity) {
    if (EntityView* const view = GetEntityView(entity)) {
        DestroyEntityView(*view);
    } else {
        EditorLogger::LogWarning("DestroyEntityView: NOT FOUND: " + entity.ToString());
    }
}

void TileView::DestroyAllEntityViews() {
    // Runs over a copy because each call erases from entityViews. Hidden views are not visited.
    for (EntityView* view : Views(entityViews))
        DestroyEntityView(*view);
}

EntityView* TileView::GetEntityView(const Entity& entity) const {
    for (const Views* views : {&entityViews, &hideEntityViews}) {
        for (EntityView* view : *views) {
            // Compared by address: an equal but different entity doesn't find the view.
            if (&view->Entity() == &entity) return view;
        }
    }
    return nullptr;
}

// Takes the first of the layer in list order. A hidden view isn't found this way.
EntityView* TileView::GetEntityView(Layer layer) const {
    const auto found =
        std::ranges::find(entityViews, layer, [](const auto* v) { return v->Entity().Layer(); });
    return found == entityViews.end() ? nullptr : *found;
}

// In the order of the list, not of the given entities, and without the hidden views.
TileView::Views TileView::GetEntityViews(std::span<Entity* const> entities) const {
    Views found;
    for (EntityView* view : entityViews) {
        if (std::ranges::find(entities, &view->Entity()) != entities.end()) found.push_back(view);
    }
    return found;
}

TileView::Views TileView::GetCanMoveEntityView() const {
    return Select([](const Entity& entity) { return entity.Answers(Rule::CanMove); });
}

TileView::Views TileView::GetCanMoveOnConveyorEntityView() const {
    return Select([](const Entity& entity) { return entity.Answers(Rule::CanMoveOnConveyor); });
}

// Takes a plain function pointer, so the tests passed in can't capture anything. The result is a
// list of its own and stays valid when entityViews changes.
TileView::Views TileView::Select(bool (*fits)(const Entity&)) const {
    Views selected;
    std::ranges::copy_if(entityViews, std::back_inserter(selected),
                         [fits](const EntityView* view) { return fits(view->Entity()); });
    return selected;
}

Vec3 TileView::GetLocalPosition(PlayGameView& playView, const board::Tile& startTile,
                                const board::Tile& endTile, int order) const {
    // The way leads from the end tile back to the start, once more for each order. With the start
    // at y = 2 and the end at y = 1, order 0 gives an offset of 1 and order 2 one of 3, so that
    // later pieces queue up further back.
    const Vec3 way = playView.GetTilePosition(startTile) - playView.GetTilePosition(endTile);
    return way * static_cast<float>(order + 1);
}

void TileView::CreateEntityViewsForNotExisting(PlayGameView& playView, const board::Tile& startTile) {
    for (Entity* entity : EntityArray(tile->Entities())) {
        if (GetEntityView(*entity)) continue;
        // Asked first, so that the text is not put together when nobody would log it.
        if (foundation::Debugger::CurrentLogLevel() <= foundation::LogLevel::Verbose) {
            foundation::Debugger::Verbose(
                fmt::format("CreateEntityViewsForNotExisting: CreateEntityView: {} for {}",
                            entity->ToString(), tile->ToString()));
        }
        EntityView& view = playView.CreateEntityView(tile, *entity);
        AddEntityView(view);
        // Placed one way back from this tile, towards startTile, so that the new view can come in
        // from there.
        view.Object().SetLocalPosition(GetLocalPosition(playView, startTile, *tile, 0));
    }
}

// -- what happens

void TileView::UpdateEntityView(Entity& entity, Layer visibleMaxLayer) {
    EntityView* const view = GetEntityView(entity);
    if (!view) return;
    view->RedrawEditorMode(visibleMaxLayer);
    view->OnUpdate(tile, entity, visibleMaxLayer);
}

void TileView::UpdateAllEntities(Layer visibleMaxLayer) {
    for (Entity* entity : EntityArray(tile->Entities()))
        UpdateEntityView(*entity, visibleMaxLayer);
}

void TileView::BeforeGameUpdate(PlayGameView& playView) {
    if (entityViews.empty()) return;
    // Works on a copy, as an update may add or remove views. One that is added meanwhile has its
    // first turn in the next call.
    updating = entityViews;
    // One that went meanwhile is no longer listed, so that it isn't touched in its pool.
    const auto isListed = [this](EntityView* view) {
        return std::ranges::find(entityViews, view) != entityViews.end();
    };
    // Set before each call that may throw. The list isn't empty and its first view is still listed
    // when the loop begins, so the handler below never finds it null.
    const Entity* updated = nullptr;
    try {
        for (EntityView* view : updating) {
            if (!isListed(view)) continue;
            updated = &view->Entity();
            // One that covers several tiles moves once, with its first tile.
            const IRect* const rect = updated->As<IRect>();
            // A 2 x 2 entity listed with all four of its tiles is thus updated once, not four
            // times. The late pass below makes no such difference.
            if (!rect || tile->IsRootInRect(*rect)) view->BeforeGameUpdate(playView, *this);
        }
        for (EntityView* view : updating) {
            if (!isListed(view)) continue;
            updated = &view->Entity();
            view->BeforeGameUpdateLate(playView, *this);
        }
    } catch (const std::exception& error) {
        // The other tiles still get their frame.
        foundation::Debugger::Error(fmt::format("UpdateMove EXCEPTION: on {} and {}, exception: {}",
                                                tile->ToString(), updated->ToString(), error.what()));
    }
}

void TileView::AfterGameUpdate(PlayGameView& playView) {
    // Goes by index and asks for the size each time, so that a view appended during the loop
    // neither breaks it nor is left out.
    for (size_t i = 0; i < entityViews.size(); ++i)
        entityViews[i]->AfterGameUpdate(playView, *this);
}

void TileView::OnMatch(PlayGameView& playView, board::Tile& start, board::Tile& end) {
    for (EntityView* view : GetCanMoveEntityView())
        view->OnMatch(playView, start, end);
}

void TileView::OnMatchFailed(PlayGameView& playView, board::Tile& tappedTile) {
    // The temporary copy lets a view change entityViews from within its reaction. The loops below
    // that copy the list do so for the same reason.
    for (EntityView* view : Views(entityViews))
        view->OnMatchFailed(playView, tappedTile);
}

void TileView::OnMakeOtherEntity(board::Tile& madeOn, Entity& entity) {
    for (EntityView* view : Views(entityViews))
        view->OnMakeOtherEntity(madeOn, entity);
}

void TileView::OnMoveFollower(board::Tile& from, board::Tile& nextTile) {
    for (EntityView* view : Views(entityViews))
        view->OnMoveFollower(from, nextTile);
}

void TileView::OnStartMoveCamera() {
    for (EntityView* view : Views(entityViews))
        view->OnStartMoveCamera();
}

void TileView::OnEndMoveCamera() {
    for (EntityView* view : Views(entityViews))
        view->OnEndMoveCamera();
}

Task<> TileView::MoveAsync(PlayGameView& playView, board::Tile& start, board::Tile& end,
                           MovingReason reason) {
    TaskGroup moves;
    for (EntityView* view : GetCanMoveEntityView())
        moves.Add(view->React(view->Move(playView, start, end, reason)));
    return moves.End();
}

Task<> TileView::Conveyor(PlayGameView& playView, board::Tile& start, board::Tile& end) {
    TaskGroup moves;
    for (EntityView* view : Views(entityViews)) {
        // Asked first: what can be carried moves, and only an entity that can't be is redrawn as
        // the conveyor itself.
        if (view->Entity().Answers(Rule::CanMoveOnConveyor)) {
            moves.Add(view->React(view->Conveyor(playView, start, end)));
        } else if (view->Entity().Has(Trait::Conveyor)) {
            view->OnUpdate(tile, view->Entity(), Layer::END);
        }
    }
    return moves.End();
}

Task<> TileView::OnHitEntity(PlayGameView& playView, board::Tile& hitTile, Entity& entity, HitType hitType) {
    EntityView* const view = GetEntityView(entity);
    if (view) return view->React(view->OnHit(playView, hitTile, entity, hitType));
    EditorLogger::LogWarning(
        fmt::format("OnHitEntity: Entity Not Found: {}, {}", entity.ToString(), hitTile.ToString()));
    return {};
}

Task<> TileView::DestroyEntityViewAsync(PlayGameView& playView, Entity& entity, Ignored ignored) {
    EntityView* const view = GetEntityView(entity);
    if (!view) {
        EditorLogger::LogWarning("DestroyEntityView: NOT FOUND: " + entity.ToString());
        return {};
    }
    // The others are told while the view is still listed, so they can still find it by its entity.
    for (EntityView* other : Views(entityViews)) {
        if (other != view) other->OnDestroyOtherEntity(*tile, entity);
    }
    // One of the reactions above may have removed the view already; then it must not be broken
    // again here.
    if (!RemoveFromList(*view)) return {};
    ViewHolder breaking(view);
    // No list has the view any more, so the holder moves into the continuation and keeps it until
    // the reaction has ended. The plain pointer is still good after the move, whichever argument
    // is evaluated first.
    return Then(view->React(view->OnDestroyEntity(playView, ignored)), [breaking = std::move(breaking)] {});
}

Task<> TileView::OnBeforeMoveClimber(board::Tile& from, board::Tile& nextTile) {
    TaskGroup reactions;
    for (EntityView* view : Views(entityViews))
        reactions.Add(view->React(view->OnBeforeMoveClimber(from, nextTile)));
    return reactions.End();
}

Task<> TileView::HideEntityViews(HideReason reason) {
    const Views hidden = Select([](const Entity& entity) { return entity.Answers(Rule::CanBeHidden); });
    // All change lists before the first reaction starts, so that a reaction already sees the tile
    // without them. GetEntityView by entity still finds them.
    RemoveEntityViews(hidden);
    hideEntityViews.insert(hideEntityViews.end(), hidden.begin(), hidden.end());
    TaskGroup reactions;
    for (EntityView* view : hidden)
        reactions.Add(view->React(view->OnHide(*this, reason)));
    return reactions.End();
}

Task<> TileView::RestoreHideEntityViews(HideReason reason) {
    // Everything hidden comes back, whatever reason it was hidden for. The views go to the end of
    // the list: from A, B, C with B hidden and restored comes A, C, B. The exchange empties the
    // hidden list first, so no view is in both.
    const Views restored = std::exchange(hideEntityViews, {});
    entityViews.insert(entityViews.end(), restored.begin(), restored.end());
    TaskGroup reactions;
    for (EntityView* view : restored)
        reactions.Add(view->React(view->OnRestore(*this, reason)));
    return reactions.End();
}

void TileView::Shrink(TileCallback onTileComplete) {
    Sequence shrinking;
    // All are inserted at time 0 and shrink together: three pieces take 0.3 seconds, not 0.9.
    for (const EntityView* view : GetCanMoveEntityView())
        shrinking.Insert(0, ScaleTo(view->Object(), 0, 0.3));
    // The tile is read when the sequence completes, so after an OnUpdateTile in between the
    // callback gets the newer one.
    shrinking.SetTarget(Object()).OnComplete([this, done = std::move(onTileComplete)] { done(*tile); });
}

// Only views that can move grow, the same choice that Shrink makes.
Task<> TileView::Enlarge() {
    TaskGroup reactions;
    for (EntityView* view : GetCanMoveEntityView())
        reactions.Add(view->React(view->Enlarge()));
    return reactions.End();
}

}  // namespace board
