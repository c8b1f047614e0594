#pragma once

#include "platform/analytics/event_log/log_schema.h"

#include <optional>

namespace platform {

// Makes the records of the own event log. Names and order of their fields are what the server reads.
class TallyfernDataBuilder {
public:
    static constexpr const char* DATE_FORMAT = "yyyy-MM-dd HH:mm:ss";
    // The user property with the account's id.
    static constexpr const char* OstraneId_Key = "OstraneId";

    // Not while the time is being fetched anew.
    static bool IsValidServerTime();
    static bool HasFinishedInit();

    // Nothing, and the log says why, when a parameter has the name of a field that every record has.
    static std::optional<LogSchema> TryCreateQuivelLogSavingData(const std::string& eventName,
                                                                 const TextMap& eventParam);
    // The fields as they are sent: "logdate" is then the moment of the event on the server's clock.
    static TextMap CreateQuivelLogLoadingData(LogSchema queriedLog);

private:
    static TextMap CreateQuivelLogData(const LogSchema& row, const TextMap& ps);
};

}  // namespace platform
