#pragma once

#include "board/model/controller/event_reasons.h"
#include "board/model/controller/hit_result.h"
#include "board/model/grid/color_index.h"
#include "board/model/grid/tile.h"
#include "engine/core/tasks/task.h"

#include <functional>
#include <memory>
#include <span>
#include <vector>

namespace board {

class CameraGlobalSetting;
class Creator;
class FlyAwayAttackData;
class IDynamicRainbowAbilityHandler;
class MergeCondition;
class Mission;
struct BoardArea;
struct ShuffleHistory;

// What a board tells the one who draws it. Nothing that the rules decide comes back from a view; where it
// returns a Task, the board waits for it with the tiles locked, so the view says how long an animation holds
// the turn. An empty Task means there was nothing to wait for. The spans are the caller's: copy what an
// animation needs after its first wait.
class IGameView {
public:
    virtual ~IGameView() = default;

    virtual void OnLoadStarted() = 0;
    virtual void OnLoadCompleted() = 0;
    virtual void OnCreateTile(Tile& tile) = 0;
    virtual void OnUpdateTile(Tile& tile) = 0;
    virtual void OnCreateEntity(Tile& tile, Entity& entity) = 0;
    // Draw it again: something that shows has changed. None for a tile whose piece is gone.
    virtual void OnUpdateEntity(Tile& tile, Entity* entity) = 0;
    virtual engine::Task<> OnDestroyEntity(Tile& tile, Entity& entity, Ignored ignored) = 0;
    // An entity that covers several tiles joined one more.
    virtual void OnAddEntity(Tile& origin, Tile& extra, Entity& entity) = 0;
    virtual void OnUpdateCamera(CameraGlobalSetting& cameraGlobalSetting) = 0;
};

// Called once for each affected tile, when the effect reaches it.
using TileCallback = std::function<void(Tile&)>;

class IPlayGameView : public IGameView {
public:
    virtual engine::Task<> OnSwap(Tile& from, Tile& to, SwapReason reason) = 0;
    // A piece fell one tile.
    virtual engine::Task<> OnMove(Tile& start, Tile& end) = 0;
    virtual engine::Task<> OnConveyor(const std::vector<std::vector<Tile*>>& tileLines) = 0;
    virtual engine::Task<> OnConveyorEntity(Tile& parentTile, Entity& movingEntity,
                                            std::span<Tile* const> movingPath) = 0;
    virtual void OnCreateMission(Mission& mission) = 0;
    virtual void OnAchieveMission(Mission& mission, Tile* tile, Entity* removedEntity) = 0;
    virtual void OnChangeMission(Mission& mission, Tile* tile, Entity* entity) = 0;
    virtual void OnMatch(Tile& selectedTile, std::span<Tile* const> matchedTiles) = 0;
    virtual void OnMatchFailed(Tile& tile) = 0;
    virtual engine::Task<> OnMakeEntity(Tile& parentTile, Entity& madeEntity, MakeEntityReason reason) = 0;
    virtual engine::Task<> OnHitEntity(Tile& tile, Entity& entity, HitType hitType) = 0;
    virtual engine::Task<> OnPrepareAbility(Ability& ability, std::span<Tile* const> targetTiles,
                                            std::span<Tile* const> affectedTiles,
                                            TileCallback onTileComplete) = 0;
    virtual engine::Task<> OnConvert(Tile& tile, Entity& entity, Entity* previousEntity) = 0;
    // A booster flies to the tile, in that time. Ends when it is there; it is put on the tile then.
    virtual engine::Task<> OnSendBooster(Tile& tile, double seconds) = 0;
    virtual engine::Task<> OnCreateBooster(Tile& tile, Entity& entity, Entity* previousEntity,
                                           CreateBoosterReason reason) = 0;
    virtual void OnChangeEntity(Tile& start, Tile& end, Entity& entity) = 0;
    virtual engine::Task<> OnShuffle(std::span<const ShuffleHistory> shuffleHistories,
                                     ShuffleReason reason) = 0;
    virtual engine::Task<> OnChangeColor(Tile& tile, Entity& changedEntity) = 0;
    virtual engine::Task<> OnMerge(std::span<Tile* const> origins, Tile& dest,
                                   MergeCondition& mergeCondition) = 0;
    virtual engine::Task<> OnFlyAway(Tile& start, Tile* end, ColorIndex color, Ability& ability,
                                     int order) = 0;
    // A flight to its current target, which may change on the way. Ends when it has arrived.
    virtual engine::Task<> OnDynamicFlyAway(FlyAwayAttackData& flight, int order) = 0;
    virtual void OnDynamicFlyAwayChangeTarget(FlyAwayAttackData& flight) = 0;
    virtual engine::Task<> OnSpreadPiece(Tile& start, std::span<Tile* const> end, Entity& createdEntity,
                                         TileCallback onTileComplete) = 0;
    virtual engine::Task<> OnMoveEntities(Tile& fromTile, Tile& toTile,
                                          std::span<Entity* const> moveEntities) = 0;
    virtual engine::Task<> OnHideEntities(Tile& tile, HideReason reason) = 0;
    virtual engine::Task<> OnRestoreHideEntities(Tile& tile, HideReason reason) = 0;
    virtual engine::Task<> ChangeCameraAsync(const BoardArea& boardArea, bool withAnimation) = 0;
    virtual void OnChangeScore(int score, int addedScore, std::span<Tile* const> tiles, Entity* entity) = 0;
    virtual void OnGameEnd(bool isWin, int score, bool isForced) = 0;
    virtual engine::Task<> OnCollectEntity(Tile& startTile, Entity& entity, Tile& endTile,
                                           Entity& collectEntity, int displayDurability, int order) = 0;
    virtual void OnCreateEntityInCreator(Tile& tile, Creator& creator) = 0;
    virtual void OnMoveFollower(Tile& tile, Tile& nextTile) = 0;
    virtual engine::Task<> OnBeforeMoveClimber(Tile& tile, Tile& nextTile) = 0;
    virtual void OnCombo(int combo) = 0;
    virtual engine::Task<> OnShowCombo(int combo) = 0;
    virtual void OnChangeAllowedMove(int newAllowedMove) = 0;
    virtual void BeforeGameUpdate() = 0;
    virtual void AfterGameUpdate() = 0;
    // The steps between two turns have used up this frame's share: the rest waits for the next frame.
    virtual bool IsFrameUsedUp() const { return false; }
    // None for a view that does not show rainbows beam by beam.
    virtual IDynamicRainbowAbilityHandler* AsDynamicRainbowHandler() { return nullptr; }
};

}  // namespace board
