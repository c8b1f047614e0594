/*
 * Works through a list of steps between two turns as a small state machine. OnEnterState resets it
 * and makes a first pass at once; after that each Update calls MoveOn until the phase has to wait.
 * A step runs as a task, and its result decides whether the next one follows directly, a PLAY is
 * pushed on top so that the board can settle, or FAIL ends the game. OnRestoreState turns Settling
 * back into Choosing, and the steps resume at nextStep. When none is left, EndSteps pops the
 * state.
 */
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
    if (phase != Phase::Idle)
        EditorLogger::LogWarning("AfterPlayGameState.ActivateStep Previous Job Exist!!!");
    CancelStep();
    EditorLogger::Log("AfterPlayGameState.ActivateStep START!");
    startFrame = controller.FrameCount();
    // A new number makes an Update or StartStep of the entry before, if one is still on the call
    // stack, return without touching the fresh state.
    ++run;
    nextStep = 0;
    lookedFrame = 0;
    phase = Phase::Choosing;
    Update(controller);
}

// Only Settling resumes. After a forced end the phase is Idle, so no further step starts if this
// state is uncovered again.
void AfterPlayGameState::OnRestoreState(PlayGameController&, GameStateIndex, StateParam) {
    if (phase == Phase::Settling) phase = Phase::Choosing;
}

void AfterPlayGameState::Update(PlayGameController& controller) {
    // A step may start the steps anew, and has then done all this within its call.
    const int thisRun = run;
    while (thisRun == run && MoveOn(controller)) {
    }
}

bool AfterPlayGameState::MoveOn(PlayGameController& controller) {
    switch (phase) {
        case Phase::Idle:
        case Phase::Settling:
            return false;
        case Phase::HeldBack:
            if (IsFrameUsedUp(controller)) return false;
            // Still the same step is due: nextStep has not moved while the steps were held back.
            EditorLogger::Log("AfterPlayGameState.ActivateStep Restart: {}", FramesSinceStart(controller));
            phase = Phase::Choosing;
            return true;
        case Phase::Running:
            if (!runningStep->IsDone()) return false;
            FinishStep(controller);
            return true;
        case Phase::Choosing:
            break;
    }
    // Chosen before the frame is checked, so that a list with nothing left to do ends now and not
    // a frame later.
    AfterMatchStep* const step = ChooseStep(controller);
    if (!step) {
        EndSteps(controller);
        return false;
    }
    if (IsFrameUsedUp(controller)) {
        EditorLogger::Log("AfterPlayGameState.ActivateStep Too Long: {}", FramesSinceStart(controller));
        phase = Phase::HeldBack;
        return false;
    }
    StartStep(controller, *step);
    return true;
}

// Steps that are passed over here stay passed over for this run. The one returned is not yet
// counted as done, since only StartStep moves beyond it; a held-back step is therefore found
// again.
AfterMatchStep* AfterPlayGameState::ChooseStep(const PlayGameController& controller) {
    for (; nextStep < steps.size(); ++nextStep) {
        AfterMatchStep& step = *steps[nextStep];
        if (isSimulation && !step.RunsInSimulation()) continue;
        // Another one has looked at this very board.
        if (lookedFrame == controller.FrameCount() && step.OnlyLooks()) continue;
        return &step;
    }
    return nullptr;
}

void AfterPlayGameState::StartStep(PlayGameController& controller, AfterMatchStep& step) {
    const int thisRun = run;
    stepFrame = controller.FrameCount();
    // Kept in a local until the check below: a call that starts the steps anew may have set
    // runningStep for its own run, and storing this task would overwrite it.
    engine::Task<StepResult> started = step.Activate(controller, timePaused);
    // It may have ended the play, too.
    if (thisRun != run || phase == Phase::Idle) return;
    runningStep = std::move(started);
    ++nextStep;
    phase = Phase::Running;
}

