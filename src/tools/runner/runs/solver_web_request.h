#pragma once

#include "engine/core/date_time.h"
#include "engine/core/tasks/task.h"

#include <optional>
#include <string>
#include <vector>

namespace tools {

struct DefaultSolverWebRequestParameter {
    std::string RunGroup{};
    int LevelIndex = 0;
    engine::TimeSpan ExecutionTime{};
    std::string EndResult{};
    int InitialMoveCount = 0;
    int UsedMoveCount = 0;
    std::vector<std::string> Values{};
};
using ISolverWebRequestParameter = DefaultSolverWebRequestParameter;

// Tells the endpoint of unattended runs, whose address is the setting "Solver.LogUrl", of one result.
class SolverWebRequest {
public:
    // False when it has not arrived.
    static engine::Task<bool> SendLog(ISolverWebRequestParameter parameter);
};

}  // namespace tools
