#pragma once

#include "platform/analytics/analytics_sender.h"
#include "platform/analytics/event_log/tallyfern_dispatcher.h"

#include <optional>

namespace platform {

// The hub's sender for our own event log, the service "eventlog". Records wait in memory; sending begins with
// the first one that finds a network.
class AnalyticsQuivelSender final : public IAnalyticsRequestableSender, public IUserPropertyHolder {
public:
    ANALYTICS_TYPE AnalyticsType() const override { return ANALYTICS_TYPE::QUIVEL; }
    int SendLog(const std::string& eventName, EventParameters eventParameters, ANALYTICS_TYPE) override;
    void SetInterval(int milliseconds) override { pace.interval = milliseconds; }
    void SetRequestCountAtOnce(int count) override { pace.requestCountAtOnce = count; }

private:
    void DispatchLog(const std::string& eventName, const TextMap& ps);

    MemoryList<LogSchema> database;
    DispatchPace pace;
    std::optional<TallyfernDispatcher> dispatcher;
};

}  // namespace platform
