#pragma once

#include "board/model/controller/play_game_controller.h"
#include "board/view/mission_view.h"
#include "board/view/tile_view.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "foundation/diagnostics/stopwatch.h"

#include <optional>
#include <vector>

namespace engine {
class SpriteMask;
}

namespace board {

class CameraDetailParameter;
enum class LineDirection : int32_t;

// Draws a running board: a view for each tile, on it the views of its entities, and a view for each goal. It
// plays what the controller reports. The game derives its own and replaces what it shows differently.
//
// Below its object stand "CameraOffset", which moves when the camera does and holds everything that moves
// with the board, under it "Tiles", "Effects" and "GameSpriteMask"; and "Missions".
//
// To end a play, close the controller, then call ClearAll: nothing that was to be seen is left, whatever was
// under way. Delete the controller after that, since the views refer to its entities.
class PlayGameView : public engine::Component, public IPlayGameView {
public:
    using TileViews = std::vector<TileView*>;

    // Before the controller loads its level.
    virtual void Initialize(PlayGameController& newController);
    virtual void ClearAll();
    virtual void DestroySelf() { ClearAll(); }

    PlayGameController& Controller() const { return *controller; }
    engine::SceneObject& CameraOffset() const { return *cameraOffset; }
    // For pooled effects that outlive the view that they belong to.
    engine::SceneObject& EffectParent() const { return *effectParent; }

    // -- places, in the coordinates of CameraOffset
    engine::Vec2 TileSize() const;
    engine::Vec3 GetTilePosition(const Tile& tile) const;
    // Around all tiles that are to be seen.
    BoardArea GetBoardArea() const;
    engine::Vec3 GetCenterVector() const;

    // -- views, none where there is none
    TileView* GetTileView(const Tile& tile) const { return GetTileView(tile.Index()); }
    TileView* GetTileView(int index) const {
        return index >= 0 && index < static_cast<int>(tileViewList.size()) ? tileViewList[index] : nullptr;
    }
    const TileViews& AllTileViews() const { return tileViewList; }
    EntityView* GetEntityView(const Tile& tile, const Entity& entity) const;
    std::vector<EntityView*> GetEntityViews(EntityIndex index) const;
    MissionView* GetMissionView(const Mission& mission) const;
    // One that can move on the board. The caller says where it stands.
    EntityView& CreateEntityView(Tile* tile, Entity& entity);

    // -- the board is there, and changes
    void OnLoadStarted() override {}
    void OnLoadCompleted() override;
    void OnCreateTile(Tile& tile) override;
    void OnUpdateTile(Tile&) override {}
    void OnCreateEntity(Tile& tile, Entity& entity) override;
    void OnUpdateEntity(Tile& tile, Entity* entity) override;
    engine::Task<> OnDestroyEntity(Tile& tile, Entity& entity, Ignored ignored) override;
    void OnAddEntity(Tile& origin, Tile& extra, Entity& entity) override;
    void BeforeGameUpdate() override;
    void AfterGameUpdate() override;
    bool IsFrameUsedUp() const override;

    // -- views move to other tiles
    engine::Task<> OnSwap(Tile& from, Tile& to, SwapReason reason) override;
    engine::Task<> OnMove(Tile& start, Tile& end) override;
    engine::Task<> OnConveyor(const std::vector<std::vector<Tile*>>& tileLines) override;
    engine::Task<> OnConveyorEntity(Tile& parentTile, Entity& movingEntity,
                                    std::span<Tile* const> movingPath) override;
    engine::Task<> OnMerge(std::span<Tile* const> origins, Tile& dest,
                           MergeCondition& mergeCondition) override;
    engine::Task<> OnShuffle(std::span<const ShuffleHistory> shuffleHistories, ShuffleReason reason) override;
    engine::Task<> OnMoveEntities(Tile& fromTile, Tile& toTile,
                                  std::span<Entity* const> moveEntities) override;
    void OnChangeEntity(Tile& start, Tile& end, Entity& entity) override;
    engine::Task<> OnFlyAway(Tile& start, Tile* end, ColorIndex color, Ability& ability, int order) override;
    engine::Task<> OnDynamicFlyAway(FlyAwayAttackData& flight, int order) override;
    void OnDynamicFlyAwayChangeTarget(FlyAwayAttackData&) override {}
    engine::Task<> OnSpreadPiece(Tile& start, std::span<Tile* const> end, Entity& createdEntity,
                                 TileCallback onTileComplete) override;
    engine::Task<> OnCollectEntity(Tile& startTile, Entity& entity, Tile& endTile, Entity& collectEntity,
                                   int displayDurability, int order) override;

    // Runs the tweens together, and calls back when the last has ended. Not when the level ends before.
    void OnPlayTweens(std::span<const engine::Tween> tweens, std::function<void()> onComplete);