void AfterPlayGameState::FinishStep(PlayGameController& controller) {
    // Taken out of the member first, so that runningStep is empty before a state is pushed and
    // calls can come back in here.
    engine::Task<StepResult> ended = std::move(*runningStep);
    runningStep.reset();
    phase = Phase::Choosing;
    // Stands for a step that failed as well: it may have changed part of the board, so a PLAY
    // follows it.
    StepResult result = StepResult::FINISHED;
    if (ended.Error()) {
        // One broken step must not stop the play: note it and go on with the next.
        controller.Start(std::move(ended));
    } else {
        result = ended.Result();
    }
    if (controller.GetCurrentStateIndex() == GameStateIndex::FAIL) {
        // The step has ended the game itself: nothing goes on top of that.
        phase = Phase::Idle;
        return;
    }
    if (result == StepResult::GAME_OVER) {
        phase = Phase::Idle;
        controller.PushState(GameStateIndex::FAIL, ForcedEnd{});
        return;
    }
    // While a step waits, the board may change without it.
    const bool isUnchanged = result == StepResult::UNCHANGED && stepFrame == controller.FrameCount();
    if (isUnchanged && controller.IsBoardStable()) {
        // StartStep has already moved on, so the step that just ended is the one before nextStep.
        // Later steps that only look are skipped for the rest of this frame.
        if (steps[nextStep - 1]->OnlyLooks()) lookedFrame = stepFrame;
        return;
    }
    // After the PLAY the board may differ, so the next look has to be made even within the same
    // frame.
    lookedFrame = 0;
    // PLAY may end within the push.
    phase = Phase::Settling;
    controller.PushState(GameStateIndex::PLAY,
                         result == StepResult::WAIT_UPDATE ? StateParam(WaitUpdate{}) : StateParam());
}

void AfterPlayGameState::EndSteps(PlayGameController& controller) {
    if (EditorLogger::EnableLog()) {
        EditorLogger::Log("AfterPlayGameState.ActivateStep END: {}, {}", FramesSinceStart(controller),
                          controller.CurrentStates().size());
    }
    phase = Phase::Idle;
    // As PLAY does: without one, what the last move has hit would still count as hit.
    controller.ResetMatchStates();
    controller.PopState();
}

// Without a view there is no frame to keep to, and the steps are not held back.
bool AfterPlayGameState::IsFrameUsedUp(const PlayGameController& controller) {
    return controller.View() && controller.View()->IsFrameUsedUp();
}

int64_t AfterPlayGameState::FramesSinceStart(const PlayGameController& controller) const {
    return controller.FrameCount() - startFrame;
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
    if (phase != Phase::Idle) EditorLogger::Log("AfterPlayGameState.Dispose");
    phase = Phase::Idle;
    CancelStep();
}

void AfterPlayGameState::CancelStep() {
    if (runningStep) EditorLogger::Log("AfterPlayGameState.ActivateStep Operation Cancelled");
    runningStep.reset();
}

// Both lists must hold the same steps in the same order, as they are paired by position. If step 2
// is running over there, nextStep is already 3 and this board goes on with 3; a held-back step is
// tried here again.
void AfterPlayGameState::TakeOver(const GameState& other) {
    const auto& theirs = static_cast<const AfterPlayGameState&>(other);
    nextStep = theirs.nextStep;
    startFrame = theirs.startFrame;
    isSimulation = theirs.isSimulation;
    timePaused = theirs.timePaused;
    // What they wait for is not on this board.
    const bool goesOn = theirs.phase == Phase::Running || theirs.phase == Phase::HeldBack;
    phase = goesOn ? Phase::Choosing : theirs.phase;
    for (size_t index = 0; index < std::min(steps.size(), theirs.steps.size()); ++index)
        steps[index]->TakeOver(*theirs.steps[index]);
}

void AfterPlayGameState::MoveToCopy(BoardCopy& copy) {
    for (const std::unique_ptr<AfterMatchStep>& step : steps)
        step->MoveToCopy(copy);
}

}  // namespace board
