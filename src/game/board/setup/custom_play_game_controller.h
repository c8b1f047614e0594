#pragma once

#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/tile_lock.h"
#include "game/board/boosters/booster_index.h"
#include "game/board/events/event_counter.h"
#include "game/board/match/line_directions.h"
#include "game/board/setup/bonus_coins.h"

#include <memory>
#include <vector>

namespace game {

// One play of a level of this game. Adds what effects need that outlive their call: while one holds the input
// lock, the board takes no taps and starts no next turn.
class CustomPlayGameController : public board::PlayGameController {
public:
    // Levels count from 0.
    CustomPlayGameController(std::shared_ptr<const board::IGameInitializer> initializer, Options options,
                             int levelIndex = 0);
    ~CustomPlayGameController() override;
    // Every controller that this game's initializer serves is one.
    static CustomPlayGameController& From(board::PlayGameController& controller) {
        return static_cast<CustomPlayGameController&>(controller);
    }

    std::unique_ptr<board::PlayGameController> Clone() const override;

    int LevelIndex() const { return levelIndex; }
    game::LineDirections& LineDirections() { return lineDirections; }

    // Counted. Prefer InputLock, which cannot forget.
    void LockInput();
    void UnlockInput();
    bool IsLockedInput() const { return inputLocks > 0; }
    // Counted too: nothing falls and no turn ends meanwhile. See BoardPause.
    void Pause() { ++pauses; }
    void Resume() { --pauses; }
    bool IsPaused() const { return pauses > 0; }

    // Cubes fly to a collector, or have landed and do not count yet: the turn goes on. See CubeFlights.
    bool IsCollecting() const { return flyingCubes > 0 || hasLandedCubes; }
    void OnCubeTakesOff() { ++flyingCubes; }
    void OnCubeLands() {
        --flyingCubes;
        hasLandedCubes = true;
    }
    // Before the collectors look at what has landed.
    void OnCountCubes() { hasLandedCubes = false; }

    // Where the last tap leaves a special piece, if it does. The rules set it, so that it holds without a
    // view.
    const board::Tile* PivotTile() const { return pivotTile; }
    void SetPivotTile(const board::Tile* tile) { pivotTile = tile; }

    // Shuffles in this level.
    int ShuffleCount() const { return shuffleCount; }
    void CountShuffle() { ++shuffleCount; }

    // -- boosters. They appear the next time that the steps between two turns run: before the first tap, when
    // they are added before the start.
    void AddStartBooster(BoosterIndex index);
    void AddPicnicBasketBooster(BoosterIndex index);
    // While the player aims a hammer or the like, no booster appears under the finger.
    bool IsIngameBoosterSelected() const { return isIngameBoosterSelected; }
    void SetIsIngameBoosterSelected(bool isSelected) { isIngameBoosterSelected = isSelected; }
    // Ends when the basket has been shown throwing them.
    engine::Task<> CreatePicnicBasketBooster(std::span<board::Tile* const> end,
                                             std::span<board::Entity* const> createdEntity);

    // That of a copy has joined no event.
    game::EventCounter& EventCounter() { return eventCounter; }

    // -- after a win, unless it was forced. Starting twice changes nothing.
    void StartBonusTime();
    // The player skips the rest, or leaves before it has begun: gets the whole reward at once, and the play
    // closes.
    void StopBonusTime();
    // Ends when all coins have arrived.
    engine::Task<> WaitBonusTimeView() { return bonusCoins.WaitForFlights(); }
    // In coins; rises while the pieces break.
    int ClearReward() const { return bonusCoins.Counted(); }
    // What it will have come to in the end. To be asked before the bonus time.
    int CalculateFullClearReward() const { return bonusCoins.Total(); }
    // For the bonus time state.
    void OnStartBonusTimeHitBooster();
    void OnEndBonusTime();

    // The cube on the tile breaks: from the next frame on its neighbours are drawn as the groups they are
    // then.
    void UpdateColorConnected(board::Tile& tile) { staleColorGroups.push_back(&tile); }
    // At the start of a frame.
    void RefreshColorGroups();

    void ContinueGame(int moveToAddCount) override;
    void OnGameEnd(bool isWin, bool isForced) override;
    board::Entity* CreateEntity(board::EntityIndex index) override;
    using PlayGameController::CreateEntity;
    void SendCreateEntity(board::Tile& tile, board::Entity& entity, bool isLoading,
                          bool ignoreMission) override;
    engine::Task<> SendDestroyEntity(board::Tile& tile, board::Entity& entity, board::Ignored ignored,
                                     board::HitType hitType) override;
    int CalculateMatchScore(int matchedCount, int combo) const override;

protected:
    CustomPlayGameController(const CustomPlayGameController& other);

    void OnLoadCompleted() override;

private:
    int levelIndex;
    game::LineDirections lineDirections;
    game::EventCounter eventCounter{*this};
    bool isIngameBoosterSelected = false;
    int inputLocks = 0;
    int pauses = 0;
    int flyingCubes = 0;
    bool hasLandedCubes = false;
    const board::Tile* pivotTile = nullptr;
    int shuffleCount = 0;
    // Pieces do not fall through holes meanwhile, and the turn does not end.
    std::vector<board::TileLock> lockedHoles;
    std::vector<board::Tile*> staleColorGroups;
    bool isBonusTimeDue = false;
    BonusCoins bonusCoins{*this};
};

// Holds one input lock. Ends before the controller does.
class [[nodiscard]] InputLock {
public:
    explicit InputLock(board::PlayGameController& controller)
        : controller(&CustomPlayGameController::From(controller)) {
        this->controller->LockInput();
    }
    InputLock(InputLock&& other) noexcept : controller(std::exchange(other.controller, nullptr)) {}
    InputLock& operator=(InputLock&&) = delete;
    ~InputLock() {
        if (controller) controller->UnlockInput();
    }

private:
    CustomPlayGameController* controller;
};

// Holds the board as it is while a match is shown, input included. Ends before the controller does.
class [[nodiscard]] BoardPause {
public:
    explicit BoardPause(CustomPlayGameController& controller)
        : inputLock(controller), controller(controller) {
        controller.Pause();
    }
    BoardPause(const BoardPause&) = delete;
    ~BoardPause() { controller.Resume(); }

private:
    InputLock inputLock;
    CustomPlayGameController& controller;
};

}  // namespace game
