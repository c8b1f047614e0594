/*
 * Implements the consent forms, from clearing the ticks to storing the answers. In the forms with
 * terms, a toggle handler runs CheckToggleStatus, which asks the form's MayStart and opens or
 * closes the start button. A click on that button asks MayStart again, stores the answers and only
 * then calls the listeners. ConsentTargetingAds has no such gate and stores its toggle at every
 * switch.
 */
#include "platform/consent/forms/consent_forms.h"

#include "foundation/extensions/format.h"
#include "platform/consent/popup_utility.h"
#include "platform/core/platform.h"

namespace platform::consent {

namespace {

// The label's own text is the pattern, and the result overwrites it. With the name "Example",
// "Terms of {0}" becomes "Terms of Example", after which there is no placeholder left to fill.
void FillInCompany(engine::TextLabel& label, const QJConsentSetting& setting) {
    label.SetText(foundation::Format(label.Text(), setting.companyDisplayName));
}

}  // namespace

void TermsConsent::OnClickStartPlayingButton() {
    const std::string operation = formName + ".OnClickStartPlayingButton";
    ModuleGuard(operation.c_str(), [&] {
        // The ticks themselves decide here, whatever state the button was last given.
        if (!MayStart(operation)) return;
        // Read before the listeners are called, since they may destroy the form and its toggles.
        const std::optional<bool> allowsAds = TargetingAdsAnswer(operation);
        Platform::SetTOSAgreed(true);
        // An empty optional means the question wasn't asked, and the stored answer stays. An
        // unticked toggle is different: it holds false, which is stored as a refusal.
        if (allowsAds) Platform::SetTargetingAdsAgreed(*allowsAds);
        // Must stay last, as no member may be touched once a listener has destroyed the form.
        OnDidClickStartPlaying.Call();
    });
}

void TermsConsent::CheckToggleStatus() {
    const std::string operation = formName + ".CheckToggleStatus";
    start.SetOpen(MayStart(operation), operation);
}

// The handler's pointer is captured, not its text, so it has to outlive the form; the callers pass
// string literals.
void TermsConsent::DescribeToggleHandler(engine::Fields& fields, const char* handler) {
    fields.Operation(handler, [this, handler] {
        ExecuteWithProfilingAndErrorHandling([this] { CheckToggleStatus(); }, handler);
    });
}

void TermsConsent::Describe(engine::Fields& fields) {
    start.Describe(fields);
    fields.Operation("OnClickStartPlayingButton", [this] { OnClickStartPlayingButton(); });
}

void ConsentWorld::Initialize(const QJConsentSetting& setting) {
    constexpr const char* operation = "ConsentWorld.Initialize";
    Need(termsOfServiceToggle, operation, "termsOfServiceToggle").SetOn(false);
    // Matches the toggle just cleared: without the tick MayStart is false.
    start.ShowClosed(operation);
    FillInCompany(Need(termsOfServiceLabel, operation, "termsOfServiceLabel"), setting);
}

bool ConsentWorld::MayStart(std::string_view operation) const {
    return Need(termsOfServiceToggle, operation, "termsOfServiceToggle").IsOn();
}

void ConsentWorld::Describe(engine::Fields& fields) {
    TermsConsent::Describe(fields);
    fields.Add("termsOfServiceToggle", termsOfServiceToggle).Add("termsOfServiceLabel", termsOfServiceLabel);
    DescribeToggleHandler(fields, "OnValueChangeTermsOfServiceToggle");
}

// The ads toggle starts cleared too, so agreement takes an act of the player. The company's name
// appears in two labels here.
void ConsentEU::Initialize(const QJConsentSetting& setting) {
    constexpr const char* operation = "ConsentEU.Initialize";
    Need(termsOfServiceToggle, operation, "termsOfServiceToggle").SetOn(false);
    Need(targetingAdsToggle, operation, "targetingAdsToggle").SetOn(false);
    start.ShowClosed(operation);
    FillInCompany(Need(termsOfServiceCompanyLabel, operation, "termsOfServiceCompanyLabel"), setting);
    FillInCompany(Need(personalCompanyLabel, operation, "personalCompanyLabel"), setting);
}

bool ConsentEU::MayStart(std::string_view operation) const {
    return Need(termsOfServiceToggle, operation, "termsOfServiceToggle").IsOn();
}

// Never empty in this form: leaving the toggle off counts as a no.
std::optional<bool> ConsentEU::TargetingAdsAnswer(std::string_view operation) const {
    return Need(targetingAdsToggle, operation, "targetingAdsToggle").IsOn();
}

void ConsentEU::Describe(engine::Fields& fields) {
    TermsConsent::Describe(fields);
    fields.Add("termsOfServiceToggle", termsOfServiceToggle)
        .Add("targetingAdsToggle", targetingAdsToggle)
        .Add("termsOfServiceCompanyLabel", termsOfServiceCompanyLabel)
        .Add("personalCompanyLabel", personalCompanyLabel);
    DescribeToggleHandler(fields, "OnValueChangeTermsOfServiceToggle");
    // The ads toggle runs the same check, but MayStart doesn't depend on it, so the button's state
    // stays the same.
    DescribeToggleHandler(fields, "OnValueChangeTargetingAdsToggle");
}

void ConsentKR::Initialize(const QJConsentSetting&) {
    constexpr const char* operation = "ConsentKR.Initialize";
    Need(tosToggle, operation, "tosToggle").SetOn(false);
    Need(privacyPolicyToggle, operation, "privacyPolicyToggle").SetOn(false);
    Need(targetingAdsToggle, operation, "targetingAdsToggle").SetOn(false);
}

// Both ticks are required: terms on and privacy policy off still gives false. The ads toggle is
// left out because it is optional.
bool ConsentKR::MayStart(std::string_view operation) const {
    return Need(tosToggle, operation, "tosToggle").IsOn() &&
           Need(privacyPolicyToggle, operation, "privacyPolicyToggle").IsOn();
}

std::optional<bool> ConsentKR::TargetingAdsAnswer(std::string_view operation) const {
    return Need(targetingAdsToggle, operation, "targetingAdsToggle").IsOn();
}

void ConsentKR::Describe(engine::Fields& fields) {
    TermsConsent::Describe(fields);
    fields.Add("tosToggle", tosToggle)
        .Add("privacyPolicyToggle", privacyPolicyToggle)
        .Add("targetingAdsToggle", targetingAdsToggle);
    // Only the two required toggles get a handler; the ads toggle is read at the click on start.
    DescribeToggleHandler(fields, "OnClickTermsOfServiceToggle");
    DescribeToggleHandler(fields, "OnClickProtectionPolicyToggle");
}

void ConsentTargetingAds::Initialize(const QJConsentSetting& setting) {
    FillInCompany(Need(termsOfServiceLabel, "ConsentTargetingAds.Initialize", "termsOfServiceLabel"),
                  setting);
}

// Silently: showing the answer is not giving it anew.
void ConsentTargetingAds::Show() {
    // Set before the form becomes active, so it appears with the stored answer already in place.
    Need(targetingAdsToggle, "ConsentTargetingAds.Show", "targetingAdsToggle")
        .SetOnSilently(Platform::IsTargetingAdsAgreed());
    BaseConsent::Show();
}

void ConsentTargetingAds::OnClickTargetingAdsToggle(const engine::Toggle* toggle) {
    Platform::SetTargetingAdsAgreed(
        Need(toggle, "ConsentTargetingAds.OnClickTargetingAdsToggle", "toggle").IsOn());
}

void ConsentTargetingAds::OnClickSaveButton() {
    ModuleGuard("ConsentTargetingAds.OnClickSaveButton", [this] { OnDidClickSave.Call(); });
}

void ConsentTargetingAds::Describe(engine::Fields& fields) {
    // The operations capture the form and not the toggle, so the pointer is read when the handler
    // runs, after the field has been bound.
    fields.Add("targetingAdsToggle", targetingAdsToggle)
        .Add("termsOfServiceLabel", termsOfServiceLabel)
        .Operation("OnClickTargetingAdsToggle", [this] { OnClickTargetingAdsToggle(targetingAdsToggle); })
        .Operation("OnClickSaveButton", [this] { OnClickSaveButton(); });
}

}  // namespace platform::consent
