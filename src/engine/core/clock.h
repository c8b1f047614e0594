#pragma once

#include "engine/core/moment.h"

#include <optional>
#include <string>

namespace engine {

// The machine's clocks: the date and time of day, and steady ones for measuring. For what happens over
// frames use the frame loop's time. May be read from any thread.
class Clock {
public:
    static Moment UtcNow();
    static DateTime Now() { return UtcNow().ToLocal(); }
    // Since some moment; never set back. Stands still while the device sleeps.
    static TimeSpan RunningTime();
    // The same, but it runs on through sleep.
    static TimeSpan TimeSinceBoot();
    // Another each time that the device is switched on: only while it stays the same do two readings of
    // TimeSinceBoot belong together.
    static std::string BootId();

    // What a player can do in the device's settings, for testers: a date that is wrong by that much, and
    // another zone ("Asia/Seoul"; false when there is none of that name). Set the zone before threads start.
    static void SetDateError(TimeSpan error);
    static bool SetTimeZone(const std::string& name);
};

// For tests and headless plays: while it lives, the clocks begin at `utcNow` and go on with the frame loop's
// clock, in a pause too, and with what Advance adds. The device was switched on at `bootedAt`, by the true
// date, so that two runs of one boot know of the time between them.
class VirtualTime {
public:
    explicit VirtualTime(Moment utcNow, Moment bootedAt = Moment(std::chrono::year(2000) / 1 / 1));
    VirtualTime(const VirtualTime&) = delete;
    VirtualTime& operator=(const VirtualTime&) = delete;
    ~VirtualTime();

    void Advance(TimeSpan span) { advanced += span; }
    // The device sleeps: all but the running time goes on.
    void Sleep(TimeSpan span) { slept += span; }
    // The player sets the date: the steady clocks notice nothing.
    void SetUtcNow(Moment utcNow) { start = utcNow - Passed() - slept; }
    // Whatever the player has set.
    Moment TrueNow() const { return trueStart + Passed() + slept; }
    // The device is switched off and on again. Whoever holds a reading of TimeSinceBoot has to begin anew.
    void Reboot() { bootedAt = TrueNow(); }
    // Until this object goes. Throws when there is no zone of that name.
    void SetTimeZone(const std::string& name);

private:
    friend class Clock;
    TimeSpan Passed() const;

    Moment start, trueStart, bootedAt;
    TimeSpan advanced{}, slept{};
    TimeSpan runningTimeAtStart;
    double loopTimeAtStart;
    std::optional<std::string> zoneAtStart;
    VirtualTime* outer;
};

}  // namespace engine
