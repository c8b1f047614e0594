#include "platform/consent/qj_consent_helper.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard_step.h"
#include "platform/age/controllers.h"
#include "platform/consent/qj_consent_behaviour.h"
#include "platform/core/platform.h"

namespace platform::consent {

namespace {

using age_signals::Controllers;
using age_signals::Restrictions;
using StepCallback = QJConsentHelper::Callback;

// Without a controller the step is over at once.
void BeginOnController(const char* name, void (QJConsentBehaviour::*step)(StepCallback),
                       const StepCallback& callback) {
    QJConsentBehaviour* const controller = ModuleGuard(name, [] { return &QJConsentBehaviour::Instance(); });
    if (!controller) return Platform::SafeCallback(callback);
    if (ModuleGuard(name, [&] { (controller->*step)(callback); }) == foundation::QorviConstants::Fail)
        controller->FinishConsent();
}

// The flag is shared: the controller keeps the callback, and may run it again when this task is long gone.
engine::Task<> AwaitStep(void (*begin)(StepCallback)) {
    const auto isOver = std::make_shared<bool>(false);
    begin([isOver] { *isOver = true; });
    co_await engine::WaitUntil([&] { return *isOver; });
}

}  // namespace

void QJConsentHelper::Begin(Callback callback) {
    BeginOnController("QJConsentHelper.Begin", &QJConsentBehaviour::Begin, callback);
}

void QJConsentHelper::BeginWithSystemAlert(Callback callback) {
    BeginOnController("QJConsentHelper.BeginWithSystemAlert", &QJConsentBehaviour::BeginWithSystemAlert,
                      callback);
}

void QJConsentHelper::FinishConsent() {
    ModuleGuard("QJConsentHelper.FinishConsent", [] { QJConsentBehaviour::Instance().FinishConsent(); });
}

void QJConsentHelper::ShowOptOutAdsSetting(Callback callback) {
    foundation::ApplicationScope().Run(QJConsentBehaviour::ShowOptOutAdsSetting(std::move(callback)));
}

void QJConsentHelper::BeginATT(Callback callback) {
    QJConsentBehaviour::BeginATT(std::move(callback));
}

engine::Task<> QJConsentHelper::BeginAsync() {
    return AwaitStep(Begin);
}

engine::Task<> QJConsentHelper::BeginAsyncWithSystemAlert() {
    if (!Controllers::IsRestricted(Restrictions::ConsentPopup)) co_await AwaitStep(BeginWithSystemAlert);
}

engine::Task<> QJConsentHelper::BeginCmpAsync() {
    co_await foundation::GuardStep<foundation::CodeFamily::Platform>("QJConsentHelper.BeginCmpAsync",
                                                                     QJConsentBehaviour::BeginCmp());
}

engine::Task<> QJConsentHelper::BeginATTAsync() {
    if (!Controllers::IsRestricted(Restrictions::AttPrompt)) co_await AwaitStep(BeginATT);
}

engine::Task<> QJConsentHelper::BeginAllAsync(bool skipATT) {
    co_await BeginAsync();
    co_await BeginCmpAsync();
    if (!skipATT) co_await BeginATTAsync();
    FinishConsent();
}

engine::Task<> QJConsentHelper::ShowOptOutAdsSettingAsync() {
    return AwaitStep(ShowOptOutAdsSetting);
}

}  // namespace platform::consent
