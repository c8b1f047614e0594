/*
 * Gives a typed getter for each consent value, with the default that stands for a missing one, and
 * two yes-or-no readings made from them. The getters pass their key to Number or Text, which read
 * the store at each call, so two calls can differ if the platform writes in between.
 */
#pragma once

#include <string>

namespace platform {

// The player's answers as the consent platform has stored them, under the keys of the IAB's Transparency and
// Consent Framework 2. Lists are texts of '0' and '1', of which the first stands for purpose or vendor 1.
class CMPDataAccess {
public:
    static int GetCmpSdkID() { return Number("IABTCF_CmpSdkID", -1); }
    static int GetCmpSdkVersion() { return Number("IABTCF_CmpSdkVersion", -1); }
    static int GetPolicyVersion() { return Number("IABTCF_PolicyVersion", -1); }
    // 1 means that the GDPR applies and 0 that it doesn't, so the default of -1 keeps a missing
    // value apart from both.
    static int GetGDPRApplicability() { return Number("IABTCF_gdprApplies", -1); }
    // AA is the framework's code for a country that isn't known.
    static std::string GetPublisherCC() { return Text("IABTCF_PublisherCC", "AA"); }
    static int GetPurposeOneTreatment() { return Number("IABTCF_PurposeOneTreatment", 0); }
    static int GetUseNonStandardTexts() { return Number("IABTCF_UseNonStandardTexts", 0); }
    static std::string GetTCString() { return Text("IABTCF_TCString"); }
    static std::string GetVendorConsents() { return Text("IABTCF_VendorConsents"); }
    static std::string GetVendorLegitimateInterests() { return Text("IABTCF_VendorLegitimateInterests"); }
    static std::string GetPurposeConsents() { return Text("IABTCF_PurposeConsents"); }
    static std::string GetPurposeLegitimateInterests() { return Text("IABTCF_PurposeLegitimateInterests"); }
    static std::string GetSpecialFeaturesOptIns() { return Text("IABTCF_SpecialFeaturesOptIns"); }
    static std::string GetPublisherRestrictions(int id) {
        // The id is appended to the key: 3 reads IABTCF_PublisherRestrictions3.
        return Text("IABTCF_PublisherRestrictions" + std::to_string(id));
    }
    static std::string GetPublisherConsent() { return Text("IABTCF_PublisherConsent"); }
    static std::string GetPublisherLegitimateInterests() {
        return Text("IABTCF_PublisherLegitimateInterests");
    }
    static std::string GetPublisherCustomPurposesConsents() {
        return Text("IABTCF_PublisherCustomPurposesConsents");
    }
    static std::string GetPublisherCustomPurposesLegitimateInterests() {
        return Text("IABTCF_PublisherCustomPurposesLegitimateInterests");
    }

    // All of them, one a line.
    static std::string GetHumanReadableTCString();

    static bool IsAgreed() { return GetVendorConsents().size() >= 2; }
    // Looks at purpose 1 alone, storing and reading information on the device: "10" gives true,
    // "01" gives false. An empty text, which a missing value or a failed read gives, counts as no
    // consent.
    static bool IsAgreedReadFromPurposeConsent() { return GetPurposeConsents().starts_with('1'); }

private:
    static int Number(const std::string& key, int defaultValue);
    static std::string Text(const std::string& key, const std::string& defaultValue = "");
};

}  // namespace platform
