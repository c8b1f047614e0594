/*
 * Reads the company's name and links from a JSON resource named after the company, and reports
 * when one of them is empty. Each call of Load reads the resource again; nothing is cached here.
 */
#include "platform/consent/qj_consent_setting.h"

#include "engine/core/json/json_record.h"
#include "engine/core/resources.h"
#include "engine/device/device.h"
#include "platform/core/module_guard.h"

#include <algorithm>

namespace platform::consent {

QJConsentSetting QJConsentSetting::Load() {
    const std::string& name = engine::Device::Facts().companyName;
    const QJConsentSetting setting = ModuleGuard(("QJConsentSetting " + name).c_str(), [&] {
        // Without the resource an empty object is parsed, so the fields stay empty and the check
        // below reports it.
        return engine::FromJsonText<QJConsentSetting>(engine::Resources::LoadText(name).value_or("{}"));
    });
    foundation::Assertion::Check(setting.DidFillEverything(), "QJConsent : Fill everything!");
    return setting;
}

bool QJConsentSetting::DidFillEverything() const {
    // A new field has to be added here and in Fields, or its absence goes unnoticed. One empty
    // string among these is enough for false.
    const auto all = {&companyDisplayName, &termsOfServiceURL,   &privacyPolicyURL,  &advertisingPartnersURL,
                      &emailAddressForCRM, &termsOfServiceKRURL, &privacyPolicyKRURL};
    return std::ranges::none_of(all, [](const std::string* field) { return field->empty(); });
}

void QJConsentSetting::Fields(engine::JsonFields& fields) {
    fields("companyDisplayName", companyDisplayName);
    fields("termsOfServiceURL", termsOfServiceURL);
    fields("privacyPolicyURL", privacyPolicyURL);
    fields("advertisingPartnersURL", advertisingPartnersURL);
    fields("emailAddressForCRM", emailAddressForCRM);
    fields("termsOfServiceKRURL", termsOfServiceKRURL);
    fields("privacyPolicyKRURL", privacyPolicyKRURL);
}

}  // namespace platform::consent
