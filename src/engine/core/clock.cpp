/*
 * Answers for the date and the steady clocks from the machine or, while a VirtualTime lives, from
 * that object. Virtual readings are a value caught at the start plus Passed, which is the loop's
 * time since then and what was advanced. A VirtualTime made within another puts the outer one back
 * when it goes, so they must end in reverse order.
 */
#include "engine/core/clock.h"

#include "engine/core/files.h"
#include "engine/core/frame_loop.h"

#include <atomic>
#include <cstdlib>
#include <filesystem>

namespace engine {
namespace {

VirtualTime* virtualTime = nullptr;
std::atomic<TimeSpan> dateError;

double LoopTime() {
    return FrameLoop::HasCurrent() ? FrameLoop::Current().ClockTime() : 0;
}

// None: the machine's own.
std::optional<std::string> ChosenZone() {
    const char* const name = std::getenv("TZ");
    return name ? std::optional<std::string>(name) : std::nullopt;
}

void ChooseZone(const std::optional<std::string>& name) {
    if (name == ChosenZone()) return;
    if (name) {
        setenv("TZ", name->c_str(), 1);
    } else {
        unsetenv("TZ");
    }
    // Makes the C library read TZ again.
    tzset();
}

}  // namespace

Moment Clock::UtcNow() {
    // From 12:00, with 30 seconds in the loop, a minute advanced and an hour slept, this gives
    // 13:01:30, while the running time has grown by 90 seconds.
    const Moment now = virtualTime ? virtualTime->start + virtualTime->Passed() + virtualTime->slept
                                   : Moment(std::chrono::system_clock::now());
    return now + dateError.load();
}

TimeSpan Clock::RunningTime() {
    if (virtualTime) return virtualTime->runningTimeAtStart + virtualTime->Passed();
    return std::chrono::floor<TimeSpan>(std::chrono::steady_clock::now().time_since_epoch());
}

TimeSpan Clock::TimeSinceBoot() {
    if (virtualTime) return virtualTime->TrueNow() - virtualTime->bootedAt;
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    // Whole ticks only: 1234 nanoseconds count as 12.
    return std::chrono::seconds(time.tv_sec) +
           std::chrono::floor<TimeSpan>(std::chrono::nanoseconds(time.tv_nsec));
}

std::string Clock::BootId() {
    if (virtualTime) return "virtual " + std::to_string(virtualTime->bootedAt.ToUtc().Ticks());
    // Read once, as it cannot change while the process lives. Empty when the file cannot be read.
    static const std::string id = ReadFile("/proc/sys/kernel/random/boot_id").value_or("");
    return id.substr(0, id.find('\n'));
}

void Clock::SetDateError(TimeSpan error) {
    dateError = error;
}

bool Clock::SetTimeZone(const std::string& name) {
    // The C library takes a name that it doesn't know for UTC, and says nothing.
    if (!std::filesystem::is_regular_file("/usr/share/zoneinfo/" + name)) return false;
    ChooseZone(name);
    return true;
}

VirtualTime::VirtualTime(Moment utcNow, Moment bootedAt)
    : start(utcNow),
      trueStart(utcNow),
      bootedAt(bootedAt),
      runningTimeAtStart(Clock::RunningTime()),
      loopTimeAtStart(LoopTime()),
      zoneAtStart(ChosenZone()),
      outer(virtualTime) {
    // Only now: RunningTime, asked above, must still answer from the outer clock or the machine.
    virtualTime = this;
}

VirtualTime::~VirtualTime() {
    ChooseZone(zoneAtStart);
    virtualTime = outer;
}

void VirtualTime::SetTimeZone(const std::string& name) {
    if (!Clock::SetTimeZone(name)) throw std::invalid_argument("there is no time zone " + name);
}

TimeSpan VirtualTime::Passed() const {
    const std::chrono::duration<double> inLoop(LoopTime() - loopTimeAtStart);
    return advanced + std::chrono::round<TimeSpan>(inLoop);
}

}  // namespace engine
