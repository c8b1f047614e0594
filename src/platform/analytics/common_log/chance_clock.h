#pragma once

#include "foundation/diagnostics/stopwatch.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_utils.h"

#include <optional>
#include <string>

namespace platform::commonlog {

// "12.50", or "12,50" where the device writes it so.
inline std::string WithTwoDeviceDecimals(double number) {
    return AnalyticsUtils::InDeviceCulture(foundation::Format("{0:0.00}", number));
}

// A stopwatch of real time that is made standing at zero.
class ChanceClock {
public:
    bool IsTicking() const { return chanceWatch.has_value(); }
    void ResetAll() { *this = {}; }
    void WorkOn() {
        if (!chanceWatch) chanceWatch.emplace();
    }
    void Stop() {
        earlierSeconds = GetSeconds();
        chanceWatch.reset();
    }

    double GetSeconds() const { return earlierSeconds + (chanceWatch ? chanceWatch->ElapsedSeconds() : 0); }
    std::string CalcTime() const { return WithTwoDeviceDecimals(GetSeconds()); }

private:
    std::optional<foundation::Stopwatch> chanceWatch;
    double earlierSeconds = 0;
};

}  // namespace platform::commonlog
