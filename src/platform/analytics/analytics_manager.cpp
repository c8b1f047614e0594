/*
 * Decides whether an event may go out, cleans its names and hands each chosen sender its own built
 * copy. On the main thread the copy is sent at once; on another it waits in a locked queue, which
 * RestoreSavedAnalyticsInfos later empties. User properties, purchases and ads find their
 * receivers by the interfaces that a sender implements, not by a mask. The last consent answer of
 * the main thread is shared with the other threads through hadConsent.
 */
#include "platform/analytics/analytics_manager.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/analytics/analytics_utils.h"
#include "platform/analytics/backup_handler.h"
#include "platform/analytics/event_schemas.h"

#include <algorithm>

namespace platform {
namespace {

using foundation::Assertion;
using foundation::Format;
using foundation::QorviLogger;

// Three choices hang on this: who may ask for consent anew, who may write a backup, and whether an
// event is sent or queued.
bool IsOnMainThread() {
    return foundation::CurrentThreadId() == QorviLogger::MainThreadId();
}

// There is one sender of each type.
auto SameTypeAs(const IAnalyticsSender& sender) {
    // The type is copied into the lambda, so the test does not touch the sender again.
    // RemoveSender needs that, as its argument may be the very object being erased.
    return [type = sender.AnalyticsType()](const auto& other) { return other->AnalyticsType() == type; };
}

}  // namespace

AnalyticsManager::AnalyticsManager() {
    ApplicationEventHelper::AddListener(*this);
}

template <typename Role>
std::vector<std::shared_ptr<Role>> AnalyticsManager::SendersAs() const {
    // The result is a new list of owning pointers, in the order of adding. A sender that logs
    // again or changes the list while it is being called therefore does not disturb the caller's
    // loop.
    std::vector<std::shared_ptr<Role>> able;
    for (const auto& sender : senders) {
        if (auto role = std::dynamic_pointer_cast<Role>(sender)) able.push_back(std::move(role));
    }
    return able;
}

bool AnalyticsManager::AddSender(std::shared_ptr<IAnalyticsSender> sender) {
    // The null test has to stay first, since SameTypeAs reads the sender.
    if (!sender || std::ranges::any_of(senders, SameTypeAs(*sender))) return false;
    senders.push_back(std::move(sender));
    return true;
}

bool AnalyticsManager::RemoveSender(const IAnalyticsSender& sender) {
    // Any object of the same type removes the stored one; it need not be the same object. Events
    // already queued hold their own pointer and still reach the removed sender.
    return std::erase_if(senders, SameTypeAs(sender)) > 0;
}

void AnalyticsManager::SetLogInterval(int millisecond) {
    // Reaches only the senders present now; one that is added later keeps its own interval.
    for (const auto& sender : SendersAs<IAnalyticsRequestableSender>())
        sender->SetInterval(millisecond);
}

void AnalyticsManager::SetLogCountAtOnce(int count) {
    for (const auto& sender : SendersAs<IAnalyticsRequestableSender>())
        sender->SetRequestCountAtOnce(count);
}

// False means converted, not failed: validKey can be used either way. "level up" gives false and
// "level_up".
bool AnalyticsManager::TryValidateOrConvertKey(const std::string& key, std::string& validKey) {
    validKey = key;
    if (AnalyticsUtils::IsAlphanumericOrUnderscore(key)) return true;
    QorviLogger::LogWarning(
        "AnalyticsManager.TryValidateOrConvertKey:: key(" + key +
        ") should be alphanumeric or underscore, the spaces will be replaced with underscore");
    validKey = AnalyticsUtils::Convert2AlphanumericOrUnderscore(key);
    return false;
}

bool AnalyticsManager::HasConsent() {
    return !Platform::IsNeedTargetingAdsAgree() || Platform::IsTOSAgreed();
}

bool AnalyticsManager::CheckConsent() {
    // Only the main thread refreshes the answer. It starts as false, so an event from another
    // thread is dropped until the main thread has checked once.
    if (IsOnMainThread()) hadConsent = HasConsent();
    return hadConsent;
}

std::optional<std::string> AnalyticsManager::GetUserProperty(std::string_view key) const {
    // Looks for the key as given, while SetUserProperty stores the converted one: a value set
    // under "play style" is found under "play_style".
    const auto found = UserProperty().find(key);
    return found == UserProperty().end() ? std::nullopt : std::optional(found->second);
}

void AnalyticsManager::SetUserProperty(const std::string& key, const std::string& value) {
    std::string validKey;
    if (!TryValidateOrConvertKey(key, validKey))
        QorviLogger::LogWarning("UserProperty Key must contain only alphanumeric or underscore, key : " +
                                key);
    // Stored before the consent check, so the value can be read back even when no listener is told
    // of it.
    UserProperty()[validKey] = value;
    if (!CheckConsent()) {
        QorviLogger::Log(
            "AnalyticsManager.SetUserProperty:: EU/US users who don't consent can not use SetUserProperty");
        return;
    }
    for (const auto& listener : SendersAs<IUserPropertyListener>())
        listener->OnSetUserProperty(validKey, value);
}

bool AnalyticsManager::IsOkToSendLogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                                          const EventParameters& eventParameters) {
    // Consent is tested before the crash state, so an event that the player has not agreed to does
    // not get into the backup either.
    if (!CheckConsent()) {
        QorviLogger::Log("AnalyticsManager.LogEvent:: " + eventName +
                         " is dropped: the terms are not agreed");
        return false;
    }
    if (!BackupHandler::CanOccurCrash()) return true;
    QorviLogger::Log(
        "AnalyticsManager.LogEvent::Stop to send a log due to a crash and backup log for Retry "
        "SendLog when restart app");
    // That of another thread would wait for a resume, and none will come.
    if (IsOnMainThread()) BackupHandler::BackupLogEvent(eventName, analyticsType, eventParameters);
    return false;
}

