#pragma once

#include "platform/analytics/event_value.h"

#include <optional>
#include <string>

namespace engine {
class JsonFields;
}

namespace platform {

// What one impression of an ad has earned. The fields are named as on the wire.
struct AdEventSchema {
    int precisionType = 0;
    std::string adType;
    std::string monetizationNetwork;
    int mediationNetwork = 0;
    double eventRevenue = 0;
    std::string revenueCurrency;
    std::string ad_status;
    std::string ad_unit_network_name;
    std::string ad_unit_name;
    std::string ad_unit_format;
    std::string ad_unit_id;
    std::string ad_unit_precision;
    std::string ad_imp_id;
    std::string creative_id;
    std::string placement;
    std::string mediation;
    std::string network_placement;
    std::string imp_level_revenue;
    std::string af_revenue;
    std::string af_currency;

    void Fields(engine::JsonFields& fields);
    // The texts that describe the impression, in the order in which they are reported.
    TextMap ReportParameters() const;
    std::string ToString() const;
};

struct ProductDefinition {
    std::string id;

    void Fields(engine::JsonFields& fields);
};

struct ProductMetadata {
    std::string isoCurrencyCode;
    std::string localizedPrice;

    void Fields(engine::JsonFields& fields);
};

struct PurchaseProduct {
    std::optional<ProductDefinition> definition;
    std::optional<ProductMetadata> metadata;
    std::string transactionID;
    std::string receipt;
    bool hasReceipt = false;

    void Fields(engine::JsonFields& fields);
};

struct Receipt {
    std::string transactionId;

    void Fields(engine::JsonFields& fields);
};

// A purchase in the store.
struct PurchaseEventSchema {
    std::optional<PurchaseProduct> product;
    std::optional<Receipt> receipt;

    void Fields(engine::JsonFields& fields);
    std::string ToString() const;
};

}  // namespace platform
