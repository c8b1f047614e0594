#pragma once

#include "engine/core/date_time.h"

namespace engine {

// The machine's clocks: the date and time of day, and a steady one for measuring. For what happens over
// frames use the frame loop's time. May be read from any thread.
class Clock {
public:
    static DateTime UtcNow();
    static DateTime Now() { return UtcNow().ToLocal(); }
    // Since some moment; never set back.
    static TimeSpan RunningTime();
};

// For tests and headless plays: while it lives, the clocks begin at `utcNow` and go on with the frame loop's
// unscaled time, and with what Advance adds.
class VirtualTime {
public:
    explicit VirtualTime(DateTime utcNow);
    VirtualTime(const VirtualTime&) = delete;
    VirtualTime& operator=(const VirtualTime&) = delete;
    ~VirtualTime();

    void Advance(TimeSpan span) { advanced += span; }

private:
    friend class Clock;
    TimeSpan Passed() const;

    DateTime start;
    TimeSpan advanced{};
    TimeSpan runningTimeAtStart;
    double loopTimeAtStart;
    VirtualTime* outer;
};

}  // namespace engine
