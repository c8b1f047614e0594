/*
 * Delays an action by wrapping it in a routine that yields first, then calls it.
 */
#include "platform/tasks/task_manager.h"

namespace platform {
namespace {

Routine AfterFrames(std::function<void()> act, int count) {
    // With a count of 0 nothing is yielded, so `act` runs in the first step.
    for (int i = 0; i < count; ++i)
        co_yield {};
    act();
}

Routine AfterSeconds(std::function<void()> act, double seconds) {
    co_yield WaitForSeconds{seconds};
    act();
}

}  // namespace

void TaskManager::DoNextFrame(std::function<void()> act, int yieldCount) {
    StartRoutine(AfterFrames(std::move(act), yieldCount));
}

void TaskManager::DoSecondsAfter(std::function<void()> act, double sec) {
    StartRoutine(AfterSeconds(std::move(act), sec));
}

}  // namespace platform
