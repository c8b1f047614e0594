#pragma once

#include "engine/core/tasks/task_scope.h"
#include "platform/analytics/analytics_sender.h"

#include <vector>

namespace platform {

// The hub's sender for the attribution SDK. Its events carry the user properties. Those that come before
// AppsFlyerManager has started leave with the first one after it.
class AnalyticsAppsflyerSender final : public IAnalyticsSender,
                                       public IUserPropertyHolder,
                                       public IPurchaseEventSender,
                                       public IAdEventSender {
public:
    ANALYTICS_TYPE AnalyticsType() const override { return ANALYTICS_TYPE::APPSFLYER; }
    int SendLog(const std::string& eventName, EventParameters eventParameters, ANALYTICS_TYPE) override;
    // Of a PurchaseEventSchema.
    void SendPurchaseEventRequest(const EventParameters& purchaseEventParam) override;
    // Of an AdEventSchema. A revenue that we have only estimated ourselves is held to the service's cap.
    void SendAdEventRequest(const EventParameters& adEventParam) override;

private:
    void SendLogInternal(const std::string& eventName, TextMap values);
    static engine::Task<> ReportAdRevenue(EventParameters adEventParam);

    std::vector<std::pair<std::string, TextMap>> beforeSendLog;
    engine::TaskScope reports{"the reports of ad revenue"};
};

}  // namespace platform
