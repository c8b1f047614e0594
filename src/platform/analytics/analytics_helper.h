#pragma once

#include "platform/analytics/analytics_sender.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {

struct AdEventSchema;

// Where the whole game logs events and sets user properties. Nothing that fails in here reaches the caller.
// What the player has not consented to is dropped, and the answer is false.
class AnalyticsHelper {
public:
    // Once, before the platform's start-up and ApplicationEventHelper::Initialize.
    static void BindEvents();

    // False when there is a sender of that type already.
    static bool AddSender(std::shared_ptr<IAnalyticsSender> sender);
    static bool RemoveSender(const IAnalyticsSender& sender);
    static int SenderCount();
    // For the senders that send in batches.
    static void SetLogInterval(int millisecond);
    static void SetLogCountAtOnce(int count);

    static std::optional<std::string> GetUserProperty(std::string_view key);
    static void SetUserProperty(const std::string& key, const std::string& value);

    // Unnamed values arrive as "v1", "v2" ... Without a mask an event goes to the own event log and the
    // analytics service. One from another thread is delivered at the next resume.
    static bool LogEvent(const std::string& eventName, EventValues paramValues = {});
    static bool LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType, EventValues paramValues);
    static bool LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType, const TextMap& ps);
    static bool LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                         EventParameters eventParameters);

    static bool LogItemUse(const std::string& item, int count, int total, const std::string& where,
                           float unitPrice);
    static bool LogItemBuy(const std::string& item, int count, int total, const std::string& where,
                           float unitPrice);
    static bool LogItemEarn(const std::string& item, int count, int total, const std::string& where,
                            float unitPrice);

    // One stage at a time, ended with the level that it began with. The state is whether it was cleared;
    // stars and narrowness are not reported.
    static bool StartStageEvent(const std::string& stage, int level);
    static bool EndStageEvent(bool state, int starCount, float narrowness, int level);

    // These go to the senders that take them, past the hub's consent check.
    static void SendPurchaseEventRequest(const ValueMap& purchaseDict);
    static void SendPurchaseEventRequest(const EventParameters& purchaseEventParam);
    static void SendAdEventRequest(const AdEventSchema& adEventSchema);
    static void SendAdEventRequest(const EventParameters& adEventParam);

    // The reference tells which sign-in it was; never pass a credential.
    static bool LogAccountDeleteSucceed(std::string_view signInReference);
    static bool LogAccountDeleteFailed(std::string_view reason);
    // With the first three parts.
    static bool LogAccountDeletionWithTokens(const std::string& status, std::vector<std::string> parts);
    // The last part is never full, so it may be empty.
    static std::vector<std::string> SplitStrByPartLen(std::string_view str, size_t partLen);
};

}  // namespace platform
