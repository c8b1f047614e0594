#pragma once

#include "foundation/diagnostics/singleton.h"
#include "platform/analytics/analytics_sender.h"
#include "platform/core/application_event_helper.h"
#include "platform/core/platform.h"

#include <atomic>
#include <deque>
#include <limits>
#include <memory>
#include <mutex>

namespace platform {

struct AdEventSchema;

// The hub through which every event and user property passes; callers reach it through AnalyticsHelper.
// Senders are added before the first event. LogEvent may be called from any thread, and from inside a sender;
// all else belongs to the main thread.
class AnalyticsManager : public foundation::Singleton<AnalyticsManager>,
                         public IApplicationEventListener,
                         public IUserPropertyHolder {
public:
    AnalyticsManager();

    // To the platform's start-up, to consent and to the profile.
    void BindEvents();

    bool AddSender(std::shared_ptr<IAnalyticsSender> sender);
    bool RemoveSender(const IAnalyticsSender& sender);
    int SenderCount() const { return static_cast<int>(senders.size()); }
    void SetLogInterval(int millisecond);
    void SetLogCountAtOnce(int count);

    std::optional<std::string> GetUserProperty(std::string_view key) const;
    void SetUserProperty(const std::string& key, const std::string& value);

    bool LogEvent(const std::string& eventName, EventValues paramValues);
    bool LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                  EventParameters eventParameters);

    bool LogItemUse(const std::string& item, int count, int total, const std::string& where, float unitPrice);
    bool LogItemBuy(const std::string& item, int count, int total, const std::string& where, float unitPrice);
    bool LogItemEarn(const std::string& item, int count, int total, const std::string& where,
                     float unitPrice);

    bool StartStageEvent(const std::string& stage, int level);
    bool EndStageEvent(bool state, int level);

    void SendPurchaseEventRequest(const EventParameters& purchaseEventParam);
    void SendAdEventRequest(const AdEventSchema& adEventSchema);
    void SendAdEventRequest(const EventParameters& adEventParam);

    void OnApplicationPause(bool pause) override;
    void OnApplicationQuit() override;

    // False while the player is in a country that asks for consent and has not agreed to the terms.
    static bool HasConsent();

private:
    // One sender's copy of an event of another thread.
    struct AnalyticsInfo {
        std::shared_ptr<IAnalyticsSender> sender;
        std::string eventName;
        EventParameters eventParameters;
        ANALYTICS_TYPE analyticsType;
    };

    template <typename Role>
    std::vector<std::shared_ptr<Role>> SendersAs() const;
    static bool TryValidateOrConvertKey(const std::string& key, std::string& validKey);
    bool CheckConsent();
    bool IsOkToSendLogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                            const EventParameters& eventParameters);
    void SaveAnalyticsInfo(AnalyticsInfo info);
    std::optional<AnalyticsInfo> TakeAnalyticsInfo();
    void RestoreSavedAnalyticsInfos();

    void LogVirtualCurrency(const char* eventName, const std::string& item, int count);
    bool LogItem(const char* eventName, const std::string& item, int count, int total,
                 const std::string& where, float unitPrice);
    void LogFunnelStep(const char* step, int level);
    void LogStage(const char* eventName, const std::string& stage);

    void InitUserProperty();
    void OnProfileSetPrefix();
    void OnChangeConsentAgreeEvent(Platform::CONSENT type, bool isAgreed);
    void OnCompleteInitializeEvent(const Progress& progress);
    void OnEndSession();

    std::vector<std::shared_ptr<IAnalyticsSender>> senders;
    // The main thread's last answer, for the others: they may read neither the preferences nor the phone.
    std::atomic<bool> hadConsent = false;
    std::mutex infosMutex;
    std::deque<AnalyticsInfo> analyticsInfos;

    float startTime = 0;
    bool loggingStageEvent = false;
    int lastPlayedLevel = std::numeric_limits<int>::max();
    bool isApplicationPaused = false;
    std::vector<engine::Subscription> subscriptions;
};

}  // namespace platform
