#pragma once

#include "engine/core/date_time.h"

#include <cstdint>

namespace platform {

// Milliseconds since 1970, as records on the wire hold their dates. No time zone is applied either way.
class DateTimeExtension {
public:
    // Throws for a number that lies outside the years 1 to 9999.
    static engine::DateTime ToDateTime(int64_t milliseconds);
    static int64_t ToTimestamp(engine::DateTime time);
};

}  // namespace platform
