/*
 * Hands events, purchases and ad revenue to the attribution SDK. Ordinary events get the user
 * properties, become texts and pass through a queue that empties once AppsFlyerManager is
 * initialized. Purchases and ad revenue bypass both the queue and the user properties: they are
 * read into their schemas, turned into text maps and given to the SDK directly. Ad revenue runs as
 * a task, because it may have to wait for the service's cap.
 */
#include "platform/analytics/senders/analytics_appsflyer_sender.h"

#include "engine/core/encoding/utf8.h"
#include "engine/device/attribution_sdk.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/analytics/analytics_utils.h"
#include "platform/analytics/event_schemas.h"
#include "platform/analytics/senders/apps_flyer_manager.h"
#include "platform/core/module_guard.h"

namespace platform {
namespace {

using engine::AttributionSdk;
using foundation::Assertion;
using foundation::QorviLogger;

// The precisionType whose revenue ReportAdRevenue holds to the cap; other values are reported as
// they come.
constexpr int publisherProvidedPrecision = 2;

// Throws when a part it needs is absent, and SendPurchaseEventRequest turns that into a failed
// assertion. The product's id goes out twice, as "item" and under CONTENT_ID.
TextMap PurchaseValues(const PurchaseEventSchema& purchase) {
    using Names = AnalyticsConstants::AFInAppEvents;
    // The product is tested first, for the later tests reach through it.
    if (!purchase.product || !purchase.product->definition || !purchase.product->metadata)
        throw std::invalid_argument("the purchase lacks its product, or that its definition or metadata");
    const PurchaseProduct& product = *purchase.product;
    return {{"orderID", product.transactionID},
            {"item", product.definition->id},
            {Names::CONTENT_ID, product.definition->id},
            {Names::CURRENCY, product.metadata->isoCurrencyCode},
            {Names::REVENUE, product.metadata->localizedPrice},
            {Names::QUANTITY, "1"},
            {Names::VALIDATED, "true"}};
}

// Takes a copy, so that the new ad_unit_name does not reach the caller's event. That name is the
// ad type in lower case, "Banner" becoming "banner", whatever name the event brought. Empty texts
// are dropped, so an empty ad type leaves the map without an ad_unit_name.
TextMap ImpressionValues(AdEventSchema ad) {
    ad.ad_unit_name = engine::ToLower(ad.adType);
    TextMap values;
    for (const auto& [key, value] : ad.ReportParameters()) {
        if (!value.empty()) values[key] = value;
    }
    return values;
}

}  // namespace

// Reports success even if the event is still waiting in the queue.
int AnalyticsAppsflyerSender::SendLog(const std::string& eventName, EventParameters eventParameters,
                                      ANALYTICS_TYPE) {
    eventParameters.AddUserProperties(UserProperty());
    SendLogInternal(eventName, eventParameters.ToStringDictionary());
    return foundation::QorviConstants::Success;
}

void AnalyticsAppsflyerSender::SendLogInternal(const std::string& eventName, TextMap values) {
    // The new event joins the queue even when the SDK is ready, so those that waited leave before
    // it and the order of arrival holds.
    beforeSendLog.emplace_back(eventName, std::move(values));
    const AppsFlyerManager* const manager = AppsFlyerManager::Instance();
    if (!manager || !manager->IsInitialized()) return;
    // The queue is emptied before the first send. An event that fails is thus not tried again, and
    // one logged during the loop enters a fresh vector instead of changing the one being walked.
    for (const auto& event : std::exchange(beforeSendLog, {})) {
        // Each event has a guard of its own rather than one around the whole loop.
        ModuleGuard("AnalyticsAppsflyerSender.SendLogInternal", [&] {
            AttributionSdk::Required().SendEvent(event.first, event.second);
            QorviLogger::Log("AnalyticsAppsflyerSender.SendLogInternal::eventName:" + event.first +
                             ", data:" + AnalyticsUtils::KeysOf(event.second));
        });
    }
}

void AnalyticsAppsflyerSender::SendPurchaseEventRequest(const EventParameters& purchaseEventParam) {
    const auto purchase = purchaseEventParam.DeserializeFromDict<PurchaseEventSchema>();
    if (!Assertion::Check(purchase.has_value(), "PurchaseEventSchema not found")) return;
    try {
        AttributionSdk::Required().SendEvent(AnalyticsConstants::AFInAppEvents::PURCHASE,
                                             PurchaseValues(*purchase));
        QorviLogger::Log("AnalyticsAppsflyerSender.SendLog::eventName: Purchase Event, data: " +
                         AnalyticsUtils::KeysOf(purchaseEventParam.GetDict()));
    } catch (const std::exception& error) {
        Assertion::Check(false, std::string("AnalyticsAppsflyerSender.SendPurchaseEventRequest :: Error - ") +
                                    error.what());
    }
}

void AnalyticsAppsflyerSender::SendAdEventRequest(const EventParameters& adEventParam) {
    reports.Run(ReportAdRevenue(adEventParam));
}

// Takes the parameters by value, for the coroutine may outlive the caller's reference while it
// waits. If asking for the cap throws, the revenue is not reported at all.
engine::Task<> AnalyticsAppsflyerSender::ReportAdRevenue(EventParameters adEventParam) {
    std::optional<AdEventSchema> ad = adEventParam.DeserializeFromDict<AdEventSchema>();
    if (!Assertion::Check(ad.has_value(), "AdEventSchema not found")) co_return;
    try {
        if (ad->precisionType == publisherProvidedPrecision) {
            const std::optional<double> cap = co_await AttributionSdk::Required().GetEcpmCap(ad->adType);
            // An eCPM counts a thousand impressions, hence the division. With a cap of 20, one
            // impression may earn 20 / 1000 = 0.02, so 0.05 is lowered to 0.02 and 0.01 stays.
            // Without a cap the revenue is unchanged.
            if (cap) ad->eventRevenue = std::min(ad->eventRevenue, *cap / 1000);
        }
        AttributionSdk::Required().LogAdRevenue(
            {ad->monetizationNetwork, ad->mediationNetwork, ad->revenueCurrency, ad->eventRevenue},
            ImpressionValues(*ad));
        QorviLogger::Log("AnalyticsAppsflyerSender.SendLog::eventName: Impression Event, data: " +
                         AnalyticsUtils::KeysOf(adEventParam.GetDict()));
    } catch (const std::exception& error) {
        Assertion::Check(
            false, std::string("AnalyticsAppsflyerSender.SendAdEventRequest :: Error - ") + error.what());
    }
}

}  // namespace platform
