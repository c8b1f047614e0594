/*
 * Turns dates into milliseconds and back for synced records, keeping 0 for no time in both
 * directions.
 */
#include "game/meta/sync/records/time_stamp.h"

#include "engine/core/json/json_record.h"
#include "platform/time/date_time_extension.h"

namespace game {

using platform::DateTimeExtension;

TimeStamp::TimeStamp(engine::DateTime time)
    : milliseconds(time.IsZero() ? 0 : DateTimeExtension::ToTimestamp(time)) {}

engine::DateTime TimeStamp::Time() const {
    return *this ? DateTimeExtension::ToDateTime(milliseconds) : engine::DateTime();
}

engine::JsonValue TimeStamp::ToJson() const {
    return milliseconds;
}

TimeStamp TimeStamp::FromJson(const engine::JsonValue& json) {
    // The date conversion does the range check; the implicit constructor then brings the date back
    // to milliseconds.
    return DateTimeExtension::ToDateTime(engine::FromJson<int64_t>(json));
}

}  // namespace game
