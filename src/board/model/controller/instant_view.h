/*
 * Implements the whole drawing interface with calls that keep nothing and return before any frame
 * passes. Notifications have empty bodies, and calls that the board could wait for return an empty
 * Task. Only the two calls that carry a TileCallback do work, since the board learns through it
 * which tiles an effect has reached. The class has no state, so one call never depends on an
 * earlier one.
 */
#pragma once

#include "board/model/controller/game_view.h"

namespace board {

// A view whose every animation completes at once, for plays without a screen. Some rules do less when a board
// has no view at all, so this is how the real game is played headless. Tests derive from it and note what
// they want to see.
class InstantView : public IPlayGameView {
public:
    void OnLoadStarted() override {}
    void OnLoadCompleted() override {}
    void OnCreateTile(Tile&) override {}
    void OnUpdateTile(Tile&) override {}
    void OnCreateEntity(Tile&, Entity&) override {}
    void OnUpdateEntity(Tile&, Entity*) override {}
    // The empty Task tells the board that there is nothing to wait for, so the destruction holds
    // up no turn.
    engine::Task<> OnDestroyEntity(Tile&, Entity&, Ignored) override { return {}; }
    void OnAddEntity(Tile&, Tile&, Entity&) override {}
    void OnUpdateCamera(CameraGlobalSetting&) override {}

    engine::Task<> OnSwap(Tile&, Tile&, SwapReason) override { return {}; }
    engine::Task<> OnMove(Tile&, Tile&) override { return {}; }
    engine::Task<> OnConveyor(const std::vector<std::vector<Tile*>>&) override { return {}; }
    engine::Task<> OnConveyorEntity(Tile&, Entity&, std::span<Tile* const>) override { return {}; }
    void OnCreateMission(Mission&) override {}
    void OnAchieveMission(Mission&, Tile*, Entity*) override {}
    void OnChangeMission(Mission&, Tile*, Entity*) override {}
    void OnMatch(Tile&, std::span<Tile* const>) override {}
    void OnMatchFailed(Tile&) override {}
    engine::Task<> OnMakeEntity(Tile&, Entity&, MakeEntityReason) override { return {}; }
    engine::Task<> OnHitEntity(Tile&, Entity&, HitType) override { return {}; }
    // A derived view that overrides this must still call onTileComplete for each affected tile, or
    // call this version; otherwise the effect reaches none of them.
    engine::Task<> OnPrepareAbility(Ability& ability, std::span<Tile* const> targetTiles,
                                    std::span<Tile* const> affectedTiles,
                                    TileCallback onTileComplete) override;
    engine::Task<> OnConvert(Tile&, Entity&, Entity*) override { return {}; }
    // The duration is ignored: for 1.5 seconds as for 0, the booster counts as arrived when the
    // call returns.
    engine::Task<> OnSendBooster(Tile&, double) override { return {}; }
    engine::Task<> OnCreateBooster(Tile&, Entity&, Entity*, CreateBoosterReason) override { return {}; }
    void OnChangeEntity(Tile&, Tile&, Entity&) override {}
    engine::Task<> OnShuffle(std::span<const ShuffleHistory>, ShuffleReason) override { return {}; }
    engine::Task<> OnChangeColor(Tile&, Entity&) override { return {}; }
    engine::Task<> OnMerge(std::span<Tile* const>, Tile&, MergeCondition&) override { return {}; }
    engine::Task<> OnFlyAway(Tile&, Tile*, ColorIndex, Ability&, int) override { return {}; }
    // Counts as arrived at the target that the flight has at the moment of the call.
    engine::Task<> OnDynamicFlyAway(FlyAwayAttackData&, int) override { return {}; }
    void OnDynamicFlyAwayChangeTarget(FlyAwayAttackData&) override {}
    // As with OnPrepareAbility, an override has to keep the callbacks going, here for the tiles in
    // end.
    engine::Task<> OnSpreadPiece(Tile& start, std::span<Tile* const> end, Entity& createdEntity,
                                 TileCallback onTileComplete) override;
    engine::Task<> OnMoveEntities(Tile&, Tile&, std::span<Entity* const>) override { return {}; }
    engine::Task<> OnHideEntities(Tile&, HideReason) override { return {}; }
    engine::Task<> OnRestoreHideEntities(Tile&, HideReason) override { return {}; }
    // With or without animation, the camera change takes no time.
    engine::Task<> ChangeCameraAsync(const BoardArea&, bool) override { return {}; }
    void OnChangeScore(int, int, std::span<Tile* const>, Entity*) override {}
    void OnGameEnd(bool, int, bool) override {}
    engine::Task<> OnCollectEntity(Tile&, Entity&, Tile&, Entity&, int, int) override { return {}; }
    void OnCreateEntityInCreator(Tile&, Creator&) override {}
    void OnMoveFollower(Tile&, Tile&) override {}
    engine::Task<> OnBeforeMoveClimber(Tile&, Tile&) override { return {}; }
    void OnCombo(int) override {}
    engine::Task<> OnShowCombo(int) override { return {}; }
    void OnChangeAllowedMove(int) override {}
    void BeforeGameUpdate() override {}
    // IsFrameUsedUp keeps its default of false, so this view never puts off steps to the next
    // frame, and AsDynamicRainbowHandler keeps returning null.
    void AfterGameUpdate() override {}
};

}  // namespace board
