#include "engine/core/clock.h"

#include "engine/core/frame_loop.h"

namespace engine {
namespace {

VirtualTime* virtualTime = nullptr;

double LoopTime() {
    return FrameLoop::HasCurrent() ? FrameLoop::Current().UnscaledTime() : 0;
}

}  // namespace

DateTime Clock::UtcNow() {
    if (virtualTime) return virtualTime->start + virtualTime->Passed();
    return DateTime::FromUtc(std::chrono::system_clock::now());
}

TimeSpan Clock::RunningTime() {
    if (virtualTime) return virtualTime->runningTimeAtStart + virtualTime->Passed();
    return std::chrono::floor<TimeSpan>(std::chrono::steady_clock::now().time_since_epoch());
}

VirtualTime::VirtualTime(DateTime utcNow)
    : start(utcNow),
      runningTimeAtStart(Clock::RunningTime()),
      loopTimeAtStart(LoopTime()),
      outer(virtualTime) {
    virtualTime = this;
}

VirtualTime::~VirtualTime() {
    virtualTime = outer;
}

TimeSpan VirtualTime::Passed() const {
    const std::chrono::duration<double> inLoop(LoopTime() - loopTimeAtStart);
    return advanced + std::chrono::round<TimeSpan>(inLoop);
}

}  // namespace engine
