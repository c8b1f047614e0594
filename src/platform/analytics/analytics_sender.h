#pragma once

#include "platform/analytics/analytics_type.h"
#include "platform/analytics/event_parameters.h"

#include <stdexcept>
#include <string>

namespace platform {

// Takes events to one service. Only the hub talks to it; it delivers on the main thread.
class IAnalyticsSender {
public:
    virtual ~IAnalyticsSender() = default;

    virtual ANALYTICS_TYPE AnalyticsType() const = 0;
    // On the thread that logs.
    virtual EventParameters MakeParamsFromValues(const EventValues& paramValues) const {
        return EventParameters::CreateDictFromValues(paramValues);
    }
    // Gives a status of QorviConstants.
    virtual int SendLog(const std::string& eventName, EventParameters eventParameters,
                        ANALYTICS_TYPE analyticsType) = 0;
};

// One that sends in batches.
class IAnalyticsRequestableSender : public IAnalyticsSender {
public:
    virtual void SetInterval(int milliseconds) = 0;
    virtual void SetRequestCountAtOnce(int count) = 0;
};

// A sender that is told of each user property that consent lets through.
class IUserPropertyListener {
public:
    virtual ~IUserPropertyListener() = default;
    virtual void OnSetUserProperty(const std::string& key, const std::string& value) = 0;
};

// One that reads the user properties when it needs them.
class IUserPropertyHolder {
public:
    // All share the one table. Main thread only.
    static TextMap& UserProperty();
};

class IPurchaseEventSender {
public:
    virtual ~IPurchaseEventSender() = default;
    virtual void SendPurchaseEventRequest(const EventParameters& purchaseEventParam) = 0;
};

class IAdEventSender {
public:
    virtual ~IAdEventSender() = default;
    virtual void SendAdEventRequest(const EventParameters& adEventParam) = 0;
};

class InvalidAnalyticsSenderException : public std::runtime_error {
public:
    explicit InvalidAnalyticsSenderException(const std::string& message = "") : runtime_error(message) {}
};

// Writes to the log what it is given. No mask selects it.
class AnalyticsMockSender final : public IAnalyticsSender, public IUserPropertyHolder {
public:
    ANALYTICS_TYPE AnalyticsType() const override { return ANALYTICS_TYPE::NONE; }
    int SendLog(const std::string& eventName, EventParameters eventParameters, ANALYTICS_TYPE) override;

    TextMap userProperty;
};

}  // namespace platform
