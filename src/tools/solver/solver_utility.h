#pragma once

#include "foundation/core/subject_manager.h"
#include "foundation/diagnostics/singleton.h"

#include <vector>

namespace board {
class PlayGameController;
}

namespace tools {

class ISolverMoveEvent : public foundation::SubjectEvent<ISolverMoveEvent> {
public:
    virtual void OnStart() {}
    // The board has taken the move.
    virtual void Move(const std::vector<int>& inputs, board::PlayGameController& controller) = 0;
    virtual void OnEnd() {}
};

struct SolverSettings {
    bool enableLog = false;
    double moveLimitSeconds = 3;     // for looking ahead, for each move
    float simulationMultiple = 0.5;  // what the score of a later move counts
};

// What all solvers share.
class SolverUtility : public foundation::Singleton<SolverUtility> {
public:
    SolverSettings settings;
    // For ISolverMoveEvent.
    foundation::SubjectManager& SubjectManager() { return subjectManager; }

    // A board does not come to rest.
    static void LogEndlessLoop();
    static bool IsLogEnabled() { return Instance().settings.enableLog; }
    // Lost or won, or without a move left.
    static bool IsGameEnd(const board::PlayGameController& controller);

private:
    foundation::SubjectManager subjectManager;
};

}  // namespace tools
