#include "platform/consent/qj_consent_behaviour.h"

#include "engine/scene/scene.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/device/awaited_alert.h"
#include "platform/device/native_interface.h"
#include "platform/ump/ump_helper.h"
#include "platform/utilities/prefs_util.h"

namespace platform::consent {

namespace {

using engine::ScreenOrientation;

struct ControllerStatics : foundation::Singleton<ControllerStatics> {
    engine::Handle<QJConsentBehaviour> instance;
    QJConsentBehaviour::Callback callback;
    std::shared_ptr<ITinkerdeckHandler> tinkerdeckHandler;
};

// Whatever is not on its side gets the upright form.
std::string ShapeOf(ScreenOrientation orientation) {
    return IsLandscape(orientation) ? "Landscape" : "Portrait";
}

}  // namespace

QJConsentBehaviour& QJConsentBehaviour::Instance() {
    auto& instance = ControllerStatics::Instance().instance;
    if (instance) return *instance;
    engine::SceneObject& root = engine::Scene::Current().Root();
    const auto found = root.AllBelow<QJConsentBehaviour>();
    instance = found.empty()
                   ? &CreateScreen<QJConsentBehaviour>("QJConsent", root, "QJConsentBehaviour.Instance",
                                                       engine::Creation::AsDescribed)
                   : found.front();
    if (found.size() <= 1) instance->LoadSetting();
    return *instance;
}

bool QJConsentBehaviour::IsGdprRejected() {
    const engine::Preferences::Value* const stored =
        engine::Preferences::Current().Find(IS_GDPR_REJECTED_KEY);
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
    return ControllerStatics::Instance().tinkerdeckHandler;
}

void QJConsentBehaviour::LoadSetting() {
    if (setting) return;
    setting = QJConsentSetting::Load();
    foundation::Assertion::Check(setting->DidFillEverything(), "QJConsent : Fill everything!");
}

const QJConsentSetting& QJConsentBehaviour::Setting() {
    LoadSetting();
    return *setting;
}

void QJConsentBehaviour::KeepCallback(Callback callback) {
    ControllerStatics::Instance().callback = std::move(callback);
}

// A copy runs, for it may begin the next step.
void QJConsentBehaviour::RunKeptCallback() {
    Platform::SafeCallback(Callback(ControllerStatics::Instance().callback));
}

void QJConsentBehaviour::BeginStep(Callback callback) {
    lock = ShareScreenLock();
    KeepCallback(std::move(callback));
}

void QJConsentBehaviour::Begin(Callback callback) {
    BeginStep(std::move(callback));
    if (Platform::IsTOSAgreed()) return FinishConsent();
    const ScreenOrientation orientation = screenOrientationProvider.GetOrientation();
    if (NativeInterface::GetCurrentLocaleID().find("KR") != std::string::npos) return ShowTOSKR(orientation);
    // Where there is a consent platform, the question of targeted ads is left to it.
    if (!Platform::IsNeedTargetingAdsAgree() || UmpHelper::UmpImplemented()) return ShowTOSWorld();
    ShowTOSEU(orientation);
}

void QJConsentBehaviour::BeginWithSystemAlert(Callback callback) {
    BeginStep(std::move(callback));
    if (Platform::IsTOSAgreed() || ApplicationUtil::IsRuntimeOSX()) return FinishConsent();
    StartRoutine(AskByAlert());
}

engine::Task<> QJConsentBehaviour::AskByAlert() {
    const std::optional<bool> agreed = co_await AwaitAlert([this](AnswerCallback answer) {
        const TermsAlertTexts texts = GetLocalizationMessageAndLinkTextsAndURL();
        NativeInterface::ShowAlertWithLinks("Notice", texts.message, "OK", texts.linkTexts, texts.urls,
                                            std::move(answer));
    });
    if (!agreed) foundation::QorviLogger::LogWarning("QJConsent : the terms alert got no answer");
    mainThreadQueue.push_back([this, isAgreed = agreed.value_or(false)] {
        if (isAgreed) Platform::SetTOSAgreed(true);
        FinishConsent();
    });
}

void QJConsentBehaviour::FinishConsent() {
    lock.reset();
    if (DestroyForms()) ReclaimMemory(GetScene());
    Object().Destroy();
    RunKeptCallback();
}

bool QJConsentBehaviour::DestroyForms() {
    bool wasAny = false;
    for (const Form* form : {&consentKR, &consentEU, &consentWorld, &consentTargetingAds}) {
        if (!form->shown) continue;
        form->shown->Object().Destroy();
        wasAny = true;
    }
    return wasAny;
}

template <typename T, typename Owner>
void QJConsentBehaviour::ShowForm(Form& form, const std::string& name, const char* operation,
                                  engine::Listeners<> Owner::*confirmed,
                                  void (QJConsentBehaviour::*handler)()) {
    const bool isShown = ModuleGuard(operation, [&] {
        if (!form.shown) {
            form.shown = CreateScreen<T>(name, Object(), operation);
            form.shown->Initialize(Setting());
        }
        form.confirming = (static_cast<T&>(*form.shown).*confirmed).Add(std::bind_front(handler, this));
        form.shown->Show();
        return true;
    });
    if (!isShown) FinishConsent();
}

void QJConsentBehaviour::ShowTOSKR(ScreenOrientation orientation) {
    ShowForm<ConsentKR>(consentKR, "ConsentKR_" + ShapeOf(orientation), "QJConsentBehaviour.ShowTOSKR",
                        &ConsentKR::OnDidClickStartPlaying, &QJConsentBehaviour::OnDidClickStartPlayingKR);
}

void QJConsentBehaviour::ShowTOSEU(ScreenOrientation orientation) {
    ShowForm<ConsentEU>(consentEU, "ConsentEU_" + ShapeOf(orientation), "QJConsentBehaviour.ShowTOSEU",
                        &ConsentEU::OnDidClickStartPlaying, &QJConsentBehaviour::OnDidClickStartPlayingEU);
}

void QJConsentBehaviour::ShowTOSWorld() {
    ShowForm<ConsentWorld>(consentWorld, "ConsentWorld", "QJConsentBehaviour.ShowTOSWorld",
                           &ConsentWorld::OnDidClickStartPlaying,
                           &QJConsentBehaviour::OnDidClickStartPlayingWorld);
}

void QJConsentBehaviour::ShowTargetingAds() {
    ShowForm<ConsentTargetingAds>(consentTargetingAds, "ConsentTargetingAds",
                                  "QJConsentBehaviour.ShowTargetingAds", &ConsentTargetingAds::OnDidClickSave,
                                  &QJConsentBehaviour::OnDidClickSaveTargetingAds);
}

void QJConsentBehaviour::Confirm(Form& form) {
    form.confirming.Cancel();
    if (form.shown) form.shown->Hide();
    FinishConsent();
}

void QJConsentBehaviour::ShowWindow(WindowType type) {
    ModuleGuard("QJConsentBehaviour.ShowWindow", [type] {
        QJConsentBehaviour& controller = Instance();
        controller.DestroyForms();
        const ScreenOrientation orientation = controller.screenOrientationProvider.GetOrientation();
        // The controller may be older than the last turn of the phone.
        controller.UpdateUIWithOrientation(orientation);
        switch (type) {
            case WindowType::ConsentKR:
                return controller.ShowTOSKR(orientation);
            case WindowType::ConsentEU:
                return UmpHelper::UmpImplemented() ? controller.ShowTOSWorld()
                                                   : controller.ShowTOSEU(orientation);
            case WindowType::ConsentWorld:
                return controller.ShowTOSWorld();
            case WindowType::TargetingAds:
                return controller.ShowTargetingAds();
            case WindowType::ATT:
                return ShowATT();
        }
        throw std::out_of_range("type");
    });
}

void QJConsentBehaviour::UpdateUIWithOrientation(ScreenOrientation orientation) {
    constexpr const char* operation = "QJConsentBehaviour.UpdateUIWithOrientation";
    ModuleGuard(operation, [&] { PopupUtility::UpdateUIWithOrientation(*this, orientation, operation); });
}

void QJConsentBehaviour::WhenEnabled() {
    UpdateUIWithOrientation(screenOrientationProvider.GetOrientation());
    if (TinkerdeckHandler()) TinkerdeckHandler()->AddTinkerdeckView();
}

void QJConsentBehaviour::WhenDisabled() {
    if (TinkerdeckHandler()) TinkerdeckHandler()->RemoveTinkerdeckView();
}

void QJConsentBehaviour::EachFrame() {
    if (mainThreadQueue.empty()) return;
    const Callback action = std::move(mainThreadQueue.front());
    mainThreadQueue.pop_front();
    action();
}

}  // namespace platform::consent
