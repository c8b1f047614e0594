#pragma once

#include "board/model/controller/game_view.h"
#include "board/view/entity_view.h"

#include <span>
#include <vector>

namespace engine {
class SpriteDrawer;
class TextLabel;
}  // namespace engine

namespace board {

class TileDebugView;

// Draws a tile of the board and holds the views of the entities on it. What it tells the views, it tells
// those that are listed, in the order in which they came; hidden ones are kept apart.
class TileView : public engine::Component {
public:
    using Views = std::vector<EntityView*>;

    board::Tile& Tile() const { return *tile; }
    const Views& EntityViews() const { return entityViews; }

    // -- life
    virtual void OnCreate(board::Tile& newTile, engine::Vec3 position, DrawMode mode);
    virtual void OnUpdateTile(board::Tile& updatedTile, DrawMode mode);
    // Back to the pool with all its views.
    virtual void DestroySelf();

    bool CanShow(DrawMode mode) const { return tile->CanShow(mode); }

    // -- touches and the editor
    void AddColliderIfNull(engine::Vec2 size);
    void EnableCollider(bool enabled);
    // None outside the editor.
    TileDebugView* DebugView() const { return debugView; }
    // Of a template that has a label for it.
    bool IsCoordinateTextOn() const;
    void ShowCoordinateText(bool isOn, int x, int y);

    // -- its views. Nothing here is animated.
    void AddEntityView(EntityView& view, engine::KeepPlace keep = engine::KeepPlace::Local);
    // Hangs the view under this tile, where it is to be seen now. No list changes.
    void Carry(EntityView& view) { view.Object().SetParent(*displayParent, engine::KeepPlace::World); }
    void AddEntityViews(const Views& views, engine::KeepPlace keep = engine::KeepPlace::World);
    // For a view that stands under another tile and covers this one, too.
    void AddEntityViewWithoutChangeParent(EntityView& view) { entityViews.push_back(&view); }
    void RemoveEntityView(const EntityView& view) { std::erase(entityViews, &view); }
    // A hidden one stays hidden.
    void RemoveEntityView(const Entity& entity);
    void RemoveEntityViews(const Views& views);
    // Also from among the hidden ones. False when it is in neither list.
    bool RemoveFromList(const EntityView& view);
    bool RemoveFromList(const Entity& entity);
    // Takes the views of these entities off and gives those that there are.
    Views DetachEntityViews(std::span<Entity* const> entities);
    void DestroyEntityView(EntityView& view);
    void DestroyEntityView(const Entity& entity);
    void DestroyAllEntityViews();

    // Hidden ones are found last; by layer they aren't found.
    EntityView* GetEntityView(const Entity& entity) const;
    EntityView* GetEntityView(Layer layer) const;
    Views GetEntityViews(std::span<Entity* const> entities) const;
    Views GetCanMoveEntityView() const;
    Views GetCanMoveOnConveyorEntityView() const;
    // Where a view that comes from one tile starts, seen from the other. The next ones in a row, by their
    // order, start farther back.
    virtual engine::Vec3 GetLocalPosition(PlayGameView& playView, const board::Tile& startTile,
                                          const board::Tile& endTile, int order) const;
    // For what came to the tile without ever having been seen, such as a new piece from a creator.
    void CreateEntityViewsForNotExisting(PlayGameView& playView, const board::Tile& startTile);

    // -- what happens
    void UpdateEntityView(Entity& entity, Layer visibleMaxLayer);
    void UpdateAllEntities(Layer visibleMaxLayer);
    void BeforeGameUpdate(PlayGameView& playView);
    void AfterGameUpdate(PlayGameView& playView);
    void OnMatch(PlayGameView& playView, board::Tile& start, board::Tile& end);
    void OnMatchFailed(PlayGameView& playView, board::Tile& tappedTile);
    void OnMakeOtherEntity(board::Tile& madeOn, Entity& entity);
    void OnMoveFollower(board::Tile& from, board::Tile& nextTile);
    void OnStartMoveCamera();
    void OnEndMoveCamera();

    engine::Task<> MoveAsync(PlayGameView& playView, board::Tile& start, board::Tile& end,
                             MovingReason reason);
    engine::Task<> Conveyor(PlayGameView& playView, board::Tile& start, board::Tile& end);
    engine::Task<> OnHitEntity(PlayGameView& playView, board::Tile& hitTile, Entity& entity, HitType hitType);
    engine::Task<> DestroyEntityViewAsync(PlayGameView& playView, Entity& entity, Ignored ignored);
    engine::Task<> OnBeforeMoveClimber(board::Tile& from, board::Tile& nextTile);
    engine::Task<> HideEntityViews(HideReason reason);
    engine::Task<> RestoreHideEntityViews(HideReason reason);
    // What can move shrinks to nothing, or grows from it.
    void Shrink(TileCallback onTileComplete);
    engine::Task<> Enlarge();

    void Describe(engine::Fields& fields) override;

protected:
    engine::SpriteDrawer& Background() const { return *background; }

private:
    void CreateDebugView(DrawMode mode);
    void DestroyDebugView();
    Views Select(bool (*fits)(const Entity&)) const;

    board::Tile* tile = nullptr;
    Views entityViews;
    Views hideEntityViews;
    Views updating;  // the views of this frame's step, which may add and remove some
    engine::SceneObject* displayParent = nullptr;
    engine::SpriteDrawer* background = nullptr;
    engine::TextLabel* coordinateText = nullptr;
    TileDebugView* debugView = nullptr;
};

}  // namespace board
