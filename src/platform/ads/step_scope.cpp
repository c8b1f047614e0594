/*
 * Hands steps to three schedulers, each step wrapped by Bind first, so that one whose scope has
 * gone or been renewed does nothing when its turn comes, and measures the ads' real time.
 */
#include "platform/ads/step_scope.h"

#include "engine/core/clock.h"
#include "engine/device/ad_mediation.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/tasks/task_manager.h"

namespace platform::promotion {
namespace {

struct RealTimeStart : foundation::Singleton<RealTimeStart> {
    engine::TimeSpan time = engine::Clock::RunningTime();
};

}  // namespace

void StepScope::Post(std::function<void()> step) const {
    engine::AdMediation::Required().ExecuteInUpdate(Bind(std::move(step)));
}

void StepScope::NextFrame(std::function<void()> step) const {
    TaskManager::DoNextFrame(Bind(std::move(step)));
}

void StepScope::After(double seconds, std::function<void()> step) const {
    TaskManager::DoSecondsAfter(Bind(std::move(step)), seconds);
}

double RealTime() {
    // Fetched before the clock is read again: if this call is the one that creates the start, the
    // difference still can't fall below zero.
    const engine::TimeSpan start = RealTimeStart::Instance().time;
    return std::chrono::duration<double>(engine::Clock::RunningTime() - start).count();
}

}  // namespace platform::promotion
