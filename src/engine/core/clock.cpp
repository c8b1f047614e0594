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

double Clock::Seconds() {
    using Seconds = std::chrono::duration<double>;
    if (virtualTime) return virtualTime->secondsAtStart + Seconds(virtualTime->Passed()).count();
    return Seconds(std::chrono::steady_clock::now().time_since_epoch()).count();
}

VirtualTime::VirtualTime(DateTime utcNow)
    : start(utcNow), secondsAtStart(Clock::Seconds()), loopTimeAtStart(LoopTime()), outer(virtualTime) {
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
