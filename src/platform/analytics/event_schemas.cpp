/*
 * Ties the ad and purchase events to their JSON keys and turns them into readable text. Each
 * Fields method pairs a key with the member that holds its value, and the nested purchase types
 * are reached through the optional members of the type above them. ReportParameters is the one
 * list of an ad's descriptive texts, shared by ToString here and by the attribution sender, so a
 * change to it shows in both.
 */
#include "platform/analytics/event_schemas.h"

#include "engine/core/json/json_record.h"

#include <fmt/format.h>

namespace platform {

// The strings are the keys and the second arguments the members. A member can be renamed freely,
// but a changed string no longer matches the data.
void AdEventSchema::Fields(engine::JsonFields& fields) {
    fields("precisionType", precisionType);
    fields("adType", adType);
    fields("monetizationNetwork", monetizationNetwork);
    fields("mediationNetwork", mediationNetwork);
    fields("eventRevenue", eventRevenue);
    fields("revenueCurrency", revenueCurrency);
    fields("ad_status", ad_status);
    fields("ad_unit_network_name", ad_unit_network_name);
    fields("ad_unit_name", ad_unit_name);
    fields("ad_unit_format", ad_unit_format);
    fields("ad_unit_id", ad_unit_id);
    fields("ad_unit_precision", ad_unit_precision);
    fields("ad_imp_id", ad_imp_id);
    fields("creative_id", creative_id);
    fields("placement", placement);
    fields("mediation", mediation);
    fields("network_placement", network_placement);
    fields("imp_level_revenue", imp_level_revenue);
    fields("af_revenue", af_revenue);
    fields("af_currency", af_currency);
}

// Leaves out precisionType, adType, the two network fields, eventRevenue and revenueCurrency,
// which AnalyticsAppsflyerSender reads from the members themselves. Empty texts stay in the map;
// ImpressionValues filters them out for its own use.
TextMap AdEventSchema::ReportParameters() const {
    return {{"ad_unit_precision", ad_unit_precision},
            {"ad_imp_id", ad_imp_id},
            {"ad_unit_name", ad_unit_name},
            {"ad_unit_id", ad_unit_id},
            {"creative_id", creative_id},
            {"placement", placement},
            {"network_placement", network_placement},
            {"ad_status", ad_status},
            {"ad_unit_network_name", ad_unit_network_name},
            {"mediation", mediation},
            {"ad_unit_format", ad_unit_format},
            {"imp_level_revenue", imp_level_revenue},
            {"af_revenue", af_revenue},
            {"af_currency", af_currency}};
}

std::string AdEventSchema::ToString() const {
    std::string text;
    // A placement of "home" becomes the line "placement : home"; an empty one still gets its line,
    // with nothing after the colon.
    for (const auto& [label, value] : ReportParameters())
        text += label + " : " + value + "\n";
    return text;
}

void ProductDefinition::Fields(engine::JsonFields& fields) {
    fields("id", id);
}

void ProductMetadata::Fields(engine::JsonFields& fields) {
    fields("isoCurrencyCode", isoCurrencyCode);
    fields("localizedPrice", localizedPrice);
}

void PurchaseProduct::Fields(engine::JsonFields& fields) {
    fields("definition", definition);
    fields("metadata", metadata);
    fields("transactionID", transactionID);
    fields("receipt", receipt);
    fields("hasReceipt", hasReceipt);
}

void Receipt::Fields(engine::JsonFields& fields) {
    // Ends in a small "d", unlike the "transactionID" of PurchaseProduct. They are two different
    // keys and must not be unified.
    fields("transactionId", transactionId);
}

void PurchaseEventSchema::Fields(engine::JsonFields& fields) {
    fields("product", product);
    // An object here, whereas the "receipt" inside the product is a plain text.
    fields("receipt", receipt);
}

// Prints absent parts as empty texts instead of failing, since it stands in default objects for
// them. The outer receipt and hasReceipt do not appear in the text.
std::string PurchaseEventSchema::ToString() const {
    const PurchaseProduct shown = product.value_or(PurchaseProduct());
    const ProductMetadata metadata = shown.metadata.value_or(ProductMetadata());
    return fmt::format(
        "product : \n"
        "    definition : \n"
        "        id : {}\n"
        "    metadata : \n"
        "        isoCurrencyCode : {}\n"
        "        localizedPrice : {}\n"
        "    transactionID : {}\n"
        "    receipt : {}\n",
        shown.definition.value_or(ProductDefinition()).id, metadata.isoCurrencyCode, metadata.localizedPrice,
        shown.transactionID, shown.receipt);
}

}  // namespace platform
