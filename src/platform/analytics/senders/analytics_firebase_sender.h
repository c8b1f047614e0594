#pragma once

#include "engine/device/mobile_sdk.h"
#include "platform/analytics/analytics_sender.h"
#include "platform/core/application_event_helper.h"

namespace platform {

// The hub's sender for the analytics of the mobile back-end SDK, which gets only the events that campaigns
// are steered by. What comes before the SDK has started waits for it.
class AnalyticsFirebaseSender final : public IAnalyticsSender,
                                      public IUserPropertyListener,
                                      public IApplicationEventListener {
public:
    AnalyticsFirebaseSender() { ApplicationEventHelper::AddListener(*this); }

    ANALYTICS_TYPE AnalyticsType() const override { return ANALYTICS_TYPE::FIREBASE; }
    int SendLog(const std::string& eventName, EventParameters eventParameters, ANALYTICS_TYPE) override;
    void OnSetUserProperty(const std::string& key, const std::string& value) override;

    // It lets go of the SDK, so those who still log at the quit come first.
    int CallbackOrder() const override { return 32; }
    void OnApplicationQuit() override;

    static bool IsRecommendedEventName(std::string_view eventName);

private:
    static engine::SdkParameters CreateFirebaseLogData(const std::string& eventName, const ValueMap& dict);
    static engine::SdkParameter ConvertEntryToParameter(const std::string& key, const EventValue& value,
                                                        const std::string& eventName);
};

}  // namespace platform
