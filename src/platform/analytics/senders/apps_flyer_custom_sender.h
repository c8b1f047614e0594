#pragma once

#include "engine/core/tasks/task.h"
#include "platform/analytics/event_value.h"

#include <string>

namespace platform {

// Reports our ads for other games straight to the attribution service, "crosspromotion". The map must bring
// "appid", "af_siteid", "af_ad", "af_cost_value" and "c"; the publisher and the cost's model and currency are
// written into it. Without a network or consent a report is dropped.
class AppsFlyerCustomSender {
public:
    static constexpr const char* pubid = "vostrel";
    static constexpr const char* cost_model = "CPI";
    static constexpr const char* cost_currency = "USD";

    static void SendCPImpressionEvent(TextMap& parameters);
    static void SendCPClickEvent(TextMap& parameters);
    // Logs the first that is missing.
    static bool ValidateParameters(const TextMap& parameters);

private:
    static bool Complete(TextMap& parameters);
    static engine::Task<> SendEventLog(std::string url, std::string query);
};

}  // namespace platform
