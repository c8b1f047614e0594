#pragma once

#include "engine/core/date_time.h"

#include <cstdint>

namespace engine {
class JsonValue;
}

namespace game {

// A time in a synced record: milliseconds since 1970, in whatever zone its feature keeps it. 0 is no time,
// and so is the zero date.
class TimeStamp {
public:
    TimeStamp() = default;
    TimeStamp(engine::DateTime time);
    bool operator==(const TimeStamp&) const = default;

    explicit operator bool() const { return milliseconds != 0; }
    engine::DateTime Time() const;

    engine::JsonValue ToJson() const;
    // Refuses what lies beyond the calendar.
    static TimeStamp FromJson(const engine::JsonValue& json);

private:
    int64_t milliseconds = 0;
};

}  // namespace game
