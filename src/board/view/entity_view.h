#pragma once

#include "board/model/controller/event_reasons.h"
#include "board/model/controller/hit_result.h"
#include "board/model/grid/tile.h"
#include "board/view/move/entity_move_strategy.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Drawable;
class SpriteDrawer;
}  // namespace engine

namespace board {

class Mission;

// How the picture of a path is flipped and turned, by the sides on which the path comes in and goes out.
struct Mirror {
    float signX, signY, angle;
};
using MirrorTable = std::map<std::pair<Direction, Direction>, Mirror>;

// The base of everything that draws an entity. A view stands under the view of its tile, at rest in its
// middle and at full size. Its template has the name of the entity's class and comes from the object pool.
//
// The board tells it what happens to the entity; a kind overrides what it wants to show. Where an operation
// returns a task the board waits for it, so it says how long an animation holds the turn, not how long it is
// to see. An empty task holds nothing.
//
// A view may go back to its pool at any time, also while it waits for something. Whoever calls such an
// operation puts it into React: the reaction then ends with the view and never touches the pool's next guest.
class EntityView : public engine::Component {
public:
    board::Entity& Entity() const { return *entity; }
    board::DrawMode DrawMode() const { return drawMode; }

    // -- life
    // No tile for a view that only flies or stands in a panel; without a strategy it can't move by itself.
    virtual void OnCreate(Tile* tile, board::Entity& newEntity, board::DrawMode mode, Layer visibleMaxLayer,
                          std::unique_ptr<IEntityMoveStrategy> strategy);
    virtual void OnCreateInGame();
    virtual void OnCreateInMission();
    virtual void OnCreateInEditor(Layer visibleMaxLayer);
    // In the editor's palette, where it can be picked.
    virtual void OnCreateInEditorForPlacement();
    // Back to the pool, at once.
    virtual void DestroySelf();

    // Something that shows has changed. Also called when the level stands, and when a neighbour has changed.
    virtual void OnUpdate(Tile* /*tile*/, board::Entity& /*entity*/, Layer /*visibleMaxLayer*/) {}
    // Draws the whole view on that sorting layer.
    virtual void ResetRenderers(const std::string& sortingLayer);
    // Gives its sprites that material.
    virtual void SetMaterial(std::string_view materialName);
    // The editor hides what lies above a layer. Does nothing in the other modes.
    void RedrawEditorMode(Layer visibleMaxLayer);
    // What the editor tells of the entity, line by line.
    virtual std::string GetDisplayText() const;

    // -- motion
    virtual void BeforeGameUpdate(PlayGameView& playView, TileView& tileView);
    virtual void BeforeGameUpdateLate(PlayGameView&, TileView&) {}
    virtual void AfterGameUpdate(PlayGameView& playView, TileView& tileView);
    virtual engine::Task<> Move(PlayGameView& playView, Tile& start, Tile& end, MovingReason reason);
    // From wherever it is along the direction, until it is level with the middle of its tile.
    virtual engine::Task<> MoveWithDirection(engine::Vec2 direction, MovingReason reason);
    virtual engine::Task<> Conveyor(PlayGameView& playView, Tile& start, Tile& end);
    // Leaves it where it is, for an animation that takes over.
    virtual void StopMove();
    board::MovingState MovingState() const;
    float RemainingDistance() const { return moveStrategy ? moveStrategy->RemainingDistance() : 0; }

