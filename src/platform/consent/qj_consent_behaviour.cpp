/*
 * Shows one consent form at a time on a stage of its own and lets the caller await its end. The
 * public methods choose a template and the signal that confirms it, and ShowForm does the rest: it
 * replaces the old stage, puts the form on the new one, fills it with the company's settings and
 * waits. The singleton's handle lets Finish find the stage from anywhere, and destroying the stage
 * also ends the wait.
 */
#include "platform/consent/qj_consent_behaviour.h"

#include "engine/core/scope_guards.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/consent/forms/consent_forms.h"
#include "platform/consent/qj_consent_helper.h"
#include "platform/consent/screen_orientation_provider.h"
#include "platform/ump/ump_helper.h"
#include "platform/utilities/prefs_util.h"

namespace platform::consent {

namespace {

using engine::ScreenOrientation;
using engine::Task;

struct ConsentStage : foundation::Singleton<ConsentStage> {
    engine::Handle<QJConsentBehaviour> instance;
    std::shared_ptr<ITinkerdeckHandler> tinkerdeckHandler;
};

// Whatever is not on its side gets the upright form.
std::string ShapeOf(ScreenOrientation orientation) {
    return IsLandscape(orientation) ? "Landscape" : "Portrait";
}

// The old stage goes first, which ends the wait of the form on it. If the template is missing,
// CreateScreen throws and no new stage is recorded.
QJConsentBehaviour& MakeStage() {
    QJConsentBehaviour::Finish();
    auto& stage =
        CreateScreen<QJConsentBehaviour>("QJConsent", engine::Scene::Current().Root(),
                                         "QJConsentBehaviour.Instance", engine::Creation::AsDescribed);
    ConsentStage::Instance().instance = &stage;
    return stage;
}

template <typename T, typename Owner>
Task<> ShowForm(std::string name, const char* operation, engine::Listeners<> Owner::*confirmed) {
    const engine::Handle<QJConsentBehaviour> stage = &MakeStage();
    // Runs on a throw as well, so a missing form template leaves no empty stage behind. If another
    // form has replaced this stage, the handle is empty and the successor is left alone.
    const engine::ScopeExit end([&] {
        if (stage) QJConsentBehaviour::Finish();
    });
    const engine::Handle<T> form = &CreateScreen<T>(name, stage->Object(), operation);
    bool isConfirmed = false;
    const engine::Subscription confirming = ((*form).*confirmed).Add([&] { isConfirmed = true; });
    form->Initialize(QJConsentSetting::Load());
    form->Show();
    // An empty handle means that the form was taken away, by Finish or by a newer form. That ends
    // the wait just as a confirmation does, so callers must read the stored answer.
    co_await engine::WaitUntil([&] { return isConfirmed || !form; });
}

}  // namespace

bool QJConsentBehaviour::IsGdprRejected() {
    const engine::Preferences::Value* const stored =
        engine::Preferences::Current().Find(IS_GDPR_REJECTED_KEY);
    // A missing value and an int go through GetBool. Any other type, a string for instance, can't
    // be read as a flag and counts as a refusal, so CanShowATT then answers no.
    if (!stored || std::holds_alternative<int>(*stored)) return PrefsUtil::GetBool(IS_GDPR_REJECTED_KEY);
    foundation::QorviLogger::LogWarning(std::string(IS_GDPR_REJECTED_KEY) +
                                        " is no number, and counts as a refusal");
    return true;
}

void QJConsentBehaviour::SetGdprRejected(bool rejected) {
    PrefsUtil::SetBool(IS_GDPR_REJECTED_KEY, rejected);
    engine::Preferences::Current().Save();
}

std::shared_ptr<ITinkerdeckHandler>& QJConsentBehaviour::TinkerdeckHandler() {
    return ConsentStage::Instance().tinkerdeckHandler;
}

QJConsentBehaviour* QJConsentBehaviour::Instance() {
    return ConsentStage::Instance().instance.Get();
}

Task<> QJConsentBehaviour::ShowTOSKR(ScreenOrientation orientation) {
    return ShowForm<ConsentKR>("ConsentKR_" + ShapeOf(orientation), "QJConsentBehaviour.ShowTOSKR",
                               &ConsentKR::OnDidClickStartPlaying);
}

Task<> QJConsentBehaviour::ShowTOSEU(ScreenOrientation orientation) {
    return ShowForm<ConsentEU>("ConsentEU_" + ShapeOf(orientation), "QJConsentBehaviour.ShowTOSEU",
                               &ConsentEU::OnDidClickStartPlaying);
}

Task<> QJConsentBehaviour::ShowTOSWorld() {
    return ShowForm<ConsentWorld>("ConsentWorld", "QJConsentBehaviour.ShowTOSWorld",
                                  &ConsentWorld::OnDidClickStartPlaying);
}

Task<> QJConsentBehaviour::ShowTargetingAds() {
    return ShowForm<ConsentTargetingAds>("ConsentTargetingAds", "QJConsentBehaviour.ShowTargetingAds",
                                         &ConsentTargetingAds::OnDidClickSave);
}

Task<> QJConsentBehaviour::ShowWindow(WindowType type) {
    const ScreenOrientation orientation = ScreenOrientationProvider().GetOrientation();
    switch (type) {
        case WindowType::ConsentKR:
            co_return co_await ShowTOSKR(orientation);
        case WindowType::ConsentEU:
            // With a consent platform in place the question of targeted ads is left to it, so the
            // World form stands in for the EU one, as in ShowTermsForm.
            co_return co_await (UmpHelper::UmpImplemented() ? ShowTOSWorld() : ShowTOSEU(orientation));
        case WindowType::ConsentWorld:
            co_return co_await ShowTOSWorld();
        case WindowType::TargetingAds:
            co_return co_await ShowTargetingAds();
        case WindowType::ATT:
            co_await QJConsentHelper::ShowATT();
            co_return;
    }
    throw std::out_of_range("type");
}

void QJConsentBehaviour::Finish() {
    QJConsentBehaviour* const stage = Instance();
    if (!stage) return;
    // Comes before Destroy, while the stage can still name its scene; the unloading itself is put
    // off until the destroyed pictures are free.
    ReclaimMemory(stage->GetScene());
    stage->Object().Destroy();
}

void QJConsentBehaviour::WhenEnabled() {
    constexpr const char* operation = "QJConsentBehaviour.UpdateUIWithOrientation";
    // Guarded on its own, so that a missing scaler doesn't keep the developer panel from being
    // added.
    ModuleGuard(operation, [&] {
        PopupUtility::UpdateUIWithOrientation(*this, ScreenOrientationProvider().GetOrientation(), operation);
    });
    if (TinkerdeckHandler()) TinkerdeckHandler()->AddTinkerdeckView();
}

void QJConsentBehaviour::WhenDisabled() {
    if (TinkerdeckHandler()) TinkerdeckHandler()->RemoveTinkerdeckView();
}

}  // namespace platform::consent
