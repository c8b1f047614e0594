/*
 * Builds the address of a cross-promotion impression or click and requests it in a background
 * routine. Both entry points first complete and check the caller's map, then log a summary and put
 * the app into the path and the other entries into the query. The routine tests the network and
 * the consent just before sending. A report that fails one of these tests is neither stored nor
 * repeated.
 */
#include "platform/analytics/senders/apps_flyer_custom_sender.h"

#include "engine/device/device.h"
#include "engine/net/url.h"
#include "engine/net/web_request.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/analytics/analytics_manager.h"
#include "platform/http/service_address.h"
#include "platform/profile/profile.h"
#include "platform/tasks/task_manager.h"

namespace platform {
namespace {

using engine::PercentEncode;
using foundation::QorviLogger;

constexpr const char* promotionService = "crosspromotion";

// Needs "appid" in the map, since at() throws without it; Complete has made sure of that before
// this runs. One digit anywhere in the id is enough.
bool HasStoreNumber(const TextMap& parameters) {
    return parameters.at("appid").find_first_of("0123456789") != std::string::npos;
}

// An "appid" of "123456" becomes "id123456", while "com.example.game" stays as it is.
std::string PromotedApp(const TextMap& parameters) {
    return (HasStoreNumber(parameters) ? "id" : "") + parameters.at("appid");
}

// Each field comes after an "&", the first too.
std::string PromotionQuery(const TextMap& parameters, const std::string& deviceField) {
    // For a click on app 123456 with "c" set to "spring", this starts as "id123456?" and the loop
    // adds "&c=spring". Entries beyond the required ones are sent as well.
    std::string query = PercentEncode(PromotedApp(parameters)) + "?" + deviceField;
    for (const auto& [key, value] : parameters) {
        // The app already stands in the path, so it is not repeated in the query.
        if (key != "appid") query += "&" + PercentEncode(key) + "=" + PercentEncode(value);
    }
    return query;
}

// For the log only, so nothing is encoded here.
std::string PromotionSummary(const TextMap& parameters, const std::string& separator) {
    std::string summary = PromotedApp(parameters);
    for (const auto& [key, value] : parameters) {
        if (key != "appid") summary.append(" ").append(key).append(separator).append(value);
    }
    return summary;
}

}  // namespace

void AppsFlyerCustomSender::SendCPImpressionEvent(TextMap& parameters) {
    if (!Complete(parameters))
        return QorviLogger::Log("AppsFlyerCustomSender.SendCPImpressionEvent::paramters are invalid!!!");
    QorviLogger::Log("AppsFlyerCustomSender.SendCPImpressionEvent::send to appsflyer. " +
                     PromotionSummary(parameters, " : "));
    const std::string deviceField =
        (HasStoreNumber(parameters) ? "&advertising_id=" : "&idfa=") + PercentEncode(Profile::VID());
    const std::string impressionURL = ServiceUrl(promotionService, "/impression/");
    TaskManager::StartRoutine(SendEventLog(impressionURL, PromotionQuery(parameters, deviceField)));
}

void AppsFlyerCustomSender::SendCPClickEvent(TextMap& parameters) {
    if (!Complete(parameters))
        return QorviLogger::Log("AppsFlyerCustomSender.SendCPClickEvent::parameters are invalid!!!");
    QorviLogger::Log("AppsFlyerCustomSender.SendCPClickEvent::send to appsflyer. " +
                     PromotionSummary(parameters, ":"));
    const std::string clickURL = ServiceUrl(promotionService, "/click/");
    TaskManager::StartRoutine(SendEventLog(clickURL, PromotionQuery(parameters, "")));
}

// Writes its three entries into the caller's map, replacing any already there, even if the check
// then fails.
bool AppsFlyerCustomSender::Complete(TextMap& parameters) {
    parameters["pid"] = pubid;
    parameters["af_cost_model"] = cost_model;
    parameters["af_cost_currency"] = cost_currency;
    // Encoding leaves dots alone, and an id of nothing else would lead out of the path.
    return ValidateParameters(parameters) &&
           parameters.at("appid").find_first_not_of('.') != std::string::npos;
}

bool AppsFlyerCustomSender::ValidateParameters(const TextMap& parameters) {
    // Checks that the keys are present, not that they have values. Called directly, it also
    // expects the three that Complete would have written.
    for (const std::string key :
         {"appid", "af_siteid", "af_ad", "pid", "af_cost_model", "af_cost_currency", "af_cost_value", "c"}) {
        if (parameters.contains(key)) continue;
        QorviLogger::Log("AppsFlyerCustomSender.ValidateParameters::paramters are invalid!!! (" + key + ")");
        return false;
    }
    return true;
}

// Takes both strings by value, for the senders' local variables are gone by the time the request
// finishes.
engine::Task<> AppsFlyerCustomSender::SendEventLog(std::string url, std::string query) {
    if (!engine::Device::IsReachable()) co_return;
    if (!AnalyticsManager::HasConsent()) {
        QorviLogger::Log("AppsFlyerCustomSender.SendEventLog:: GDPR not agreed");
        co_return;
    }
    const engine::HttpResponse response = co_await engine::SendHttp({.url = url + query});
    // The answer is only logged; a failed request has no further effect.
    QorviLogger::Log("AppsFlyerCustomSender.SendLog result : " + response.error);
}

}  // namespace platform
