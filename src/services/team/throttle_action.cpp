#include "services/team/throttle_action.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "platform/core/warn_on_failure.h"

namespace services::team {

void ThrottleWindow::OpenOrShorten() {
    if (currentTask.IsDone()) {
        currentTask = Throttle();
    } else if (currDuration > 0) {
        currDuration *= 0.8f;
    }
}

void ThrottleWindow::CallGuarded() {
    platform::WarnOnFailure("ThrottleAction.CallEventAction: ", [this] { CallEventAction(); });
}

engine::Task<> ThrottleWindow::Throttle() {
    currDuration = delayDuration;
    engine::TimeSpan previous = engine::Clock::RunningTime();
    while (currDuration > 0) {
        co_await engine::NextFrame();
        const engine::TimeSpan now = engine::Clock::RunningTime();
        currDuration -= std::chrono::duration<float>(now - std::exchange(previous, now)).count();
    }
    CallGuarded();
}

}  // namespace services::team
