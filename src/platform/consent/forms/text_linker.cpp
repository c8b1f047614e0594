/*
 * Gathers the switched-on labels below its object once, then turns a tap on a link in one of them
 * into an opened address. The link's id picks the address from the consent settings, which are
 * loaded anew for each tap.
 */
#include "platform/consent/forms/text_linker.h"

#include "engine/scene/scene_object.h"
#include "platform/consent/qj_consent_setting.h"
#include "platform/core/module_guard.h"
#include "platform/device/native_interface.h"

#include <stdexcept>

namespace platform::consent {

namespace {

std::string AddressOfLink(const std::string& id) {
    const QJConsentSetting setting = QJConsentSetting::Load();
    if (id == "TOS") return setting.termsOfServiceURL;
    if (id == "PrivacyPolicy") return setting.privacyPolicyURL;
    if (id == "Ads") return setting.advertisingPartnersURL;
    if (id == "TOS_KR") return setting.termsOfServiceKRURL;
    if (id == "PrivacyPolicy_KR") return setting.privacyPolicyKRURL;
    throw std::out_of_range("there is no link \"" + id + "\"");
}

}  // namespace

void TextLinker::WhenCreated() {
    for (engine::TextLabel* label : Object().AllBelow<engine::TextLabel>()) {
        if (label->Object().IsSwitchedOn()) texts.emplace_back(label);
    }
    foundation::Assertion::Check(!texts.empty(), "TextLinker has no texts");
}

void TextLinker::OnPointerClick(const engine::PointerEvent& event) {
    for (const auto& label : texts) {
        // A label whose handle is empty counts as one without a link.
        const auto id = label ? label->LinkAt(event.position) : std::nullopt;
        if (!id) continue;
        // The lookup runs inside the guard as well, since an unknown id throws. The first label
        // with a link ends the search.
        ModuleGuard("TextLinker.OnPointerClick", [&] { NativeInterface::OpenURL(AddressOfLink(*id)); });
        return;
    }
}

}  // namespace platform::consent
