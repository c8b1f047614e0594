/*
 * Keeps the views of tiles, entities and camera areas in step with the board that the inspector's
 * controller holds. Reports of edits put tile indices and entities into changedTiles and
 * changedEntities; Settle then makes and removes entity views and redraws the tiles concerned. A
 * load drops the tile views, gets one for each created tile and then fits the board into the
 * window. tileViewList is indexed by Tile::Index(), so tiles must be reported in index order. Each
 * frame the fit follows the window size and the small map is shown or hidden.
 */
#include "tools/editor/board/edit_game_view.h"

#include "board/level/model/global_settings.h"
#include "board/model/rules/editor_logger.h"
#include "board/view/entity_view.h"
#include "board/view/tile_debug_view.h"
#include "board/view/tile_view.h"
#include "board/view/view_factory.h"
#include "engine/core/console.h"
#include "engine/core/enum_names.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "resources/pool/pool.h"
#include "tools/editor/board/active_key_scroll_rect.h"
#include "tools/editor/board/camera_view.h"
#include "tools/editor/board/mini_map_canvas.h"
#include "tools/editor/board/raycast_utility.h"
#include "tools/editor/inspector/edit_inspector.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {

using namespace board;
using engine::Vec2;

void EditGameView::Initialize(EditInspector& inspector, MiniMapCanvas& miniMap) {
    editInspector = &inspector;
    miniMapCanvas = &miniMap;
}

EditGameController* EditGameView::Controller() const {
    return editInspector ? editInspector->Controller() : nullptr;
}

Vec2 EditGameView::GetTilePosition(float x, float y) const {
    const IGameInitializer& game = Controller()->Initializer();
    return {game.TileWidth() * x, game.TileHeight() * y};
}

Tile* EditGameView::RaycastTile() const {
    const engine::SceneObject* const hit = RaycastUtility::GetRaycastHit(boardArea->Viewport(), "TileView");
    return hit && hit->IsBelow(*tileParent) ? &hit->Get<TileView>()->Tile() : nullptr;
}

EntityView* EditGameView::TopViewOn(const Tile& tile) const {
    EntityView* top = nullptr;
    for (const Entity* entity : tile.Entities()) {
        const IRect* const rect = entity->As<IRect>();
        // A piece with an IRect may cover this tile while its view belongs to the tile at its own
        // X and Y, so the view is looked up there.
        const Tile* const root = rect ? Controller()->GetTile(rect->X(), rect->Y()) : &tile;
        EntityView* const view = root ? GetTileView(*root).GetEntityView(*entity) : nullptr;
        if (view && view->Object().IsActive() && (!top || entity->Layer() > top->Entity().Layer()))
            top = view;
    }
    return top;
}

bool EditGameView::IsScrolling() const {
    return boardArea->IsKeyHeld();
}

// -- layers

void EditGameView::LayerUp() {
    // With layers A, B and C and the limit at C, each call lowers it: first to B, then to A, and
    // there it stays.
    const auto shown = layers.find(visibleMaxLayer);
    if (shown != layers.end() && shown != layers.begin()) ShowLayersUpTo(*std::prev(shown));
}

void EditGameView::LayerDown() {
    if (const auto next = layers.upper_bound(visibleMaxLayer); next != layers.end()) ShowLayersUpTo(*next);
}

void EditGameView::ShowLayersUpTo(Layer layer) {
    visibleMaxLayer = layer;
    engine::Console::Write(
        engine::ConsoleEntry::Log,
        fmt::format("<color=lime>visibleMaxLayer Changed: {0}</color>", engine::EnumName(layer)));
    UpdateAllEntities();
}

// Runs at the start of Settle and puts the limit back to the topmost layer in use. wasHiding is
// read before the set is cleared, as it compares with the old topmost layer.
void EditGameView::CalculateLayers() {
    const bool wasHiding = !layers.empty() && visibleMaxLayer < *layers.rbegin();
    layers.clear();
    for (const Tile* tile : Controller()->Tiles()) {
        for (const Entity* entity : tile->Entities())
            layers.insert(entity->Layer());
    }
    visibleMaxLayer = layers.empty() ? Layer::NONE : *layers.rbegin();
    // Settle redraws only changed tiles and their neighbours, so layers hidden elsewhere must be
    // shown here.
    if (wasHiding) UpdateAllEntities();
}

