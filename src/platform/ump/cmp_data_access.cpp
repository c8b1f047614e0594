/*
 * Reads the stored consent values through NativeDataStore and lists them as text. The header's
 * getters all end in Number or Text, so each call asks the store again and no value is kept here.
 */
#include "platform/ump/cmp_data_access.h"

#include "platform/ump/native_data_store.h"

#include <fmt/format.h>

namespace platform {

// Calls the getters one after another, so a value that isn't stored appears with its getter's
// default, for example "IABTCF_gdprApplies: -1".
std::string CMPDataAccess::GetHumanReadableTCString() {
    std::string dump;
    const auto add = [&](std::string_view name, const auto& value) {
        dump += fmt::format("IABTCF_{}: {}\n", name, value);
    };
    add("CmpSdkID", GetCmpSdkID());
    add("CmpSdkVersion", GetCmpSdkVersion());
    add("PolicyVersion", GetPolicyVersion());
    add("gdprApplies", GetGDPRApplicability());
    add("PublisherCC", GetPublisherCC());
    add("PurposeOneTreatment", GetPurposeOneTreatment());
    add("UseNonStandardTexts", GetUseNonStandardTexts());
    add("TCString", GetTCString());
    add("VendorConsents", GetVendorConsents());
    add("VendorLegitimateInterests", GetVendorLegitimateInterests());
    add("PurposeConsents", GetPurposeConsents());
    add("PurposeLegitimateInterests", GetPurposeLegitimateInterests());
    add("SpecialFeaturesOptIns", GetSpecialFeaturesOptIns());
    // Restrictions are stored under one key for each purpose. This reads
    // IABTCF_PublisherRestrictions0, and the printed name leaves out the 0.
    add("PublisherRestrictions", GetPublisherRestrictions(0));
    add("PublisherConsent", GetPublisherConsent());
    add("PublisherLegitimateInterests", GetPublisherLegitimateInterests());
    add("PublisherCustomPurposesConsents", GetPublisherCustomPurposesConsents());
    add("PublisherCustomPurposesLegitimateInterests", GetPublisherCustomPurposesLegitimateInterests());
    return dump;
}

int CMPDataAccess::Number(const std::string& key, int defaultValue) {
    return NativeDataStore::GetInt(key, defaultValue);
}

std::string CMPDataAccess::Text(const std::string& key, const std::string& defaultValue) {
    return NativeDataStore::GetString(key, defaultValue);
}

}  // namespace platform
