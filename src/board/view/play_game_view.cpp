/*
 * Builds and takes down the views of a board and passes the controller's reports on to them.
 * Initialize finds the scene objects first; OnCreateTile then appends one tile view after another,
 * and the entity reports look theirs up by the tile's index, so tiles have to be reported in the
 * order of their indices. BeforeGameUpdate and AfterGameUpdate go through the same list, and tasks
 * that nobody waits for run in a scope that ClearAll ends.
 */
#include "board/view/play_game_view.h"

#include "board/model/grid/rect.h"
#include "board/view/view_factory.h"
#include "engine/scene/drawing/clip_area.h"
#include "foundation/diagnostics/debugger.h"
#include "resources/pool/pool.h"

#include <fmt/format.h>

namespace board {

using namespace engine;

void PlayGameView::Initialize(PlayGameController& newController) {
    controller = &newController;
    cameraOffset = Object().Find("CameraOffset");
    tileParent = cameraOffset->Find("Tiles");
    effectParent = cameraOffset->Find("Effects");
    mask = cameraOffset->Find("GameSpriteMask")->Get<SpriteMask>();
    if (!missionParent) missionParent = Object().Find("Missions");
    previousBoardArea.reset();
    // Last, since it needs the scene objects found above to clear what an earlier play has left
    // below them.
    ClearAll();
}

void PlayGameView::ClearAll() {
    // Those first who would still do something with the views.
    tasks.reset();
    // The list is emptied before the views go, so a lookup made meanwhile finds none of them.
    for (TileView* tileView : std::exchange(tileViewList, {}))
        tileView->DestroySelf();
    for (MissionView* missionView : std::exchange(missionViews, {}))
        missionView->DestroySelf();
    // Still null when ClearAll comes before the first Initialize; then there is nothing below it
    // to clear.
    if (!cameraOffset) return;
    // What flies over the board or burns out on it.
    for (EntityView* view : cameraOffset->AllBelow<EntityView>())
        view->DestroySelf();
    for (SceneObject* effect : effectParent->Children())
        resources::Pool::AbandonImmediate(*effect);
}

void PlayGameView::Start(Task<> task) {
    // A task that has already failed is run all the same, so that its error reaches the scope.
    if (task.IsDone() && !task.Error()) return;
    if (!tasks) tasks = std::make_unique<TaskScope>("play view");
    tasks->Run(std::move(task));
}

// -- places

Vec2 PlayGameView::TileSize() const {
    return {controller->Initializer().TileWidth(), controller->Initializer().TileHeight()};
}

Vec3 PlayGameView::GetTilePosition(const Tile& tile) const {
    // The half leads from the tile's corner to its middle: with tiles of 100 by 100, tile (2, 3)
    // is at (250, 350).
    const Vec2 middle{static_cast<float>(tile.X()) + 0.5f, static_cast<float>(tile.Y()) + 0.5f};
    return middle * TileSize();
}

BoardArea PlayGameView::GetBoardArea() const {
    // Starts inside out, so that the first tile to be seen sets all four limits. If there is none,
    // it stays so, with minX at the width and maxX at 0.
    BoardArea area{controller->Width(), 0, controller->Height(), 0};
    for (const Tile* tile : controller->Tiles()) {
        if (!tile->CanShow(DrawMode::GAME)) continue;
        area = {std::min(area.minX, tile->X()), std::max(area.maxX, tile->X()),
                std::min(area.minY, tile->Y()), std::max(area.maxY, tile->Y())};
    }
    return area;
}

Vec3 PlayGameView::GetCenterVector() const {
    // BoardCenter gives the shift that brings the middle to the origin; turned round, that is the
    // middle itself.
    return -BoardCenter({});
}

// -- views

EntityView* PlayGameView::GetEntityView(const Tile& tile, const Entity& entity) const {
    const TileView* const tileView = GetTileView(tile);
    return tileView ? tileView->GetEntityView(entity) : nullptr;
}

std::vector<EntityView*> PlayGameView::GetEntityViews(EntityIndex index) const {
    std::vector<EntityView*> found;
    for (const TileView* tileView : tileViewList) {
        std::ranges::copy_if(tileView->EntityViews(), std::back_inserter(found),
                             [index](const EntityView* view) { return view->Entity().Index() == index; });
    }
    return found;
}

MissionView* PlayGameView::GetMissionView(const Mission& mission) const {
    const auto found =
        std::ranges::find(missionViews, &mission, [](const auto* view) { return &view->Mission(); });
    return found == missionViews.end() ? nullptr : *found;
}

EntityView& PlayGameView::CreateEntityView(Tile* tile, Entity& entity) {
    return ViewFactory::CreateEntityView(tile, entity, DrawMode::GAME, Layer::END,
                                         CreateEntityMoveStrategy());
}

// -- the board is there, and changes

void PlayGameView::OnCreateTile(Tile& tile) {
    TileView* const view = resources::Pool::GetItem<TileView>("Tile", tileParent);
    SceneObject& object = view->Object();
    object.ResetPlace();
    // The size of the list is the index that this view is about to get.
    object.SetName(fmt::format("{}", tileViewList.size()));
    object.SetLayer("TileView");
    view->AddColliderIfNull(TileSize());
    view->OnCreate(tile, GetTilePosition(tile), DrawMode::GAME);
    tileViewList.push_back(view);
}

void PlayGameView::OnCreateEntity(Tile& tile, Entity& entity) {
    TileView* const tileView = GetTileView(tile);
    if (!tileView) return;
    EntityView& view = CreateEntityView(&tile, entity);
    tileView->AddEntityView(view);
    if (view.IsRequireAdjacentUpdateOnCreate()) SendUpdateToAdjacentEntityView(tile, entity.Layer());
}

void PlayGameView::OnUpdateEntity(Tile& tile, Entity* entity) {
    TileView* const tileView = GetTileView(tile);
    if (tileView && entity) tileView->UpdateEntityView(*entity, Layer::END);
}

void PlayGameView::OnAddEntity(Tile& origin, Tile& extra, Entity& entity) {
    EntityView* const view = GetEntityView(origin, entity);
    TileView* const extraView = GetTileView(extra);
    if (view && extraView) extraView->AddEntityViewWithoutChangeParent(*view);
}

Task<> PlayGameView::OnDestroyEntity(Tile& tile, Entity& entity, Ignored ignored) {
    // Outside the camera's area the effect is left out, whatever the caller asked for.
    if (!controller->IsInsideCurrentCamera(tile)) ignored = ignored | Ignore::Effect;
    TileView* const tileView = GetTileView(tile);
    if (!tileView) {
        foundation::Debugger::Assert(false,
                                     fmt::format("Cannot find tile view: ({}, {})", tile.X(), tile.Y()));
        return {};
    }
    if (const IRect* const rect = entity.As<IRect>()) {
        // The other tiles that the rect covers list the same view. They let go of it here, before
        // the tile's own view destroys it.
        for (const Tile* covered : RectExtension::GetTiles(*rect, *controller)) {
            TileView* const coveredView = GetTileView(*covered);
            if (coveredView && coveredView != tileView) coveredView->RemoveFromList(entity);
        }
    }
    const EntityView* const view = tileView->GetEntityView(entity);
    if (view && view->IsRequireAdjacentUpdateOnDestroy())
        SendUpdateToAdjacentEntityView(tile, entity.Layer());
    return tileView->DestroyEntityViewAsync(*this, entity, ignored);
}

void PlayGameView::SendUpdateToAdjacentEntityView(const Tile& tile, Layer layer) {
    using enum Direction;
    for (const Direction direction : {UP, DOWN, LEFT, RIGHT, UP_LEFT, UP_RIGHT, DOWN_LEFT, DOWN_RIGHT}) {
        Tile* const neighbour = tile.Neighbor(direction);
        if (neighbour) OnUpdateEntity(*neighbour, neighbour->GetEntity(layer));
    }
}

void PlayGameView::BeforeGameUpdate() {
    // By index and with the size read anew, as a call here may wake waiting code that changes the
    // list.
    for (size_t i = 0; i < tileViewList.size(); ++i)
        tileViewList[i]->BeforeGameUpdate(*this);
    // Started after the views have had their turn, so IsFrameUsedUp measures only what follows.
    updateTime.Restart();
}

void PlayGameView::AfterGameUpdate() {
    for (size_t i = 0; i < tileViewList.size(); ++i)
        tileViewList[i]->AfterGameUpdate(*this);
}

bool PlayGameView::IsFrameUsedUp() const {
    // Two frames at 60 a second: 2 / 60 = 0.033 seconds.
    constexpr double twoFrames = 0.033;
    return updateTime.ElapsedSeconds() > twoFrames;
}

}  // namespace board