void EditGameView::ShowCoordinate() {
    for (const TileView* tileView : tileViewList)
        tileView->DebugView()->ActivateCoordinateText(!tileView->DebugView()->IsActiveCoordinateText());
}

void EditGameView::UpdateAllEntities() {
    for (TileView* tileView : tileViewList)
        tileView->UpdateAllEntities(visibleMaxLayer);
}

// Only reports each entity as changed; the views are replaced in the next Settle, by MatchViews.
void EditGameView::ShowAnew() {
    for (TileView* tileView : tileViewList) {
        for (Entity* entity : OwnEntitiesOf(tileView->Tile()))
            OnUpdateEntity(tileView->Tile(), entity);
    }
}

// -- what the board reports

void EditGameView::OnLoadStarted() {
    for (TileView* tileView : std::exchange(tileViewList, {}))
        tileView->DestroySelf();
    // The noted indices and entities belong to the old board and must not reach Settle.
    changedTiles.clear();
    changedEntities.clear();
}

void EditGameView::OnCreateTile(Tile& tile) {
    auto& tileView = *resources::Pool::GetItem<TileView>("Tile", tileParent);
    tileView.Object().SetLocalScale(1);
    tileView.OnCreate(tile, GetTilePosition(static_cast<float>(tile.X()), static_cast<float>(tile.Y())),
                      DrawMode::EDITOR);
    tileViewList.push_back(&tileView);
    NoteChange(tile);
}

void EditGameView::OnLoadCompleted() {
    AdjustTileParentPosition();
    if (auto* const cameras = Controller()->GetGlobalSetting<CameraGlobalSetting>(GlobalSettingIndex::CAMERA))
        OnUpdateCamera(*cameras);
    else
        KeepCameraViews(0);
    OnTilesReplaced.Call();
}

void EditGameView::OnUpdateEntity(Tile& tile, Entity* entity) {
    changedEntities.insert(entity);
    NoteChange(tile);
}

// The entity needs no note: once it no longer stands on the tile, MatchViews removes its view.
engine::Task<> EditGameView::OnDestroyEntity(Tile& tile, Entity&, Ignored) {
    NoteChange(tile);
    return {};
}

void EditGameView::NoteChange(const Tile& tile) {
    changedTiles.insert(tile.Index());
    AskToSettle();
}

void EditGameView::Settle() {
    if (changedTiles.empty()) return;
    CalculateLayers();
    // Holds each index once, though the surroundings of changed tiles overlap; a change at (4, 4)
    // covers x and y from 3 to 5.
    std::set<int> redrawn;
    for (TileView* tileView : tileViewList) {
        const Tile& tile = tileView->Tile();
        // MatchViews must stay first: it has to run for every tile, and behind the changedTiles
        // test it would be skipped for just the changed ones.
        if (!MatchViews(*tileView) && !changedTiles.contains(tile.Index())) continue;
        // Shapes that join look at their neighbours.
        for (const Tile* near : Controller()->GetRectAreaTiles(tile.X() - 1, tile.Y() - 1, 3, 3)) {
            if (near) redrawn.insert(near->Index());
        }
    }
    for (const int index : redrawn) {
        TileView& tileView = *tileViewList[static_cast<size_t>(index)];
        tileView.OnUpdateTile(tileView.Tile(), DrawMode::EDITOR);
        tileView.UpdateAllEntities(visibleMaxLayer);
    }
    // Cleared before the listeners are called, so a change they report is not wiped.
    changedTiles.clear();
    changedEntities.clear();
    OnEntityChanged.Call();
}

