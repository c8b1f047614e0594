#include "platform/mobile_sdk/push_registration.h"

#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "engine/device/permissions.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/device/native_interface.h"
#include "platform/tasks/task_manager.h"
#include "platform/utilities/safe_convert_util.h"

#include <fmt/format.h>

namespace platform {
namespace {

using engine::Preferences;
using engine::SdkMessaging;
using foundation::QorviLogger;

constexpr const char* sendDateKey = "firebase_devicetoken_senddate";
constexpr const char* registeredTokenKey = "registered_fbm_token";

void RequestNotificationPermissionOnce() {
    constexpr const char* permission = "android.permission.POST_NOTIFICATIONS";
    constexpr int firstLevelThatAsks = 33;
    Preferences& preferences = Preferences::Current();
    if (preferences.HasKey(FirebaseInitializer::checkedPermissionKey)) return;
    if (NativeInterface::GetAndroidAPILevel() < firstLevelThatAsks) return;
    engine::Permissions& permissions = engine::Permissions::Required();
    if (permissions.StateOf(permission) == engine::PermissionState::Granted) return;
    // Before the prompt, from which the player may not come back.
    preferences.SetInt(FirebaseInitializer::checkedPermissionKey, 1);
    preferences.Save();
    permissions.Request(permission, [](engine::PermissionState) {});
}

void RegisterTokenIfNotExists() {
    if (Preferences::Current().HasKey(registeredTokenKey)) return;
    // The mark comes second, so that the next start makes up for a failure.
    SdkMessaging::Required().SetTokenRegistrationOnInit(true);
    Preferences::Current().SetInt(registeredTokenKey, 1);
    Preferences::Current().Save();
}

bool WasTokenSentToday() {
    if (!Preferences::Current().HasKey(sendDateKey)) return false;
    const engine::DateTime sent =
        SafeConvertUtil::StringToDateTime(Preferences::Current().GetString(sendDateKey));
    QorviLogger::Log("FirebaseInitializer.SendDeviceTokenDaily: senddate: " +
                     foundation::ToGeneralText(sent));
    return std::chrono::abs(engine::Clock::Now().Midnight() - sent) < std::chrono::days(1);
}

}  // namespace

void PushRegistration::RegisterFirebaseMessagingTokenReceive() {
    if (Platform::AutoPushPermission() && Register()) SendDeviceTokenDaily();
}

bool PushRegistration::Register() {
    if (!ApplicationUtil::IsGoogleStore() && !ApplicationUtil::IsAppleStore()) return false;
    ModuleGuard("FirebaseInitializer.RegisterFirebaseMessagingTokenReceive", [this] { Subscribe(); });
    if (ApplicationUtil::IsGoogleStore())
        ModuleGuard("FirebaseInitializer.RegisterFirebaseMessagingTokenReceiveAndroid",
                    RequestNotificationPermissionOnce);
    foundation::Guard("FirebaseInitializer.RegisterTokenIfNotExists", RegisterTokenIfNotExists);
    return true;
}

void PushRegistration::SendDeviceTokenDaily() {
    if (FirebaseInitializer::Type() == FirebaseType::Mock || ApplicationUtil::IsAmazonStore()) return;
    if (WasTokenSentToday()) return;
    QorviLogger::Log("FirebaseInitializer.SendDeviceTokenDaily: GetTokenAsync");
    try {
        foundation::ApplicationScope().Run(HandOutWhenReceived(SdkMessaging::Required().GetToken()));
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(
            fmt::format("FirebaseInitializer.SendDeviceTokenDaily failed {}", error.what()));
    }
}

// Each subscription ends the one before it, so that a second registration doubles no message.
void PushRegistration::Subscribe() {
    tokens = SdkMessaging::Required().OnToken([](const std::string& token) {
        TaskManager::ExecuteOnMainThread([token] { Instance().OnFIRTokenReceived(token); });
    });
    messages = SdkMessaging::Required().OnMessage([](const engine::PushMessage& message) {
        TaskManager::ExecuteOnMainThread([message] { Instance().OnFIRMessageReceived(message); });
    });
}

void PushRegistration::OnFIRTokenReceived(const std::string& token) {
    QorviLogger::Log(
        fmt::format("FirebaseInitializer.OnFIRTokenReceived::devicetoken:({} characters)", token.size()));
    firebaseDeviceToken = token;
    HandOut(token);
}

void PushRegistration::OnFIRMessageReceived(const engine::PushMessage& message) {
    QorviLogger::Log("FirebaseInitializer.OnFIRMessageReceived::");
    const auto [title, body] = message.notification.value_or(engine::PushNotification());
    const FirebaseMessageArgs args{title, body, message.data};
    foundation::Guard("FirebaseInitializer.OnFIRMessageReceived", [&] { onMessageReceived.Call(args); });
}

engine::Task<> PushRegistration::HandOutWhenReceived(engine::Task<std::string> request) {
    try {
        const std::string token = co_await request;
        QorviLogger::Log("FirebaseInitializer.SendDeviceTokenDaily: GetTokenAsync complete");
        if (token.empty()) throw std::runtime_error("result null");
        HandOut(token);
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(
            fmt::format("FirebaseInitializer.SendDeviceTokenDaily.GetTokenAsync failed {}", error.what()));
    }
}

void PushRegistration::HandOut(const std::string& token) {
    constexpr size_t pieceLength = 64;
    AnalyticsHelper::LogEvent("devicetoken",
                              ValuesOf(AnalyticsHelper::SplitStrByPartLen(token, pieceLength)));
    onTokenReceived.Call(token);
    Preferences::Current().SetString(sendDateKey,
                                     SafeConvertUtil::DateTimeToString(engine::Clock::Now().Midnight()));
}

}  // namespace platform