    // -- views react where they are
    void OnMatch(Tile& selectedTile, std::span<Tile* const> matchedTiles) override;
    void OnMatchFailed(Tile& tile) override;
    engine::Task<> OnMakeEntity(Tile& parentTile, Entity& madeEntity, MakeEntityReason reason) override;
    engine::Task<> OnHitEntity(Tile& tile, Entity& entity, HitType hitType) override;
    engine::Task<> OnPrepareAbility(Ability& ability, std::span<Tile* const> targetTiles,
                                    std::span<Tile* const> affectedTiles,
                                    TileCallback onTileComplete) override;
    engine::Task<> OnConvert(Tile& tile, Entity& entity, Entity* previousEntity) override;
    engine::Task<> OnSendBooster(Tile& tile, double seconds) override;
    engine::Task<> OnCreateBooster(Tile& tile, Entity& entity, Entity* previousEntity,
                                   CreateBoosterReason reason) override;
    engine::Task<> OnChangeColor(Tile& tile, Entity& changedEntity) override;
    engine::Task<> OnHideEntities(Tile& tile, HideReason reason) override;
    engine::Task<> OnRestoreHideEntities(Tile& tile, HideReason reason) override;
    void OnCreateEntityInCreator(Tile& tile, Creator& creator) override;
    void OnMoveFollower(Tile& tile, Tile& nextTile) override;
    engine::Task<> OnBeforeMoveClimber(Tile& tile, Tile& nextTile) override;

    // -- goals and the course of the play
    void OnCreateMission(Mission& mission) override;
    void OnAchieveMission(Mission& mission, Tile* tile, Entity* removedEntity) override;
    void OnChangeMission(Mission& mission, Tile* tile, Entity* entity) override;
    void OnChangeScore(int, int, std::span<Tile* const>, Entity*) override {}
    void OnGameEnd(bool, int, bool) override {}
    void OnCombo(int) override {}
    engine::Task<> OnShowCombo(int) override { return {}; }
    void OnChangeAllowedMove(int) override {}

    // -- the camera. It stands still: the board moves.
    void OnUpdateCamera(CameraGlobalSetting& cameraGlobalSetting) override;
    // None without a setting, or for one without areas.
    static const CameraDetailParameter* GetFirstCameraDetail(CameraGlobalSetting* cameraSetting);
    // Sets out for that area; nobody waits for it.
    void ChangeCamera(const CameraDetailParameter& option, bool withAnimation);
    engine::Task<> ChangeCameraAsync(const BoardArea& boardArea, bool withAnimation) override;
    virtual engine::Task<> MoveCamera(BoardArea boardArea, bool withAnimation);
    virtual void SendStartMoveCamera();
    virtual void SendEndMoveCamera();
    // Where CameraOffset stands when the area, or without one the whole board, is in the middle.
    engine::Vec3 BoardCenter(const std::optional<BoardArea>& boardArea) const;

    // Opaque over the tiles that are to be seen, `border` pixels wider at each side. A pixel covers two board
    // units each way.
    virtual engine::SpriteRef CreateMaskSprite(int border) const;
    virtual void SetMaskSprite(engine::SpriteRef sprite);

protected:
    // For the view of an entity on the board.
    virtual std::unique_ptr<IEntityMoveStrategy> CreateEntityMoveStrategy() = 0;
    // Shows that the item was collected, then counts it.
    virtual engine::Task<> AnimateAchievedMission(Mission& mission, Tile& tile, Entity* removedEntity);
    virtual void OnMissionCompleted(Mission& mission);
    // The item that flies to the entity that collects it.
    virtual ViewHolder CreateEntityViewForCollect(Entity& entity, const Tile& startTile);
    // Nothing for a line whose direction is still open.
    virtual void DrawLinePieceEffect(LineDirection lineDirection, engine::Vec3 effectPosition);
    // A short slide to that place under its tile.
    static engine::Tween MoveEntityView(EntityView& view, engine::Vec2 position);
    // To its place on its new tile.
    virtual engine::Tween MoveShuffledView(EntityView& view);
    // A copy that flies over the board, now above the tile.
    ViewHolder CreateFlyingView(Entity& entity, const Tile& from);
    // In the order of the level's goals.
    const std::vector<MissionView*>& MissionViews() const { return missionViews; }
    void AddMissionView(MissionView& view) { missionViews.push_back(&view); }

    // Hands over a task that nobody waits for. It ends with the level at the latest.
    void Start(engine::Task<> task);

private:
    // Has the neighbours on that layer drawn again, whose looks depend on each other.
    void SendUpdateToAdjacentEntityView(const Tile& tile, Layer layer);
    void RelocateRect(EntityView& view, Tile& start, Tile& end);
    engine::Task<> ThrowCopy(ViewHolder copy, Tile& end, TileCallback onTileComplete);

    PlayGameController* controller = nullptr;
    engine::SceneObject* cameraOffset = nullptr;
    engine::SceneObject* tileParent = nullptr;
    engine::SceneObject* effectParent = nullptr;
    engine::SceneObject* missionParent = nullptr;
    engine::SpriteMask* mask = nullptr;
    TileViews tileViewList;  // by the tile's index
    std::vector<MissionView*> missionViews;
    std::optional<BoardArea> previousBoardArea;
    foundation::Stopwatch updateTime;          // of the board, in this frame
    std::unique_ptr<engine::TaskScope> tasks;  // of the level
};

}  // namespace board