// Compares views with entities by address. A view goes when its entity has left or is in
// changedEntities; the second loop then makes a view for each entity without one, so an updated
// entity gets a new view.
bool EditGameView::MatchViews(TileView& tileView) {
    const std::vector<Entity*> standing = OwnEntitiesOf(tileView.Tile());
    bool hasChanged = false;
    for (EntityView* view : TileView::Views(tileView.EntityViews())) {
        if (std::ranges::count(standing, &view->Entity()) && !changedEntities.contains(&view->Entity()))
            continue;
        tileView.DestroyEntityView(*view);
        hasChanged = true;
    }
    for (Entity* entity : standing) {
        if (tileView.GetEntityView(*entity) || !HasView(*entity)) continue;
        tileView.AddEntityView(
            ViewFactory::CreateEntityView(&tileView.Tile(), *entity, DrawMode::EDITOR, visibleMaxLayer));
        hasChanged = true;
    }
    return hasChanged;
}

bool EditGameView::HasView(const Entity& entity) {
    const std::string name = ViewFactory::TemplateNameOf(entity);
    if (GetScene().Assets().templates.Contains(name)) return true;
    // insert tells whether the name is new, so a missing template is logged once and not at each
    // Settle.
    if (kindsWithoutView.insert(name).second) EditorLogger::LogError("The editor has no view for " + name);
    return false;
}

// -- the window on the board

// A board that is smaller than the window stands in its middle.
void EditGameView::AdjustTileParentPosition() {
    const Vec2 tile = GetTilePosition(1, 1),
               whole = GetTilePosition(static_cast<float>(Controller()->Width()),
                                       static_cast<float>(Controller()->Height()));
    fittedSize = boardArea->Viewport().Size();
    const Vec2 size{std::max(whole.x, fittedSize.x), std::max(whole.y, fittedSize.y)};
    boardArea->Content()->SetSize(size);
    // Tile positions are centres, hence the added tile before halving. With tiles 100 wide, a
    // board 500 wide and a window 800 wide, x is (800 - 500 + 100) / 2 = 200, and the board spans
    // 150 to 650.
    tileParent->SetLocalPosition((size - whole + tile) / 2);
}

void EditGameView::OnUpdateCamera(CameraGlobalSetting& setting) {
    // Gives cameraList one view per area first, so the index below stays in range.
    KeepCameraViews(setting.Details().size());
    for (size_t index = 0; const CameraDetailParameter& area : setting.Details()) {
        // Limits are inclusive tile numbers and positions are tile centres: 2 to 4 becomes 1.5 to
        // 4.5, three tiles wide.
        const Vec2 from = GetTilePosition(static_cast<float>(area.x.min) - 0.5f,
                                          static_cast<float>(area.y.min) - 0.5f),
                   to = GetTilePosition(static_cast<float>(area.x.max) + 0.5f,
                                        static_cast<float>(area.y.max) + 0.5f);
        cameraList[index++]->SetRect({from.x, from.y, to.x - from.x, to.y - from.y});
    }
}

void EditGameView::KeepCameraViews(size_t count) {
    for (; cameraList.size() > count; cameraList.pop_back())
        resources::Pool::AbandonImmediate(cameraList.back()->Object());
    while (cameraList.size() < count) {
        cameraList.push_back(resources::Pool::GetItem<CameraView>("Camera", cameraParent));
        cameraList.back()->Initialize(static_cast<int>(cameraList.size()) - 1);
    }
}

void EditGameView::LateEachFrame() {
    if (!Controller()) return;
    if (boardArea->Viewport().Size() != fittedSize) AdjustTileParentPosition();
    UpdateMiniMapArea();
}

void EditGameView::UpdateMiniMapArea() {
    const Vec2 content = boardArea->Content()->Size();
    // When the content is no larger than the window there is nothing to scroll, so the map stays
    // hidden.
    const bool isWanted = IsScrolling() && content != fittedSize;
    miniMapCanvas->Object().SetActive(isWanted);
    if (!isWanted) return;
    // For content 2000 wide and a window 500 wide, share.x is 0.25; a scroll fraction of 1 gives
    // from.x 0.75, so the frame ends at the board's edge.
    const Vec2 share{fittedSize.x / content.x, fittedSize.y / content.y},
        from = boardArea->Fraction() * (Vec2{1, 1} - share);
    miniMapCanvas->SetMiniMapArea(*Controller(), {from.x, from.y, share.x, share.y});
}

void EditGameView::Describe(engine::Fields& fields) {
    fields.Add("board", boardArea).Add("tileParent", tileParent).Add("cameraParent", cameraParent);
}

}  // namespace tools
