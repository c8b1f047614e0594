/*
 * Plays the consent flow of a phone from the country in the device facts. Update sorts that
 * country into a region and must come first, since the status calls answer Unknown until it has.
 * In Europe LoadForm hands out a form whose Show leads back to ShowForm, and the button pressed
 * there ends in StoreAnswer. The region lives only in this object, while the answers go to the
 * shared preferences, where Status looks for them.
 */
#include "engine/device/desktop/privacy/desktop_user_messaging.h"

#include "engine/device/desktop/privacy/desktop_shared_preferences.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/device.h"

#include <fmt/format.h>

namespace engine {
namespace {

constexpr const char* purposesKey = "IABTCF_PurposeConsents";
constexpr const char* gppKey = "IABGPP_HDR_GppString";

// Looks for the code as a piece of the list. The length check matters because an empty country,
// which Update passes for a user under age, would otherwise be found at position 0 and count as
// Europe.
bool IsInEurope(const std::string& country) {
    constexpr std::string_view countries =
        "AT BE BG CH CY CZ DE DK EE ES FI FR GB GR HR HU "
        "IE IS IT LI LT LU LV MT NL NO PL PT RO SE SI SK";
    return country.size() == 2 && countries.find(country) != countries.npos;
}

}  // namespace

// Keeps a plain reference, so the DesktopUserMessaging that made the form has to outlive it.
class DesktopUserMessaging::Form final : public ConsentForm {
public:
    explicit Form(DesktopUserMessaging& owner) : owner(owner) {}
    void Show(FormCallback dismissed) override { owner.ShowForm(dismissed); }

private:
    DesktopUserMessaging& owner;
};

// Three outcomes: without a fault it returns true and leaves the callback to the caller, an error
// goes to the callback as text, and silence returns false with the callback uncalled.
bool DesktopUserMessaging::Passes(const std::string& call, const FormCallback& callback) {
    const PhoneFault met = Note(call);
    if (met == PhoneFault::Error) callback("the phone was told to fail: " + call);
    return met == PhoneFault::None;
}

void DesktopUserMessaging::Update(ConsentRequestParameters parameters, FormCallback updated) {
    if (!Passes(parameters.tagForUnderAgeOfConsent ? "Update under age" : "Update", updated)) return;
    // An empty country falls through to Elsewhere, where neither consent nor privacy options are
    // required.
    const std::string country = parameters.tagForUnderAgeOfConsent ? "" : Device::Facts().country;
    region = IsInEurope(country) ? Region::Europe
             : country == "US"   ? Region::UnitedStates
                                 : Region::Elsewhere;
    shared.Put("IABTCF_gdprApplies", region == Region::Europe ? 1 : 0);
    // Written only when nothing is stored, so a choice made in ShowPrivacyOptionsForm outlasts
    // later updates.
    if (region == Region::UnitedStates && !shared.Has(gppKey)) shared.Put(gppKey, "DBABL~BAAAAAAAAg");
    updated(std::nullopt);
}

UserConsentStatus DesktopUserMessaging::Status() const {
    if (region == Region::Unknown) return UserConsentStatus::Unknown;
    if (region != Region::Europe) return UserConsentStatus::NotRequired;
    // Obtained means that an answer exists, not that it was yes: StoreAnswer writes this key for
    // both buttons.
    return shared.Has(purposesKey) ? UserConsentStatus::Obtained : UserConsentStatus::Required;
}

PrivacyOptionsRequirement DesktopUserMessaging::PrivacyOptions() const {
    using enum PrivacyOptionsRequirement;
    if (region == Region::Unknown) return Unknown;
    return region == Region::Elsewhere ? NotRequired : Required;
}

bool DesktopUserMessaging::CanRequestAds() const {
    return Status() == UserConsentStatus::NotRequired || Status() == UserConsentStatus::Obtained;
}

void DesktopUserMessaging::LoadForm(LoadCallback loaded) {
    // Binding nullptr as the first argument turns the two-argument callback into the kind Passes
    // takes, so a failed load reports no form together with the error text.
    if (Passes("LoadForm", std::bind_front(loaded, nullptr)))
        loaded(std::make_shared<Form>(*this), std::nullopt);
}

void DesktopUserMessaging::ShowForm(const FormCallback& dismissed) {
    if (!Passes("ShowForm", dismissed)) return;
    // Builds the handler of one button. The handler copies dismissed, because it runs when the
    // player taps, after the reference given to ShowForm may have ended.
    const auto answering = [&](char bit) {
        return [this, bit, dismissed] {
            StoreAnswer(bit);
            dismissed(std::nullopt);
        };
    };
    screens.Show({.name = "ConsentForm",
                  .look = SystemLook::Sheet,
                  .title = fmt::format("{} asks for your consent", Device::Facts().productName),
                  .message =
                      "We and our partners would like to store data on this phone and use it to choose "
                      "and measure ads. You can change your answer in the game's settings.",
                  .buttons = {{"Do not consent", answering('0')}, {"Consent", answering('1')}}});
}

void DesktopUserMessaging::StoreAnswer(char bit) {
    constexpr size_t purposeCount = 11, vendorCount = 24;
    shared.Put("IABTCF_CmpSdkID", 1);
    shared.Put("IABTCF_CmpSdkVersion", 1);
    shared.Put("IABTCF_PolicyVersion", 5);
    shared.Put("IABTCF_PublisherCC", Device::Facts().country);
    shared.Put("IABTCF_PurposeOneTreatment", 0);
    shared.Put("IABTCF_UseNonStandardTexts", 0);
    shared.Put("IABTCF_TCString", fmt::format("desktop-{}", bit));
    // Consent gives 24 ones, refusal a single zero.
    shared.Put("IABTCF_VendorConsents", std::string(bit == '1' ? vendorCount : 1, bit));
    for (const char* list : {"VendorLegitimateInterests", "PurposeLegitimateInterests",
                             "SpecialFeaturesOptIns", "PublisherConsent", "PublisherLegitimateInterests"})
        shared.Put(fmt::format("IABTCF_{}", list), std::string(2, bit));
    // Eleven copies of the bit. Status goes by this key alone, so it is written after the rest of
    // the answer.
    shared.Put(purposesKey, std::string(purposeCount, bit));
}

void DesktopUserMessaging::ShowPrivacyOptionsForm(FormCallback dismissed) {
    if (!Passes("ShowPrivacyOptionsForm", dismissed)) return;
    // The handler keeps the bare pointer gpp, which holds because both callers pass string
    // literals.
    const auto storing = [&](const char* gpp) {
        return [this, gpp, dismissed] {
            shared.Put(gppKey, gpp);
            dismissed(std::nullopt);
        };
    };
    // Going back calls dismissed too but leaves the stored string as it was.
    screens.Show(
        {.name = "PrivacyOptions",
         .look = SystemLook::Sheet,
         .title = "Your privacy choices",
         .message = "You may opt out of the sale and sharing of your personal information, and of "
                    "targeted ads.",
         .buttons = {{"Opt out", storing("DBABL~BVQVAAAAAg")}, {"Allow", storing("DBABL~BVQqAAAAAg")}},
         .onBack = [dismissed] { dismissed(std::nullopt); }});
}

}  // namespace engine
