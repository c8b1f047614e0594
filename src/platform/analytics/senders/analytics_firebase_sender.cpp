/*
 * Passes a fixed set of events to the mobile SDK's analytics, along with the user properties.
 * SendLog checks the name, converts the values at once and leaves the logging to
 * FirebaseInitializer, which runs it when the SDK is ready. Conversion goes entry by entry:
 * missing values are skipped, doubles stay numbers and other kinds become text. At the quit the
 * push tokens and the SDK's app are released.
 */
#include "platform/analytics/senders/analytics_firebase_sender.h"

#include "engine/core/encoding/utf8.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_utils.h"
#include "platform/core/module_guard.h"
#include "platform/mobile_sdk/push_registration.h"

#include <algorithm>

namespace platform {
namespace {

using foundation::QorviLogger;

// Counted in UTF-16 units, not in bytes, so a text of 100 accented letters still fits although its
// UTF-8 form is longer.
constexpr size_t longestSdkText = 100;

// SendLog lets through only what stands here in full. A new threshold needs its own entry, as
// nothing is derived from the shorter names.
constexpr std::string_view recommendedEvents[] = {
    // Values of action events
    "AEO_SKAN", "AEO_PTIME", "AEO_SESS", "AEO_LEVEL", "AEO_CONT", "AEO_INADS", "AEO_RVADS", "AEO_PURCHASE",
    "AEO_GETC", "AEO_USEC", "AEO_USE_ITEM",
    // Their boundaries
    "AEO_PTIME_CV30", "AEO_SESS_CV30", "AEO_LEVEL_CV30", "AEO_CONT_CV30", "AEO_INADS_CV30", "AEO_RVADS_CV30",
    "AEO_PURCHASE_CV30", "AEO_GETC_CV30", "AEO_USEC_CV30",
    // Some of their thresholds
    "AEO_LEVEL_10", "AEO_LEVEL_30", "AEO_LEVEL_50", "AEO_LEVEL_100", "AEO_PTIME_10", "AEO_PTIME_40",
    "AEO_PTIME_60", "AEO_RVADS_1", "AEO_RVADS_3", "AEO_RVADS_5", "AEO_CONT_1", "AEO_CONT_3", "AEO_CONT_5",
    "AEO_USE_ITEM_5", "AEO_USE_ITEM_10", "AEO_USE_ITEM_15",
    // The service's own names
    "ad_impression", "earn_virtual_currency", "join_group", "login", "purchase", "refund", "search",
    "select_content", "share", "sign_up", "spend_virtual_currency", "tutorial_begin", "tutorial_complete",
    "level_end", "level_start", "level_up", "post_score", "unlock_achievement"};

}  // namespace

// Compares the whole name, case included: "AEO_LEVEL_10" is found, while "AEO_LEVEL_20" and
// "Login" are not.
bool AnalyticsFirebaseSender::IsRecommendedEventName(std::string_view eventName) {
    return std::ranges::find(recommendedEvents, eventName) != std::end(recommendedEvents);
}

// An event outside the list is dropped without a log, yet the result is still Success, so callers
// cannot tell the difference.
int AnalyticsFirebaseSender::SendLog(const std::string& eventName, EventParameters eventParameters,
                                     ANALYTICS_TYPE) {
    if (IsRecommendedEventName(eventName)) {
        FirebaseInitializer::InvokeWithInitSafety(
            [eventName, parameters = CreateFirebaseLogData(eventName, eventParameters.GetDict())] {
                QorviLogger::Log("AnalyticsFirebaseSender.SendLog::eventName: " + eventName +
                                 ", data: " + AnalyticsUtils::KeysOf(parameters));
                engine::SdkAnalytics::Required().LogEvent(eventName, parameters);
            });
    }
    return foundation::QorviConstants::Success;
}

engine::SdkParameters AnalyticsFirebaseSender::CreateFirebaseLogData(const std::string& eventName,
                                                                     const ValueMap& dict) {
    engine::SdkParameters parameters;
    for (const auto& [key, value] : dict) {
        // Costs the event only this one parameter; the others are still sent.
        if (value.IsNull()) {
            QorviLogger::LogError("AnalyticsFirebaseSender: " + key + " of " + eventName + " has no value");
        } else {
            parameters.push_back(ConvertEntryToParameter(key, value, eventName));
        }
    }
    return parameters;
}

engine::SdkParameter AnalyticsFirebaseSender::ConvertEntryToParameter(const std::string& key,
                                                                      const EventValue& value,
                                                                      const std::string& eventName) {
    // Only a double travels as a number. Whole numbers, flags and floats go out as text, so a
    // count of 3 arrives as "3". Fractions read by EventValue::FromJson are doubles and stay
    // numeric.
    if (const auto* number = value.GetIf<double>()) return {key, *number};
    const auto* text = value.GetIf<std::string>();
    if (!text) return {key, value.ToString(Culture::Device)};
    // Exactly 100 units pass without a warning. The warning quotes just the first 10 units of a
    // longer text.
    if (engine::Utf16Length(*text) > longestSdkText) {
        QorviLogger::LogWarning(
            foundation::Format("String parameter values can be up to {0} characters long.: ({1}, {2}, {3})",
                               longestSdkText, eventName, key, engine::Utf16Prefix(*text, 10)));
    }
    // Short texts take this path too; the limit and the "___" marker matter only for long ones.
    return {key, *AnalyticsUtils::TruncateText(*text, longestSdkText, "___")};
}

void AnalyticsFirebaseSender::OnSetUserProperty(const std::string& key, const std::string& value) {
    // Logs the key alone and keeps the value out of the log.
    QorviLogger::Log("AnalyticsFirebaseSender.SetUserProperty::key: " + key);
    FirebaseInitializer::SetUserPropertyWithInitSafety(key, value);
}

void AnalyticsFirebaseSender::OnApplicationQuit() {
    FirebaseInitializer::SafeInvoke([] {
        // Listening for tokens ends before the app it belongs to is disposed of.
        PushRegistration::Instance().StopHearingTokens();
        engine::MobileSdk::Required().DisposeDefaultApp();
    });
}

}  // namespace platform
