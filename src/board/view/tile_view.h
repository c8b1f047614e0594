#pragma once

#include "board/view/entity_view.h"

#include <span>
#include <vector>

namespace engine {
class SpriteDrawer;
}

namespace board {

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

    // -- its views. Nothing here is animated.
    void AddEntityView(EntityView& view, engine::KeepPlace keep = engine::KeepPlace::Local);
    void AddEntityViews(const Views& views, engine::KeepPlace keep = engine::KeepPlace::World);
    // For a view that stands under another tile and covers this one, too.
    void AddEntityViewWithoutChangeParent(EntityView& view) { entityViews.push_back(&view); }
    void RemoveEntityView(const EntityView& view) { std::erase(entityViews, &view); }
    void RemoveEntityViews(const Views& views);
    // Also from among the hidden ones. False when it is in neither list.
    bool RemoveFromList(const EntityView& view);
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
    // Where a view that comes from one tile starts, seen from the other.
    virtual engine::Vec3 GetLocalPosition(PlayGameView& playView, const board::Tile& startTile,
                                          const board::Tile& endTile) const;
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

    void Describe(engine::Fields& fields) override;

protected:
    engine::SpriteDrawer& Background() const { return *background; }

private:
    Views Select(bool (*fits)(const Entity&)) const;

    board::Tile* tile = nullptr;
    Views entityViews;
    Views hideEntityViews;
    Views updating;  // the views of this frame's step, which may add and remove some
    engine::SceneObject* displayParent = nullptr;
    engine::SpriteDrawer* background = nullptr;
};

}  // namespace board
