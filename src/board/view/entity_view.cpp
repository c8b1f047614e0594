/*
 * Carries the picture of an entity through one use out of the pool. OnCreate binds the entity and
 * its move strategy, then picks the setup for the draw mode; DestroySelf ends both motion and
 * tasks and gives the object back. Moves are passed on to the strategy, while reactions are tweens
 * on the view's own object. Start and React run tasks in a scope that belongs to the current use,
 * so a waiting caller is released even when the view goes first.
 */
#include "board/view/entity_view.h"

#include "board/model/rules/editor_logger.h"
#include "board/view/play_game_view.h"
#include "board/view/utility/material_cache_manager.h"
#include "engine/core/scope_guards.h"
#include "engine/core/tasks/completion_source.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/box_collider.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "resources/pool/pool.h"

#include <cmath>

#include <fmt/format.h>

namespace board {

using namespace engine;

namespace {

constexpr double scaleSeconds = 0.3;
constexpr Vec3 rest;

// Carries no data: only the fact that a reaction has ended matters to the waiter.
struct Over {};

// Tells `over` how the reaction ended, also when it is ended from outside.
Task<> Report(Task<> reaction, CompletionSource<Over> over) {
    // The guard also runs when the suspended coroutine is destroyed along with its scope. Without
    // it the caller in WaitFor would wait forever.
    const ScopeExit atEnd([&over] { over.SetResult({}); });
    try {
        co_await reaction;
    } catch (...) {
        over.SetError(std::current_exception());
    }
}

// Takes its own copy of the source, so the wait doesn't hang on the view or its scope.
Task<> WaitFor(CompletionSource<Over> over) {
    co_await over.Completion();
}

// Lists components from the parent down. Without effects it takes at most one T from an object.
template <typename T>
std::vector<T*> FindComponentsInChildren(const SceneObject& object, bool exceptEffects) {
    if (!exceptEffects) return object.AllBelow<T>();
    std::vector<T*> found;
    const auto visit = [&found](const auto& self, const SceneObject& visited) -> void {
        // Returning here cuts off the whole branch, so children of an effect are spared even if
        // their own names lack the mark. This holds for the root as well.
        if (visited.Name().find("[Effect]") != std::string::npos) return;
        if (T* const component = visited.Get<T>()) found.push_back(component);
        for (const SceneObject* child : visited.Children())
            self(self, *child);
    };
    visit(visit, object);
    return found;
}

}  // namespace

// Runs before any OnCreate. Objects that are hung below the view later are not in these lists, so
// ResetRenderers and SetMaterial don't reach them.
void EntityView::WhenCreated() {
    renderers = FindComponentsInChildren<Drawable>(Object(), CacheRenderersExceptEffect());
    sprites = FindComponentsInChildren<SpriteDrawer>(Object(), CacheSpriteRenderersExceptEffect());
}

void EntityView::OnCreate(Tile* tile, board::Entity& newEntity, board::DrawMode mode, Layer visibleMaxLayer,
                          std::unique_ptr<IEntityMoveStrategy> strategy) {
    entity = &newEntity;
    drawMode = mode;
    moveStrategy = std::move(strategy);
    // The strategy gets the view itself, so entity and mode have to be set by now.
    if (moveStrategy) moveStrategy->OnCreate(*this, tile);
    switch (mode) {
        case DrawMode::GAME:
            return OnCreateInGame();
        case DrawMode::MISSION:
        case DrawMode::MISSION_FOR_PLACEMENT:
            return OnCreateInMission();
        case DrawMode::EDITOR:
            return OnCreateInEditor(visibleMaxLayer);
        case DrawMode::EDITOR_FOR_PLACEMENT:
            return OnCreateInEditorForPlacement();
    }
}

void EntityView::OnCreateInGame() {
    ResetEntityView();
    ResetRenderers("Game");
    SetMaterial(MaskMaterial::game);
}

void EntityView::OnCreateInMission() {
    ResetEntityView();
}

void EntityView::OnCreateInEditor(Layer visibleMaxLayer) {
    ResetEntityView();
    RedrawEditorMode(visibleMaxLayer);
    ResetRenderers("Game");
    SetMaterial(MaskMaterial::editor);
}

// Doesn't go through ResetEntityView, which would take away the collider that makes the view
// pickable and put it on another layer.
void EntityView::OnCreateInEditorForPlacement() {
    Object().ResetPlace();
    Object().GetOrAdd<BoxCollider>().SetSize({60, 60});
    ResetRenderers("Tool");
    SetMaterial(MaskMaterial::free);
    Object().SetLayerBelow("ToolView");
}

void EntityView::RedrawEditorMode(Layer visibleMaxLayer) {
    // An entity on exactly the visible layer still shows; only those above it are hidden.
    if (drawMode == DrawMode::EDITOR) Object().SetActive(visibleMaxLayer >= entity->Layer());
}

std::string EntityView::GetDisplayText() const {
    std::string text = fmt::format("{}\n", Name(entity->Index()));
    const auto add = [&text](const char* what, int value) {
        text += fmt::format(" - {} : {}\n", what, value);
    };
    // As gives null for an entity without that trait, and its line is then left out.
    if (const IColor* const colored = entity->As<IColor>()) add("color", colored->Color().Value());
    if (const IDurability* const durable = entity->As<IDurability>())
        add("durability", durable->Durability());
    if (entity->DisplayType() != 0) add("DisplayType", entity->DisplayType());
    if (const std::string comment = entity->GetTooltipComment(); !comment.empty()) text += comment + '\n';
    return text;
}

void EntityView::ResetEntityView() {
    Object().ResetPlace();
    // Its last use may have been in the palette.
    if (BoxCollider* const collider = Object().Get<BoxCollider>()) collider->Destroy();
    Object().SetLayerBelow("EntityView");
}

void EntityView::ResetRenderers(const std::string& sortingLayer) {
    for (Drawable* renderer : renderers)
        renderer->SetSortingLayer(sortingLayer);
}

void EntityView::SetMaterial(std::string_view materialName) {
    for (SpriteDrawer* sprite : sprites)
        ApplyMaterial(materialName, *sprite);
}

void EntityView::DestroySelf() {
    // Emptied before OnDestroy runs, so whatever that sets off finds a view without a strategy.
    // Moves still in a call hold their own share of it.
    if (const auto strategy = std::move(moveStrategy)) strategy->OnDestroy();
    // Those who waited for a reaction go on when the view is in its pool already.
    const auto ending = std::move(tasks);
    // Effects that hang on it.
    for (SceneObject* child : Object().Children()) {
        const auto* const pooled = child->Get<resources::Recycler>();
        // Only children that are themselves pooled and in use go back on their own. The fixed
        // parts of the template stay with the view.
        if (pooled && pooled->State() == resources::RecycleState::Occupied)
            resources::Pool::AbandonImmediate(*child);
    }
    resources::Pool::AbandonImmediate(Object());
}

// -- motion

void EntityView::BeforeGameUpdate(PlayGameView& playView, TileView& tileView) {
    if (const auto strategy = moveStrategy) strategy->BeforeGameUpdate(playView, tileView);
}

void EntityView::AfterGameUpdate(PlayGameView& playView, TileView& tileView) {
    if (moveStrategy) moveStrategy->AfterGameUpdate(playView, tileView);
}

Task<> EntityView::Move(PlayGameView& playView, Tile& start, Tile& end, MovingReason reason) {
    // The local share keeps the strategy alive until the call returns, even if the view is
    // destroyed within it. Without a strategy the empty task holds up nobody.
    const auto strategy = moveStrategy;
    return strategy ? strategy->Move(playView, start, end, reason) : Task<>();
}

Task<> EntityView::MoveWithDirection(Vec2 direction, MovingReason reason) {
    const auto strategy = moveStrategy;
    return strategy ? strategy->MoveWithDirection(direction, reason) : Task<>();
}

Task<> EntityView::Conveyor(PlayGameView& playView, Tile& start, Tile& end) {
    const auto strategy = moveStrategy;
    return strategy ? strategy->Conveyor(playView, start, end) : Task<>();
}

// The strategy stays in place afterwards, so DestroySelf will call OnDestroy on it again: a
// strategy has to bear being ended twice.
void EntityView::StopMove() {
    const auto strategy = moveStrategy;
    if (!strategy) return;
    entity->SetIsMoving(false);
    strategy->OnDestroy();
}

board::MovingState EntityView::MovingState() const {
    // A view that can't move counts as having arrived.
    return moveStrategy ? moveStrategy->MovingState() : MovingState::FINISHED;
}

// -- reactions

Task<> EntityView::Enlarge() {
    // Only x and y go to the middle of the tile; the depth is kept.
    Object().SetLocalPosition({0, 0, Object().LocalPosition().z});
    Object().SetLocalScale(0);
    co_await ScaleTo(Object(), 1, scaleSeconds);
}

Task<> EntityView::Shrink() {
    co_await ScaleTo(Object(), 0, scaleSeconds);
}

// The slide ends at the local origin, so the view has to hang under its new tile already. Between
// tiles that aren't adjacent nothing crosses the board: the view grows anew in its new place.
Task<> EntityView::OnMoveEntity(Tile& fromTile, Tile& toTile) {
    if (Tile::IsAdjacent(fromTile, toTile)) {
        co_await MoveLocal(Object(), rest, scaleSeconds);
    } else {
        co_await Enlarge();
    }
}

Task<> EntityView::OnHide(TileView&, HideReason) {
    co_await Shrink();
    // Comes after the shrinking, which would otherwise not be seen. OnRestore goes the other way
    // round: active first, then growing from the zero scale left here.
    Object().SetActive(false);
}

Task<> EntityView::OnRestore(TileView&, HideReason) {
    Object().SetActive(true);
    return Enlarge();
}

Task<> EntityView::OnAchieveMission(PlayGameView&, Vec3 goalPosition, Tile&, board::Entity*) {
    // The goal lies outside the tile, hence world coordinates here and not local ones.
    co_await MoveWorld(Object(), goalPosition, 1);
}

// -- directed pictures

void EntityView::SetRotation(SceneObject& object, Direction direction) {
    // Turns direction numbers into quarter turns: 6 gives 0 degrees, 4 gives (6 - 4) / 2 = 1 and
    // so 90, 2 gives 180, and 0 gives 270.
    const int64_t quarters = (6 - static_cast<int64_t>(direction)) / 2;
    object.SetLocalAngles({0, 0, 90 * static_cast<float>(quarters % 4)});
    const Vec3 scale = object.LocalScale();
    // SetMirror may have left negative factors, which would flip the turned picture. The size
    // itself is kept.
    object.SetLocalScale({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

// Sets scale and angle outright, so repeated calls don't add up. With scales of 2, right to down
// has signs -1 and 1 and gives (-2, 2, 1) at 0 degrees.
void EntityView::SetMirror(SceneObject& curve, Direction input, Direction output, float scaleX,
                           float scaleY) const {
    const MirrorTable table = GetMirrorDirections();
    const auto found = table.find({input, output});
    if (found == table.end())
        return EditorLogger::LogWarning(
            fmt::format("Direction Not Found: {}, {}", Name(input), Name(output)));
    const Mirror& mirror = found->second;
    curve.SetLocalScale({mirror.signX * scaleX, mirror.signY * scaleY, 1});
    curve.SetLocalAngles({0, 0, mirror.angle});
}

bool EntityView::IsStraight(Direction input, Direction output) {
    // True when the numbers differ by a multiple of 4, as 6 and 2 do, but 4 and 2 don't. Equal
    // directions count as straight too.
    return (static_cast<int64_t>(input) - static_cast<int64_t>(output)) % 4 == 0;
}

// Both orders of a pair are listed because the path runs the other way. For down to left the flip
// makes right to down of the drawn curve, and the turn by -90 then makes that down to left.
MirrorTable EntityView::GetMirrorDirections() const {
    using enum Direction;
    return {
        {{LEFT, DOWN}, {1, 1, 0}},   {{LEFT, UP}, {1, -1, 0}},    {{DOWN, LEFT}, {-1, 1, -90}},
        {{DOWN, RIGHT}, {1, 1, 90}}, {{RIGHT, DOWN}, {-1, 1, 0}}, {{RIGHT, UP}, {-1, -1, 0}},
        {{UP, LEFT}, {-1, -1, 90}},  {{UP, RIGHT}, {1, -1, -90}},
    };
}

// -- tasks

void EntityView::Start(Task<> task) {
    // A task that has already failed is still handed on, so that its error reaches the scope
    // instead of being lost.
    if (task.IsDone() && !task.Error()) return;
    // DestroySelf takes the scope away, so the next use of a pooled view starts with a new one.
    if (!tasks) tasks = std::make_unique<TaskScope>(Object().Name());
    tasks->Run(std::move(task));
}

// Splits the reaction in two: Report runs in the view's scope and ends with it, while WaitFor is
// left to the caller. Both share one source. A finished reaction is returned as it is, with any
// error it holds.
Task<> EntityView::React(Task<> reaction) {
    if (reaction.IsDone()) return reaction;
    const CompletionSource<Over> over;
    Start(Report(std::move(reaction), over));
    return WaitFor(over);
}

}  // namespace board
