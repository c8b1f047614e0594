#pragma once

#include "engine/device/app_tracking.h"
#include "platform/consent/forms/consent_forms.h"
#include "platform/consent/popup_utility.h"
#include "platform/consent/screen_orientation_provider.h"

#include <deque>
#include <functional>

namespace platform::consent {

enum class WindowType { ConsentKR, ConsentEU, ConsentWorld, TargetingAds, ATT };

struct TermsAlertTexts {
    std::string message;
    std::vector<std::string> linkTexts, urls;  // the terms, then the privacy policy
};

// Runs the steps of consent, one at a time and with the screen locked. Each step ends and calls back, also
// when it fails or the phone doesn't answer. Callers use QJConsentHelper.
class QJConsentBehaviour final : public engine::Component {
public:
    using Callback = std::function<void()>;
    static constexpr const char* IS_GDPR_REJECTED_KEY = "QJCONSENT_IS_GDPR_REJECTED";

    // Found or made; it lasts until FinishConsent. Throws when its template is missing.
    static QJConsentBehaviour& Instance();
    // The player has said no in the consent platform's form.
    static bool IsGdprRejected();
    static void SetGdprRejected(bool rejected);
    static std::shared_ptr<ITinkerdeckHandler>& TinkerdeckHandler();

    void LoadSetting();
    const QJConsentSetting& Setting();

    // The terms, by the region's form or by an alert of the system.
    void Begin(Callback callback);
    void BeginWithSystemAlert(Callback callback);
    TermsAlertTexts GetLocalizationMessageAndLinkTextsAndURL();
    // Destroys the controller, then runs the callback that was kept last, even one that has run before.
    void FinishConsent();

    void ShowTOSKR(engine::ScreenOrientation orientation);
    void ShowTOSEU(engine::ScreenOrientation orientation);
    void ShowTOSWorld();
    void ShowTargetingAds();
    void OnDidClickStartPlayingKR() { Confirm(consentKR); }
    void OnDidClickStartPlayingEU() { Confirm(consentEU); }
    void OnDidClickStartPlayingWorld() { Confirm(consentWorld); }
    void OnDidClickSaveTargetingAds() { Confirm(consentTargetingAds); }
    void UpdateUIWithOrientation(engine::ScreenOrientation orientation);
    // Without a lock or a callback of its own.
    static void ShowWindow(WindowType type);

    // The consent platform's form. These two outlive the controller.
    static engine::Task<> BeginCmp();
    static engine::Task<> ShowOptOutAdsSetting(Callback callback);

    // An iPhone's tracking prompt.
    static void BeginATT(Callback callback);
    static bool CanShowATT();
    static void ShowATT();
    // From any thread.
    static void OnAuthorizationRequestDone(engine::TrackingAuthorizationStatus status);
    static void FinishATT();

    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;
    void WhenDestroyed() override { lock.reset(); }

private:
    struct Form {
        engine::Handle<BaseConsent> shown;
        engine::Subscription confirming;
    };

    static void KeepCallback(Callback callback);
    static void RunKeptCallback();

    void BeginStep(Callback callback);
    template <typename T, typename Owner>
    void ShowForm(Form& form, const std::string& name, const char* operation,
                  engine::Listeners<> Owner::*confirmed, void (QJConsentBehaviour::*handler)());
    void Confirm(Form& form);
    // False when there was none.
    bool DestroyForms();
    engine::Task<> AskByAlert();

    std::optional<QJConsentSetting> setting;
    ScreenOrientationProvider screenOrientationProvider;
    Form consentKR, consentEU, consentWorld, consentTargetingAds;
    std::deque<Callback> mainThreadQueue;
    LockShare lock;
};

}  // namespace platform::consent
