#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"
#include "tools/editor/level/edit_game_controller.h"

#include <set>

namespace board {
class EntityView;
class TileView;
}  // namespace board

namespace tools {

class ActiveKeyScrollRect;
class CameraView;
class EditInspector;
class MiniMapCanvas;

// Draws the board that is edited. One edit reports many things, in no tidy order, so the reports only say
// where to look: before the next picture the views are made to match what then stands on the tiles.
class EditGameView final : public engine::Component, public IEditGameView {
public:
    void Initialize(EditInspector& inspector, MiniMapCanvas& miniMap);

    EditInspector& Inspector() const { return *editInspector; }
    // None before the first level.
    EditGameController* Controller() const;
    const std::vector<board::TileView*>& TileViewList() const { return tileViewList; }
    board::TileView& GetTileView(const board::Tile& tile) const {
        return *tileViewList.at(static_cast<size_t>(tile.Index()));
    }
    engine::Vec2 GetTilePosition(float x, float y) const;
    // The one under the pointer, in the part of the board that is in sight; or none.
    board::Tile* RaycastTile() const;
    // The view that is drawn topmost there, or none.
    board::EntityView* TopViewOn(const board::Tile& tile) const;
    bool IsScrolling() const;

    // Hide the upper layers one by one, and show them again. Each edit shows all.
    void LayerUp();
    void LayerDown();
    void ShowCoordinate();
    void UpdateAllEntities();
    // Makes the views of all entities again.
    void ShowAnew();

    // After the views have caught up with a change; after all of them were made anew.
    engine::Listeners<> OnEntityChanged, OnTilesReplaced;

    void OnLoadStarted() override;
    void OnLoadCompleted() override;
    void OnCreateTile(board::Tile& tile) override;
    void OnUpdateTile(board::Tile& tile) override { NoteChange(tile); }
    void OnCreateEntity(board::Tile& tile, board::Entity&) override { NoteChange(tile); }
    void OnUpdateEntity(board::Tile& tile, board::Entity* entity) override;
    engine::Task<> OnDestroyEntity(board::Tile& tile, board::Entity&, board::Ignored) override;
    void OnAddEntity(board::Tile&, board::Tile& extra, board::Entity&) override { NoteChange(extra); }
    void OnUpdateCamera(board::CameraGlobalSetting& setting) override;

    void Settle() override;
    void LateEachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    void NoteChange(const board::Tile& tile);
    // True when it had to make or remove a view.
    bool MatchViews(board::TileView& tileView);
    bool HasView(const board::Entity& entity);
    void CalculateLayers();
    void ShowLayersUpTo(board::Layer layer);
    void AdjustTileParentPosition();
    void KeepCameraViews(size_t count);
    void UpdateMiniMapArea();

    ActiveKeyScrollRect* boardArea = nullptr;
    engine::SceneObject* tileParent = nullptr;
    engine::SceneObject* cameraParent = nullptr;
    EditInspector* editInspector = nullptr;
    MiniMapCanvas* miniMapCanvas = nullptr;
    std::vector<board::TileView*> tileViewList;
    std::vector<CameraView*> cameraList;
    std::set<board::Layer> layers;
    board::Layer visibleMaxLayer = board::Layer::END;
    std::set<std::string> kindsWithoutView;
    std::set<int> changedTiles;
    std::set<const board::Entity*> changedEntities;
    engine::Vec2 fittedSize;  // of the window, when the board was last placed in it
};

}  // namespace tools