bool AnalyticsManager::LogEvent(const std::string& eventName, EventValues paramValues) {
    return LogEvent(eventName, AnalyticsConstants::DEFAULT_ANALYTICS_TYPE,
                    EventParameters().SetValues(std::move(paramValues)));
}

bool AnalyticsManager::LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                                EventParameters eventParameters) {
    if (!IsOkToSendLogEvent(eventName, analyticsType, eventParameters)) return false;
    QorviLogger::Log(
        Format("AnalyticsManager.LogEvent: START {0}, {1}", eventName, engine::EnumName(analyticsType)));
    std::string name;
    if (!TryValidateOrConvertKey(eventName, name))
        Assertion::Check(false,
                         "eventName must contain only alphanumeric or underscore, eventName : " + eventName);
    // Done once before the loop, so that each sender builds from the same cleaned keys.
    eventParameters.SafeDictToAlphaNumericOrUnderscore();

    for (const auto& sender : SendersAs<IAnalyticsSender>()) {
        if (!Selects(analyticsType, sender->AnalyticsType())) continue;
        // The try is inside the loop, so a sender that throws does not keep the event from those
        // after it.
        try {
            // Each sender gets a copy of its own, which can be moved away without emptying the
            // parameters for the next one.
            EventParameters built = eventParameters.Build(*sender);
            if (IsOnMainThread()) {
                sender->SendLog(name, std::move(built), analyticsType);
            } else {
                SaveAnalyticsInfo({sender, name, std::move(built), analyticsType});
            }
        } catch (const std::exception& error) {
            // The assertion adds the stack.
            Assertion::Check(false, Format("AnalyticsManager.LogEvent:: sender.{0} failed. {1}, {2}",
                                           engine::EnumName(sender->AnalyticsType()), error.what(), name));
        }
    }
    // True means that the event passed the checks. It is also the answer when the mask selected no
    // sender or when one failed.
    return true;
}

void AnalyticsManager::SaveAnalyticsInfo(AnalyticsInfo info) {
    const std::lock_guard lock(infosMutex);
    analyticsInfos.push_back(std::move(info));
}

// Hands out one entry at a time, oldest first, so the lock is free again while the sender works.
// The mutex is not recursive, and other threads can go on queueing meanwhile.
std::optional<AnalyticsManager::AnalyticsInfo> AnalyticsManager::TakeAnalyticsInfo() {
    const std::lock_guard lock(infosMutex);
    if (analyticsInfos.empty()) return std::nullopt;
    AnalyticsInfo oldest = std::move(analyticsInfos.front());
    analyticsInfos.pop_front();
    return oldest;
}

void AnalyticsManager::RestoreSavedAnalyticsInfos() {
    // Runs until the queue is empty, including what other threads add during the loop. Consent,
    // selection and building were settled when the event was logged, so only the sending is left.
    while (auto info = TakeAnalyticsInfo())
        info->sender->SendLog(info->eventName, std::move(info->eventParameters), info->analyticsType);
}

void AnalyticsManager::SendPurchaseEventRequest(const EventParameters& purchaseEventParam) {
    for (const auto& sender : SendersAs<IPurchaseEventSender>())
        sender->SendPurchaseEventRequest(purchaseEventParam);
}

void AnalyticsManager::SendAdEventRequest(const AdEventSchema& adEventSchema) {
    // The way through JSON turns the fields of the schema into parameters. If the text gives none,
    // the assertion reports it and nothing is sent.
    const auto adEventParam = EventParameters::FromJson(engine::ToJsonText(adEventSchema));
    if (Assertion::Check(adEventParam.has_value(),
                         "AnalyticsManager.SendAdEventRequest :: Ad event param is null"))
        SendAdEventRequest(*adEventParam);
}

void AnalyticsManager::SendAdEventRequest(const EventParameters& adEventParam) {
    // The list is kept for the check below, so the warning speaks of the same senders that the
    // loop has served.
    const auto adSenders = SendersAs<IAdEventSender>();
    for (const auto& sender : adSenders)
        sender->SendAdEventRequest(adEventParam);
    if (adSenders.empty()) {
        QorviLogger::LogWarning(
            "AnalyticsManager.SendAdEventRequest: None of the Senders have been sent. Please "
            "check if any Senders have inherited from IAdEventSender");
    }
}

}  // namespace platform
