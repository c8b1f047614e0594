#pragma once

#include "platform/ump/ump_privacy_signal.h"

#include <optional>
#include <string>

namespace platform {

// Reports each change of the opt-out to analytics once, across restarts.
class UsOptOutLogger {
public:
    static constexpr const char* LAST_LOGGED_KEY = "QJCONSENT_US_OPTOUT_LOGGED";
    static constexpr const char* EVENT_NAME = "qorvi_us_optout";
    static constexpr const char* OPTED_OUT = "opted_out";
    static constexpr const char* NOT_OPTED_OUT = "not_opted_out";

    static void AfterSceneLoad();
    // From any thread.
    static void OnUsOptOutChanged(UsOptOutState state);
    static void LogIfChanged(UsOptOutState state);
    static std::optional<std::string> ToLogValue(UsOptOutState state);
};

}  // namespace platform
