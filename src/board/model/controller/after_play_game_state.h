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
    enum class Phase {
        Idle,      // not entered, or all steps are done
        Choosing,  // the next step is due
        HeldBack,  // it is, but the steps before it have used up the frame
        Running,   // a step takes its time
        Settling,  // it has changed the board, and the PLAY that follows still runs
    };

    // Does what is due, and says so; false when the steps have to wait, or are done.
    bool MoveOn(PlayGameController& controller);
    // The next one that has something to do, or none.
    AfterMatchStep* ChooseStep(const PlayGameController& controller);
    void StartStep(PlayGameController& controller, AfterMatchStep& step);
    void FinishStep(PlayGameController& controller);
    void EndSteps(PlayGameController& controller);
    void CancelStep();
    static bool IsFrameUsedUp(const PlayGameController& controller);
    int64_t FramesSinceStart(const PlayGameController& controller) const;

    std::vector<std::unique_ptr<AfterMatchStep>> steps;
    Phase phase = Phase::Idle;
    size_t nextStep = 0;
    std::optional<engine::Task<StepResult>> runningStep;
    int run = 0;  // which entry the steps belong to
    int64_t startFrame = 0;
    int64_t stepFrame = 0;    // in which the last step began
    int64_t lookedFrame = 0;  // in which a look has found what there is to see
    bool isSimulation = false;
    bool timePaused = false;
};

}  // namespace board
