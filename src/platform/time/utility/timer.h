#pragma once

#include "engine/core/moment.h"
#include "platform/time/time_base.h"

#include <string>
#include <string_view>

namespace platform::utility {

// A countdown to a local time. Asking it costs nearly nothing.
class Timer {
public:
    Timer(engine::DateTime localDestTime, TimeBase base) { Init(localDestTime, base); }
    // The start time stays.
    void Init(engine::DateTime localDestTime, TimeBase newBase);

    TimeBase Base() const { return base; }
    bool UseServerTime() const { return base == TimeBase::Server; }
    engine::DateTime DestTime() const { return destTime; }
    engine::Moment End() const { return engine::Moment::FromLocal(destTime); }
    // When it was last set or looked after; it only moves forward.
    engine::DateTime StartTime() const { return startTime; }
    void SetStartTime(engine::DateTime localTime);
    std::string StartTimeString() const;
    std::string DestTimeString() const;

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
};

}  // namespace platform::utility
