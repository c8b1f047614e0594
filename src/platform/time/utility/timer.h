#pragma once

#include "engine/core/moment.h"
#include "platform/time/time_base.h"

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>

namespace platform::utility {

// A countdown. What lasts for a time ends at a moment: an hour stays an hour when the phone's zone changes or
// summer time begins. What belongs to the calendar ends when the clock on the wall shows its end. Asking it
// costs nearly nothing.
//
// A length of time that begins or grows while the time is only guessed is marked as such: each look then
// notes what is left by that guess, and the first by a trusted time puts the end right.
class Timer {
public:
    // By how much a clock is ahead of UTC.
    using UtcOffset = std::optional<std::chrono::minutes>;

    Timer(engine::Moment end, TimeBase base) { Init(end, base); }
    // Without an offset it follows the calendar, wherever the phone goes.
    Timer(engine::DateTime destTime, TimeBase base, UtcOffset offset = {}) { Init(destTime, base, offset); }
    // The start time stays.
    void Init(engine::Moment end, TimeBase newBase);
    void Init(engine::DateTime newDestTime, TimeBase newBase, UtcOffset newOffset = {});

    TimeBase Base() const { return base; }
    bool UseServerTime() const { return base == TimeBase::Server; }
    engine::Moment End() const;

    // These are readings of the clock by which it was set.
    engine::DateTime DestTime() const { return std::max(destTime, trustedDestTime.value_or(destTime)); }
    UtcOffset Offset() const { return offset; }
    // When it was last set or looked after; it only moves forward.
    engine::DateTime StartTime() const { return startTime; }
    void SetStartTime(engine::DateTime time);
    // Looks after it. True when that has changed more than the start time.
    bool Look();
    std::string StartTimeString() const;
    std::string DestTimeString() const;

    bool IsGuessed() const { return trustedDestTime.has_value(); }
    // Its end was set by a guess. `trustedEnd`: of what a trusted time had set, with all that was added
    // since.
    void SetGuessed(engine::DateTime trustedEnd = {}) { trustedDestTime = trustedEnd; }
    // A guess can't tell whether what a trusted time had set is over. So it counts both ways, from that end
    // and from now, until the later one is known.
    void AddByGuess(engine::TimeSpan span);
    engine::DateTime GuessedDestTime() const { return destTime; }
    engine::DateTime TrustedDestTime() const { return trustedDestTime.value_or(engine::DateTime()); }

    // What that clock shows now.
    engine::DateTime Now() const;

    // What is left; negative once it is done.
    engine::TimeSpan Span() const;
    bool IsDone() const { return Span() <= engine::TimeSpan::zero(); }

    std::string_view DefaultFormatString() const;
    std::string Display() const { return DisplayByFormat(DefaultFormatString()); }
    // With a pattern for foundation::ToText, which shows no sign.
    std::string DisplayByFormat(std::string_view format) const;

private:
    TimeBase base = TimeBase::Device;
    engine::DateTime startTime;
    engine::DateTime destTime;
    UtcOffset offset;
    std::optional<engine::DateTime> trustedDestTime;  // of one that is guessed
};

}  // namespace platform::utility
