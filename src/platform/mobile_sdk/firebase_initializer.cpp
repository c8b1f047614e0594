#include "platform/mobile_sdk/firebase_initializer.h"

#include "engine/core/enum_names.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/mobile_sdk/push_registration.h"
#include "platform/profile/profile.h"
#include "platform/tasks/task_manager.h"
#include "platform/ump/ump_helper.h"

#include <stdexcept>

#include <fmt/format.h>

namespace platform {
namespace {

using engine::ConsentStatus;
using engine::SdkAnalytics;
using foundation::QorviLogger;

using WaitingCalls = std::vector<std::function<void()>>;

struct SdkStart : foundation::Singleton<SdkStart> {
    FirebaseType type = FirebaseType::Mock;
    bool checkAndFixedFirebase = false;
    bool finishedCheckFirebase = false;
    WaitingCalls setUserPropertyAfterInit, onFinishInitialize;
    bool hasDroppedCalls = false;
    engine::Subscription init, pushPermission, consentChange, formAnswer;
};

void InvokeAfterStart(WaitingCalls SdkStart::*queue, std::function<void()> action) {
    TaskManager::ExecuteOnMainThread([queue, action = std::move(action)] {
        SdkStart& start = SdkStart::Instance();
        if (start.finishedCheckFirebase) return FirebaseInitializer::SafeInvoke(action);
        if ((start.*queue).size() < FirebaseInitializer::mostWaitingCalls)
            return (start.*queue).push_back(action);
        // Only once: the warning comes back here as a line for the crash reports.
        if (!std::exchange(start.hasDroppedCalls, true))
            QorviLogger::LogWarning(
                "FirebaseInitializer :: InvokeWithInitSafety OnFinishInitialize callback "
                "exception : too many calls wait for the start");
    });
}

void PublishOnFinishInitEvents() {
    SdkStart& start = SdkStart::Instance();
    for (WaitingCalls* const queue : {&start.setUserPropertyAfterInit, &start.onFinishInitialize}) {
        for (const auto& action : std::exchange(*queue, {}))
            FirebaseInitializer::SafeInvoke(action);
    }
}

// For the SDK's own part of the next start, which runs before any of ours.
void SetEarlyInitAllowed(bool allowed) {
    engine::Preferences::Current().SetInt("firebase_early_init_allowed", allowed);
    engine::Preferences::Current().Save();
    QorviLogger::Log(fmt::format("FirebaseInitializer.SetEarlyInitAllowed::{}", allowed ? "True" : "False"));
}

void AllowCollection(bool allowed) {
    ModuleGuard("FirebaseInitializer.InitAnalyticsCollectionEnabled",
                [&] { SdkAnalytics::Required().SetCollectionEnabled(allowed); });
    SetEarlyInitAllowed(allowed);
}

void InitAnalyticsCollectionEnabled() {
    if (!Platform::IsNeedTargetingAdsAgree()) return SetEarlyInitAllowed(true);
    AllowCollection(Platform::IsTOSAgreed());
    SdkStart::Instance().consentChange =
        Platform::OnChangeConsentAgree().Add([](Platform::CONSENT, bool agreed) { AllowCollection(agreed); },
                                             "FirebaseInitializer.AllowCollection");
}

void OnSuccessInitialize() {
    QorviLogger::Log("FirebaseInitializer.OnSuccessInitialize::");
    ModuleGuard("FirebaseInitializer.OnSuccessInitialize",
                [] { engine::MobileSdk::Required().DefaultApp(); });
    InitAnalyticsCollectionEnabled();
    PushRegistration::Instance().RegisterFirebaseMessagingTokenReceive();
    SdkStart& start = SdkStart::Instance();
    start.checkAndFixedFirebase = start.finishedCheckFirebase = true;
    FirebaseInitializer::SafeInvoke([] { SdkAnalytics::Required().SetUserId(Profile::VID()); });
    PublishOnFinishInitEvents();
    QorviLogger::Log("qorviplatform.firebase :: Init End");
}

void OnFailInitialize() {
    QorviLogger::Log("FirebaseInitializer.OnFailInitialize::");
    SdkStart& start = SdkStart::Instance();
    start.checkAndFixedFirebase = false;
    start.finishedCheckFirebase = true;
    PublishOnFinishInitEvents();
    PushRegistration::Instance().SendDeviceTokenDaily();
    QorviLogger::Log("qorviplatform.firebase :: Init End");
}

engine::Task<> FinishAfter(engine::Task<engine::DependencyStatus> check) {
    bool isAvailable = false;
    try {
        isAvailable = co_await check == engine::DependencyStatus::Available;
    } catch (const engine::SdkInvalidOperation&) {
        // How the SDK says that this phone can't run it.
    } catch (const std::exception& error) {
        QorviLogger::Log(fmt::format("Firebase Initialize Exception(not invalid): {}", error.what()));
    }
    isAvailable ? OnSuccessInitialize() : OnFailInitialize();
}

void DelayInit() {
    if (ApplicationUtil::IsAppleStore()) return OnSuccessInitialize();
    if (!ApplicationUtil::IsGoogleStore() && !ApplicationUtil::IsAmazonStore()) return OnFailInitialize();
    try {
        foundation::ApplicationScope().Run(
            FinishAfter(engine::MobileSdk::Required().CheckAndFixDependencies()));
    } catch (const std::exception& error) {
        QorviLogger::Log(fmt::format("Firebase Initialize Exception: {}", error.what()));
    }
}

void Platform_OnShowPushPermission() {
    if (FirebaseInitializer::CheckAndFixedFirebase()) {
        PushRegistration::Instance().Register();
        return;
    }
    QorviLogger::LogError(
        "파이어베이스 초기화 전에 이 로직이 실행된 상황입니다. 함수 실행 타이밍을 체크해주세요");
}

}  // namespace

void FirebaseInitializer::BeforeSceneLoad(std::string_view implementationType) {
    SdkStart& start = SdkStart::Instance();
    const auto type = engine::ParseEnum<FirebaseType>(implementationType);
    foundation::Assertion::Check(
        type.has_value(),
        fmt::format("FirebaseInitializer. {}를 FirebaseType으로 파싱이 실패했습니다.", implementationType));
    start.type = type.value_or(FirebaseType::Mock);
    start.init =
        Platform::InitBAAS().Add([] { TaskManager::DoNextFrame(DelayInit, 5); }, "FirebaseInitializer.Init");
    start.pushPermission = Platform::OnShowPushPermission().Add(Platform_OnShowPushPermission);
    start.formAnswer = UmpHelper::OnChangeConsent().Add(OnChangeConsent);
}

FirebaseType FirebaseInitializer::Type() {
    return SdkStart::Instance().type;
}

bool FirebaseInitializer::CheckAndFixedFirebase() {
    return SdkStart::Instance().checkAndFixedFirebase;
}

bool FirebaseInitializer::FinishedCheckFirebase() {
    return SdkStart::Instance().finishedCheckFirebase;
}

void FirebaseInitializer::InvokeWithInitSafety(std::function<void()> action) {
    InvokeAfterStart(&SdkStart::onFinishInitialize, std::move(action));
}

void FirebaseInitializer::SetUserPropertyWithInitSafety(std::string key, std::string value) {
    InvokeAfterStart(&SdkStart::setUserPropertyAfterInit, [key = std::move(key), value = std::move(value)] {
        // Not the value: the device's id is among them.
        QorviLogger::Log("FirebaseInitializer.SetUserPropertyWithInitSafety::key: " + key);
        SdkAnalytics::Required().SetUserProperty(key, value);
    });
}

void FirebaseInitializer::SafeInvoke(const std::function<void()>& action) {
    if (action && CheckAndFixedFirebase()) ModuleGuard("FirebaseInitializer.SafeInvoke", action);
}

void FirebaseInitializer::OnChangeConsent(const UmpResult& result) {
    QorviLogger::Log("---------- Firebase :: OnChangeConsent : " + engine::EnumName(result.status));
    if (result.status == UmpStatusType::NotRequired || result.status == UmpStatusType::Obtained) return;
    const bool isAgreed = result.status == UmpStatusType::Agreed;
    foundation::ApplicationScope().Run(SetConsent(isAgreed ? ConsentStatus::Granted : ConsentStatus::Denied));
}

engine::Task<> FirebaseInitializer::SetConsent(ConsentStatus status) {
    using enum engine::ConsentType;
    co_await engine::WaitUntil(FinishedCheckFirebase);
    QorviLogger::Log("---------- Firebase :: SetConsent : " + engine::EnumName(status));
    ModuleGuard("FirebaseInitializer.SetConsent", [&] {
        SdkAnalytics::Required().SetConsent({{AdStorage, status},
                                             {AdUserData, status},
                                             {AdPersonalization, status},
                                             {AnalyticsStorage, status}});
    });
}

engine::Task<std::string> FirebaseInitializer::GetAnalyticsInstanceIdAsync() {
    if (Type() == FirebaseType::Mock || ApplicationUtil::IsAmazonStore()) co_return "";
    QorviLogger::Log("FirebaseInitializer.GetAnalyticsInstanceIdAsync: Try Instance ID asynchronously");
    try {
        const std::string id = co_await SdkAnalytics::Required().GetInstanceId();
        QorviLogger::Log("FirebaseInitializer.GetAnalyticsInstanceIdAsync: ID : " + id);
        co_return id;
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(
            fmt::format("FirebaseAnalytics.GetAnalyticsInstanceIdAsync failed {}", error.what()));
    }
    co_return "";
}

std::string FirebaseInitializer::FirebaseDeviceToken() {
    return PushRegistration::Instance().DeviceToken();
}

Handlers<void(const std::string&)>& FirebaseInitializer::OnTokenReceived() {
    return PushRegistration::Instance().onTokenReceived;
}

Handlers<void(const FirebaseMessageArgs&)>& FirebaseInitializer::OnMessageReceived() {
    return PushRegistration::Instance().onMessageReceived;
}

}  // namespace platform
