#pragma once

#include <string>

namespace engine {
class JsonFields;
}

namespace platform::consent {

// The company's name and links, from the table that is named after the company.
struct QJConsentSetting {
    // Empty without such a table.
    static QJConsentSetting Load();

    bool DidFillEverything() const;
    void Fields(engine::JsonFields& fields);

    std::string companyDisplayName;
    std::string termsOfServiceURL, privacyPolicyURL, advertisingPartnersURL;
    std::string emailAddressForCRM;
    std::string termsOfServiceKRURL, privacyPolicyKRURL;
};

}  // namespace platform::consent
