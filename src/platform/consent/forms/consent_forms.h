#pragma once

#include "engine/scene/drawing/text_label.h"
#include "engine/ui/toggle.h"
#include "foundation/diagnostics/guard.h"
#include "platform/consent/forms/gated_button.h"
#include "platform/consent/qj_consent_setting.h"

namespace platform::consent {

// A form stores the player's answers itself, before it calls back. The callback may destroy it.
class BaseConsent : public engine::Component {
public:
    // Once, before Show.
    virtual void Initialize(const QJConsentSetting& setting) = 0;
    virtual void Show() { Object().SetActive(true); }
    virtual void Hide() { Object().SetActive(false); }

protected:
    // A failure is only a warning.
    template <typename Operation>
    static auto ExecuteWithProfilingAndErrorHandling(Operation&& operation, std::string_view methodName) {
        return foundation::Guard<foundation::CodeFamily::Utility>(methodName, operation);
    }
};

// What the forms with the terms of service share: a start button that waits for the required ticks.
class TermsConsent : public BaseConsent {
public:
    void OnClickStartPlayingButton();
    void Describe(engine::Fields& fields) override;

    engine::Listeners<> OnDidClickStartPlaying;

protected:
    TermsConsent(const char* formName, GatedButton start) : start(std::move(start)), formName(formName) {}

    virtual bool MayStart(std::string_view operation) const = 0;
    // None where the form doesn't ask.
    virtual std::optional<bool> TargetingAdsAnswer(std::string_view /*operation*/) const {
        return std::nullopt;
    }
    // Lets a template bind a toggle to the check, under that name.
    void DescribeToggleHandler(engine::Fields& fields, const char* handler);

    GatedButton start;

private:
    void CheckToggleStatus();

    std::string formName;
};

// The terms alone.
class ConsentWorld final : public TermsConsent {
public:
    ConsentWorld() : TermsConsent("ConsentWorld", {"startButtonImage", "buttonSprites"}) {}

    void Initialize(const QJConsentSetting& setting) override;
    void Describe(engine::Fields& fields) override;

private:
    bool MayStart(std::string_view operation) const override;

    engine::Toggle* termsOfServiceToggle = nullptr;
    engine::TextLabel* termsOfServiceLabel = nullptr;
};

// The terms, and targeted ads as a choice.
class ConsentEU final : public TermsConsent {
public:
    ConsentEU() : TermsConsent("ConsentEU", {"startButtonImage", "buttonSprites"}) {}

    void Initialize(const QJConsentSetting& setting) override;
    void Describe(engine::Fields& fields) override;

private:
    bool MayStart(std::string_view operation) const override;
    std::optional<bool> TargetingAdsAnswer(std::string_view operation) const override;

    engine::Toggle *termsOfServiceToggle = nullptr, *targetingAdsToggle = nullptr;
    engine::TextLabel *termsOfServiceCompanyLabel = nullptr, *personalCompanyLabel = nullptr;
};

// The privacy policy has a tick of its own, which is required but not stored.
class ConsentKR final : public TermsConsent {
public:
    ConsentKR() : TermsConsent("ConsentKR", {"startBtnImage", "btnSprites"}) {}

    void Initialize(const QJConsentSetting& setting) override;
    void Describe(engine::Fields& fields) override;

private:
    bool MayStart(std::string_view operation) const override;
    std::optional<bool> TargetingAdsAnswer(std::string_view operation) const override;

    engine::Toggle *tosToggle = nullptr, *privacyPolicyToggle = nullptr, *targetingAdsToggle = nullptr;
};

// Changes the choice later. Each switch is stored at once; Save only calls back.
class ConsentTargetingAds final : public BaseConsent {
public:
    void Initialize(const QJConsentSetting& setting) override;
    void Show() override;
    void OnClickTargetingAdsToggle(const engine::Toggle* toggle);
    void OnClickSaveButton();
    void Describe(engine::Fields& fields) override;

    engine::Listeners<> OnDidClickSave;

private:
    engine::Toggle* targetingAdsToggle = nullptr;
    engine::TextLabel* termsOfServiceLabel = nullptr;
};

}  // namespace platform::consent
