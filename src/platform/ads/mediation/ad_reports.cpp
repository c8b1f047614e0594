/*
 * Turns what the ad SDK says about an ad into records. Report guards ReportRevenue, which converts
 * the amount once and passes it to the attribution SDK, the event log and the stored totals.
 * AdMobResponseData keeps who served the ad: a slot updates it when it keeps a new ad and saves it
 * when a show begins, so that it names the ad on the screen. Details that are missing become
 * "unknown" on the way.
 */
#include "platform/ads/mediation/ad_reports.h"

#include "engine/core/enum_names.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "platform/ads/ad_manager.h"
#include "platform/ads/mediation/ad_mob_mediation_helper.h"
#include "platform/ads/promotion_log.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"

namespace platform::promotion {
namespace {

std::string OrUnknown(const std::string& text) {
    return text.empty() ? AdMobResponseData::Unknown : text;
}

float ReportRevenue(const std::string& tag, AdType adType, const engine::AdValue& value,
                    const engine::AdResponseInfo& response) {
    const std::string currency = OrUnknown(value.currencyCode);
    const std::string network = OrUnknown(response.mediationAdapterClassName);
    const std::string precision = engine::EnumName(value.precision);
    // The SDK counts in millionths of a currency unit: 2500 micros are 0.0025.
    const float revenue = static_cast<float>(value.micros) * 0.000001f;
    LogLine(
        "{0}] OnAdPaid received with ad value (in micros): {1}, precision: {2}, currency: {3} from ad "
        "network "
        "adapter {4}",
        tag, value.micros, precision, currency, network);

    // Both logs below share this map. The amount stands under imp_level_revenue, while af_revenue
    // is sent as "0"; the attribution SDK gets the amount as an argument of its own.
    const TextMap parameters{{"ad_status", "ilrd"},
                             {"ad_unit_network_name", network},
                             {"ad_unit_precision", precision},
                             {"mediation", "admob"},
                             {"ad_unit_format", engine::EnumName(adType)},
                             {"ad_imp_id", OrUnknown(response.responseId)},
                             {"af_revenue", "0"},
                             {"imp_level_revenue", EventValue(revenue).ToString()},
                             {"af_currency", currency}};
    // Nothing here waits for the result. The task takes its arguments by value, so it can outlast
    // this call, and a cap on an estimated revenue doesn't reach the totals below, which add the
    // full amount.
    foundation::ApplicationScope().Run(AdMobMediationHelper::SendAdRevenueEvent(
        value.precision, adType, revenue, network, currency, parameters));
    if (ApplicationUtil::IsRuntimeAmazonStore())
        AnalyticsHelper::LogEvent("impression", ANALYTICS_TYPE::APPSFLYER, parameters);
    EventValues values;
    // The values go out without their keys, in the order in which the map yields them. A parameter
    // that is added, removed or renamed can therefore shift the columns of this event.
    for (const auto& [key, text] : parameters)
        values.emplace_back(text);
    AnalyticsHelper::LogEvent("ILRD_ADMOB", ANALYTICS_TYPE::QUIVEL, std::move(values));

    // Each total is stored first and then read back, so the user property shows the sum with this
    // payment in it.
    Platform::SetIAARevenue(Platform::IAARevenue() + revenue);
    AnalyticsHelper::SetUserProperty("iaa_revenue", EventValue(Platform::IAARevenue()).ToString());
    Platform::SetLTV(Platform::LTV() + revenue);
    AnalyticsHelper::SetUserProperty("ltv", EventValue(Platform::LTV()).ToString());
    // Handed back so that a unit can add the same amount to totals of its own, as the rewarded
    // video does.
    return revenue;
}

}  // namespace

float AdMobPaidEventReporter::Report(const std::string& tag, AdType adType,
                                     const std::optional<engine::AdValue>& adValue,
                                     const std::optional<engine::AdResponseInfo>& responseInfo) {
    // A missing response merely warns, because the payment still counts without its network; a
    // missing value fails an assertion. The lambda below puts default objects in the place of
    // either, so ReportRevenue needs no null checks.
    if (!responseInfo) WarnLine("{0}] OnAdPaid : resInfo is null", tag);
    if (!adValue) FailAssertion("{0}] OnAdPaid : adValue is null", tag);
    const auto report = [&] {
        return ReportRevenue(tag, adType, adValue.value_or(engine::AdValue()),
                             responseInfo.value_or(engine::AdResponseInfo()));
    };
    // Gives 0 if the report fails part way. Events already sent by then are not taken back.
    return foundation::Guard<foundation::CodeFamily::Platform>("AdMobPaidEventReporter.Report", report, 0.f);
}

void AdMobResponseData::Update(const std::optional<engine::AdResponseInfo>& info) {
    // Two things can be missing: the whole response, or just the adapter that loaded the ad. The
    // second leaves the response's own ID and class name in place and sets the adapter's texts to
    // "unknown" and its latency to -1. A text that is present but empty is kept as it is. The
    // members are filled by position, so this list must follow the order of their declaration; two
    // strings swapped there would still compile.
    const auto response = info.value_or(engine::AdResponseInfo{Unknown, Unknown});
    const auto adapter = response.loadedAdapter.value_or(
        engine::AdapterResponseInfo{Unknown, Unknown, Unknown, Unknown, Unknown, -1});
    *this = {response.responseId,          response.mediationAdapterClassName,
             adapter.adSourceId,           adapter.adSourceName,
             adapter.adapterClassName,     adapter.adSourceInstanceId,
             adapter.adSourceInstanceName, adapter.latencyMillis};
}

void AdMobResponseData::SaveAsLastViewed(const std::string& adType) const {
    const TextMap pairs{{"promotion.lastViewed.adType", adType},
                        {"promotion.lastViewed.responseId", ResponseId},
                        {"promotion.lastViewed.networkAdapterName", NetworkAdapterName},
                        {"promotion.lastViewed.adSourceId", AdSourceId},
                        {"promotion.lastViewed.adSourceName", AdSourceName},
                        {"promotion.lastViewed.adAdapterClassName", AdAdapterClassName},
                        {"promotion.lastViewed.adSourceInstanceId", AdSourceInstanceId},
                        {"promotion.lastViewed.adSourceInstanceName", AdSourceInstanceName},
                        {"promotion.lastViewed.adLatency", std::to_string(AdLatency)}};
    // Two loops rather than one: the crash keys are complete before the help desk is called, so a
    // failure there doesn't leave them half set.
    ModuleGuard("AdMobResponseData.SetCustomKeys", [&] {
        for (const auto& [key, value] : pairs)
            AdManager::SetFirebaseCustomKey(key, value);
        for (const auto& [key, value] : pairs)
            AdManager::SetCustomKeyToHelpshift(key, value);
    });
    for (const auto& [key, value] : pairs)
        engine::Preferences::Current().SetString(key, value);
}

std::string AdMobResponseData::ToString() const {
    // The network adapter comes before the response ID here, the reverse of the members' order.
    return foundation::Format("{0} | {1} | {2} | {3} | {4} | {5} | {6} | {7}", NetworkAdapterName, ResponseId,
                              AdSourceId, AdSourceName, AdAdapterClassName, AdSourceInstanceId,
                              AdSourceInstanceName, AdLatency);
}

}  // namespace platform::promotion
