#pragma once

#include "engine/core/moment.h"
#include "platform/analytics/event_value.h"

#include <string>

namespace platform {

enum class LogState { PENDING, SENDING, FAILURE };

// One record of the own event log while it waits to be sent.
struct LogSchema {
    std::string logSchemaId;
    engine::Moment timeStamp;  // the device's, in UTC
    std::string eventName;
    TextMap log;  // ready to stand in an address
    LogState state = LogState::PENDING;
    int tryCount = 0;
};

}  // namespace platform
