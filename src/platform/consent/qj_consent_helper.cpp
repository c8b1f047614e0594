/*
 * Runs the terms step of consent and strings the steps together. BeginAsync asks with a form and
 * BeginAsyncWithSystemAlert with the system's alert; both hold their share of the lock in a local,
 * so it is let go when the coroutine ends, and both answer from the stored agreement, not from
 * what the form or alert returned. The methods that take a callback hand the same coroutines to
 * the application's scope.
 */
#include "platform/consent/qj_consent_helper.h"

#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard_step.h"
#include "platform/age/controllers.h"
#include "platform/configuration/application_util.h"
#include "platform/consent/qj_consent_behaviour.h"
#include "platform/consent/screen_orientation_provider.h"
#include "platform/core/platform.h"
#include "platform/device/awaited_alert.h"
#include "platform/device/native_interface.h"
#include "platform/ump/ump_helper.h"

namespace platform::consent {

namespace {

using engine::Task;

Task<> ShowTermsForm() {
    const engine::ScreenOrientation orientation = ScreenOrientationProvider().GetOrientation();
    // The region is looked for anywhere in the locale's id: ko_KR and en_KR both lead to the
    // Korean form, and this is settled before the question of ads.
    if (NativeInterface::GetCurrentLocaleID().find("KR") != std::string::npos)
        return QJConsentBehaviour::ShowTOSKR(orientation);
    // Where there is a consent platform, the question of targeted ads is left to it.
    if (!Platform::IsNeedTargetingAdsAgree() || UmpHelper::UmpImplemented())
        return QJConsentBehaviour::ShowTOSWorld();
    return QJConsentBehaviour::ShowTOSEU(orientation);
}

// Takes both arguments by value, since they must live in the coroutine while it waits. The step's
// answer is dropped, and a step that threw would skip the callback.
template <typename T>
Task<> CallAfter(Task<T> step, QJConsentHelper::Callback callback) {
    co_await step;
    Platform::SafeCallback(callback);
}

template <typename T>
void RunStep(Task<T> step, QJConsentHelper::Callback callback) {
    foundation::ApplicationScope().Run(CallAfter(std::move(step), std::move(callback)));
}

}  // namespace

Task<bool> QJConsentHelper::BeginAsync() {
    const LockShare lock = ShareScreenLock();
    if (!Platform::IsTOSAgreed())
        co_await foundation::GuardStep<foundation::CodeFamily::Platform>("QJConsentHelper.Begin",
                                                                         ShowTermsForm);
    co_return Platform::IsTOSAgreed();
}

Task<bool> QJConsentHelper::BeginAsyncWithSystemAlert() {
    using age_signals::Controllers, age_signals::Restrictions;
    // In these cases there is neither a lock nor an alert; a restricted player who hasn't agreed
    // before gets false.
    if (Controllers::IsRestricted(Restrictions::ConsentPopup) || Platform::IsTOSAgreed() ||
        ApplicationUtil::IsRuntimeOSX())
        co_return Platform::IsTOSAgreed();
    const LockShare lock = ShareScreenLock();
    const std::optional<bool> agreed = co_await AwaitAlert([](AnswerCallback answer) {
        const TermsAlertTexts texts = GetLocalizationMessageAndLinkTextsAndURL();
        NativeInterface::ShowAlertWithLinks("Notice", texts.message, "OK", texts.linkTexts, texts.urls,
                                            std::move(answer));
    });
    if (!agreed) foundation::QorviLogger::LogWarning("QJConsent : the terms alert got no answer");
    // Only a yes is stored. No answer at all becomes false here and isn't recorded, so the next
    // call asks again.
    if (agreed.value_or(false)) Platform::SetTOSAgreed(true);
    co_return Platform::IsTOSAgreed();
}

Task<> QJConsentHelper::BeginAllAsync(bool skipATT) {
    // A refusal of the terms doesn't stop the later steps. The consent platform has to come before
    // tracking, because CanShowATT reads the GDPR refusal.
    co_await BeginAsync();
    co_await BeginCmpAsync();
    if (!skipATT) co_await BeginATTAsync();
}

void QJConsentHelper::FinishConsent() {
    QJConsentBehaviour::Finish();
}

void QJConsentHelper::Begin(Callback callback) {
    RunStep(BeginAsync(), std::move(callback));
}

void QJConsentHelper::BeginWithSystemAlert(Callback callback) {
    RunStep(BeginAsyncWithSystemAlert(), std::move(callback));
}

void QJConsentHelper::ShowOptOutAdsSetting(Callback callback) {
    RunStep(ShowOptOutAdsSettingAsync(), std::move(callback));
}

void QJConsentHelper::BeginATT(Callback callback) {
    RunStep(BeginATTAsync(), std::move(callback));
}

}  // namespace platform::consent
