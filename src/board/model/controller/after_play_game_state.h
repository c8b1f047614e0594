#pragma once

#include "board/entities/after_match_step.h"
#include "board/model/controller/game_state.h"

#include <memory>
#include <optional>
#include <vector>

namespace board {

// Runs the steps between two turns in their order, and then pops itself. After each that did something a PLAY
// lets the board settle. A step may end the game.
class AfterPlayGameState : public GameState {
public:
    explicit AfterPlayGameState(std::vector<std::unique_ptr<AfterMatchStep>> steps);

    void OnEnterState(PlayGameController& controller, StateParam param) override;
    void OnRestoreState(PlayGameController& controller, GameStateIndex previousStateIndex,
                        StateParam param) override;
    // Goes on with the steps as soon as what it waits for has ended.
    void Update(PlayGameController& controller) override;
    void OnDestroyEntity(Tile& tile, Entity& entity) override;
    void OnHitEntity(Entity& entity) override;
    void Dispose() override;
    void TakeOver(const GameState& other) override;
    void MoveToCopy(BoardCopy& copy) override;
    void PrepareSimulation() override { isSimulation = true; }

    const std::vector<std::unique_ptr<AfterMatchStep>>& Steps() const { return steps; }

private:
    void SkipLeftOutSteps(const PlayGameController& controller);
    // The steps so far have taken too long for one frame.
    bool WaitsForNextFrame(const PlayGameController& controller);
    void CancelStep();
    void FinishStep(PlayGameController& controller);

    std::vector<std::unique_ptr<AfterMatchStep>> steps;
    size_t nextStep = 0;
    std::optional<engine::Task<StepResult>> runningStep;
    int run = 0;  // which entry the steps belong to
    int64_t startFrame = 0;
    int64_t stepFrame = 0;
    int64_t lookedFrame = 0;  // in which a look has found what there is to see
    bool isSimulation = false;
    bool isRunning = false;
    bool timePaused = false;
    bool isHeldBack = false;  // until the next frame
    bool stepPaused = false;  // the PLAY that follows a step still runs
};

}  // namespace board
