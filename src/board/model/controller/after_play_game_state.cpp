#include "board/model/controller/after_play_game_state.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/editor_logger.h"

#include <algorithm>

namespace board {

AfterPlayGameState::AfterPlayGameState(std::vector<std::unique_ptr<AfterMatchStep>> steps)
    : GameState(GameStateIndex::AFTER_PLAY), steps(std::move(steps)) {}

void AfterPlayGameState::OnEnterState(PlayGameController& controller, StateParam param) {
    const auto* const afterPlay = std::get_if<AfterPlayParam>(&param);
    timePaused = afterPlay && afterPlay->timePaused;
    if (isRunning) EditorLogger::LogWarning("AfterPlayGameState.ActivateStep Previous Job Exist!!!");
    CancelStep();
    EditorLogger::Log("AfterPlayGameState.ActivateStep START!");
    startFrame = controller.FrameCount();
    ++run;
    nextStep = 0;
    lookedFrame = 0;
    isHeldBack = stepPaused = false;
    isRunning = true;
    Update(controller);
}

void AfterPlayGameState::OnRestoreState(PlayGameController&, GameStateIndex, StateParam) {
    stepPaused = false;
}

void AfterPlayGameState::Update(PlayGameController& controller) {
    const int thisRun = run;
    while (thisRun == run && isRunning && !stepPaused) {
        if (!runningStep) {
            SkipLeftOutSteps(controller);
            if (nextStep == steps.size()) {
                if (EditorLogger::EnableLog()) {
                    EditorLogger::Log("AfterPlayGameState.ActivateStep END: {}, {}",
                                      controller.FrameCount() - startFrame,
                                      controller.CurrentStates().size());
                }
                isRunning = false;
                // As PLAY does: without one, what the last move has hit would still count as hit.
                controller.ResetMatchStates();
                controller.PopState();
                return;
            }
            if (WaitsForNextFrame(controller)) return;
            stepFrame = controller.FrameCount();
            engine::Task<StepResult> started = steps[nextStep]->Activate(controller, timePaused);
            // The step may have ended the play or started the steps anew.
            if (thisRun != run || !isRunning) return;
            runningStep = std::move(started);
            ++nextStep;
        }
        if (!runningStep->IsDone()) return;
        FinishStep(controller);
    }
}

bool AfterPlayGameState::WaitsForNextFrame(const PlayGameController& controller) {
    const bool isLate = controller.View() && controller.View()->IsFrameUsedUp();
    const int64_t frames = controller.FrameCount() - startFrame;
    if (isLate && !isHeldBack) EditorLogger::Log("AfterPlayGameState.ActivateStep Too Long: {}", frames);
    if (isHeldBack && !isLate) EditorLogger::Log("AfterPlayGameState.ActivateStep Restart: {}", frames);
    isHeldBack = isLate;
    return isLate;
}

void AfterPlayGameState::SkipLeftOutSteps(const PlayGameController& controller) {
    const auto isLeftOut = [&](const AfterMatchStep& step) {
        return (isSimulation && !step.RunsInSimulation()) ||
               (lookedFrame == controller.FrameCount() && step.OnlyLooks());
    };
    while (nextStep < steps.size() && isLeftOut(*steps[nextStep]))
        ++nextStep;
}

void AfterPlayGameState::FinishStep(PlayGameController& controller) {
    engine::Task<StepResult> ended = std::move(*runningStep);
    runningStep.reset();
    StepResult result = StepResult::FINISHED;
    if (ended.Error()) {
        // One broken step must not stop the play: note it and go on with the next.
        controller.Start(std::move(ended));
    } else {
        result = ended.Result();
    }
    if (controller.GetCurrentStateIndex() == GameStateIndex::FAIL) {
        // The step has ended the game itself: nothing goes on top of that.
        isRunning = false;
        return;
    }
    if (result == StepResult::GAME_OVER) {
        isRunning = false;
        controller.PushState(GameStateIndex::FAIL, ForcedEnd{});
        return;
    }
    // While a step waits, the board may change without it.
    const bool isUnchanged = result == StepResult::UNCHANGED && stepFrame == controller.FrameCount();
    if (isUnchanged && controller.IsBoardStable()) {
        if (steps[nextStep - 1]->OnlyLooks()) lookedFrame = stepFrame;
        return;
    }
    lookedFrame = 0;
    // PLAY may end within the push, and clears the mark then.
    stepPaused = true;
    controller.PushState(GameStateIndex::PLAY,
                         result == StepResult::WAIT_UPDATE ? StateParam(WaitUpdate{}) : StateParam());
}

void AfterPlayGameState::OnDestroyEntity(Tile& tile, Entity& entity) {
    for (const std::unique_ptr<AfterMatchStep>& step : steps)
        step->OnDestroyEntity(tile, entity);
}

void AfterPlayGameState::OnHitEntity(Entity& entity) {
    for (const std::unique_ptr<AfterMatchStep>& step : steps)
        step->OnHitEntity(entity);
}

void AfterPlayGameState::Dispose() {
    if (isRunning) EditorLogger::Log("AfterPlayGameState.Dispose");
    isRunning = false;
    CancelStep();
}

void AfterPlayGameState::CancelStep() {
    if (runningStep) EditorLogger::Log("AfterPlayGameState.ActivateStep Operation Cancelled");
    runningStep.reset();
}

void AfterPlayGameState::TakeOver(const GameState& other) {
    const auto& theirs = static_cast<const AfterPlayGameState&>(other);
    nextStep = theirs.nextStep;
    startFrame = theirs.startFrame;
    isSimulation = theirs.isSimulation;
    isRunning = theirs.isRunning;
    timePaused = theirs.timePaused;
    stepPaused = theirs.stepPaused;
    for (size_t index = 0; index < std::min(steps.size(), theirs.steps.size()); ++index)
        steps[index]->TakeOver(*theirs.steps[index]);
}

void AfterPlayGameState::MoveToCopy(BoardCopy& copy) {
    for (const std::unique_ptr<AfterMatchStep>& step : steps)
        step->MoveToCopy(copy);
}

}  // namespace board
