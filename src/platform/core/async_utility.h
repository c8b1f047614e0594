#pragma once

#include "engine/core/tasks/task.h"

#include <functional>
#include <string>

namespace platform {

class AsyncUtility {
public:
    static constexpr double frameBudget = 0.1;

    // Awaits the steps one after another. They share a frame until `budget` seconds have passed since the run
    // began or last waited; a step is never interrupted. One that fails is logged and ends the run.
    static engine::Task<> RunActions(std::string logName, int count, std::function<engine::Task<>(int)> step,
                                     double budget = frameBudget);

    static constexpr int readinessPolls = 15;
    // Asks once a second of scaled time, and gives up a second after the last poll. The log follows it under
    // the first name, and tells of giving up under the second.
    static engine::Task<bool> PollUntilReady(std::string logName, std::string timeoutLogName,
                                             std::function<bool()> isReady);
};

}  // namespace platform