    // -- what happens to the entity
    // It was tapped as part of a group: `end` is the tapped tile, `start` its own.
    virtual void OnMatch(PlayGameView&, Tile& /*start*/, Tile& /*end*/) {}
    virtual void OnMatchFailed(PlayGameView&, Tile&) {}
    virtual engine::Task<> OnHit(PlayGameView&, Tile&, board::Entity&, HitType) { return {}; }
    // Its last reaction; the view goes when that has ended.
    virtual engine::Task<> OnDestroyEntity(PlayGameView&, Ignored) { return {}; }
    virtual engine::Task<> OnMakeEntity(Tile&, board::Entity&, MakeEntityReason) { return Enlarge(); }
    virtual engine::Task<> OnMoveEntity(Tile& fromTile, Tile& toTile);
    virtual void OnEndMoveEntity(Tile& /*fromTile*/, Tile& /*toTile*/) {}
    virtual engine::Task<> OnHide(TileView&, HideReason);
    virtual engine::Task<> OnRestore(TileView&, HideReason);
    // Something arrived to be collected by it.
    virtual engine::Task<> OnCollectEntity(Tile& /*startTile*/, board::Entity&, Tile& /*endTile*/,
                                           int /*displayDurability*/) {
        return {};
    }
    // This view shows an item on its way to the goals: carries it there.
    virtual engine::Task<> OnAchieveMission(PlayGameView& playView, engine::Vec3 goalPosition, Tile& tile,
                                            board::Entity* removedEntity);
    // The goal that counts entities like this one is reached.
    virtual engine::Task<> OnMissionCompleted() { return {}; }
    virtual void OnCreateEntityInCreator() {}

    // -- what happens around it
    virtual void OnMakeOtherEntity(Tile&, board::Entity&) {}
    virtual void OnDestroyOtherEntity(Tile&, board::Entity&) {}
    virtual void OnMoveFollower(Tile& /*tile*/, Tile& /*nextTile*/) {}
    virtual engine::Task<> OnBeforeMoveClimber(Tile& /*tile*/, Tile& /*nextTile*/) { return {}; }
    virtual void OnStartMoveCamera() {}
    virtual void OnEndMoveCamera() {}
    // Whether its neighbours look different when it comes, goes or is hit.
    virtual bool IsRequireAdjacentUpdateOnCreate() const { return false; }
    virtual bool IsRequireAdjacentUpdateOnDestroy() const { return false; }
    virtual bool IsRequireAdjacentUpdateOnHit() const { return false; }

    // Grows from nothing in its place; shrinks to nothing.
    engine::Task<> Enlarge();
    engine::Task<> Shrink();

    // For callers who wait: ends when the reaction has ended or the view is gone.
    engine::Task<> React(engine::Task<> reaction);

    // For a picture that is drawn facing right.
    static void SetRotation(engine::SceneObject& object, Direction direction);
    // A pair that the table lacks changes nothing.
    void SetMirror(engine::SceneObject& curve, Direction input, Direction output, float scaleX,
                   float scaleY) const;
    static bool IsStraight(Direction input, Direction output);

    void WhenCreated() override;

protected:
    // Whether changes of the sorting layer, and of the material, spare what hangs below an object with
    // "[Effect]" in its name. Asked once, when the object is made.
    virtual bool CacheRenderersExceptEffect() const { return false; }
    virtual bool CacheSpriteRenderersExceptEffect() const { return true; }
    // For a curve that is drawn from the left to below.
    virtual MirrorTable GetMirrorDirections() const;
    // Hands over a task that nobody waits for. It ends with the view at the latest.
    void Start(engine::Task<> task);

private:
    void ResetEntityView();

    board::Entity* entity = nullptr;
    board::DrawMode drawMode = DrawMode::GAME;
    // Shared with its running calls: whoever waited for a move may destroy the view from within them.
    std::shared_ptr<IEntityMoveStrategy> moveStrategy;
    std::vector<engine::Drawable*> renderers;
    std::vector<engine::SpriteDrawer*> sprites;
    std::unique_ptr<engine::TaskScope> tasks;  // of this use of the view
};

// Holds a view that no tile lists, such as an item in flight. The view goes with it, also when the task that
// keeps it is ended.
class [[nodiscard]] ViewHolder {
public:
    explicit ViewHolder(EntityView* view) : view(view) {}
    ViewHolder(ViewHolder&& other) noexcept : view(std::exchange(other.view, nullptr)) {}
    ViewHolder& operator=(ViewHolder&&) = delete;
    ~ViewHolder() {
        if (view) view->DestroySelf();
    }

    // None once the view has gone another way.
    EntityView* Get() const { return view.Get(); }
    EntityView* operator->() const { return view.Get(); }
    explicit operator bool() const { return static_cast<bool>(view); }

private:
    engine::Handle<EntityView> view;
};

}  // namespace board
