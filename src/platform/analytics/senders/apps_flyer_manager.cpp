/*
 * Starts the attribution SDK's receiver object and follows consent, push tokens and the player's
 * age in days. Initialize defers to the next frame, where consent is checked before
 * InitializeInternal publishes this manager as the instance, creates the receiver and sets the
 * flag that AnalyticsAppsflyerSender waits for. The instance, the notes and the handlers live in a
 * shared singleton, so they do not depend on one manager's lifetime. Failures in the SDK calls and
 * in creating the receiver go through ModuleGuard.
 */
#include "platform/analytics/senders/apps_flyer_manager.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/analytics/analytics_manager.h"
#include "platform/analytics/senders/apps_flyer_object_script.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform_context.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"

#include <algorithm>
#include <array>

namespace platform {
namespace {

using engine::AttributionSdk;
using foundation::QorviLogger;

constexpr const char* receiverTemplate = "AppsFlyerObject";
// Full days since the install on which LogAFRetentionEvent reports; the day of the install, 0, is
// not among them.
constexpr std::array retentionDays{1, 2, 3, 7, 14, 28};

struct AttributionState : foundation::Singleton<AttributionState> {
    AppsFlyerManager* instance = nullptr;
    AppsFlyerManager::Notes notes;
    Handlers<void()> onAfterInitialize;
};

// Looks the manager up at each call instead of holding a pointer, so it cannot reach one that is
// already destroyed. Before InitializeInternal has set the instance it does nothing.
void FollowConsent(Platform::CONSENT, bool agreed) {
    using enum AppsFlyerManager::Tracking;
    if (AppsFlyerManager* const manager = AppsFlyerManager::Instance())
        manager->TrackingONOFF(agreed ? On : Off);
}

// The SDK uses the push token to notice uninstalls.
void PassPushToken(const std::string& token) {
    ModuleGuard("AppsFlyerManager.OnTokenReceived",
                [&] { AttributionSdk::Required().UpdateUninstallToken(token); });
}

}  // namespace

AppsFlyerManager::AppsFlyerManager()
    : subscriptions{
          OnAfterInitialize().Add(LogAFRetentionEvent),
          Platform::OnChangeConsentAgree().Add(FollowConsent, "AppsFlyerManager.OnChangeConsentAgree"),
          FirebaseInitializer::OnTokenReceived().Add(PassPushToken)} {}

AppsFlyerManager::~AppsFlyerManager() {
    // Clears the pointer only if it is still this manager's, so the end of an older manager does
    // not unregister a newer one.
    if (Instance() == this) AttributionState::Instance().instance = nullptr;
}

AppsFlyerManager* AppsFlyerManager::Instance() {
    return AttributionState::Instance().instance;
}

AppsFlyerManager::Notes& AppsFlyerManager::SharedNotes() {
    return AttributionState::Instance().notes;
}

Handlers<void()>& AppsFlyerManager::OnAfterInitialize() {
    return AttributionState::Instance().onAfterInitialize;
}

// Only schedules the start; IsInitialized does not turn true within this call.
void AppsFlyerManager::Initialize() {
    tasks.Run(InitializeNextFrame());
}

engine::Task<> AppsFlyerManager::InitializeNextFrame() {
    co_await engine::NextFrame();
    QorviLogger::Log("qorviplatform.appsflyer :: AppsFlyerManager Start Start");
    // Both conditions are read after the wait. If Initialize is called twice in one frame, the
    // second task finds the flag set and does not start again.
    if (AnalyticsManager::HasConsent() && !isInitialized) InitializeInternal();
    QorviLogger::Log("qorviplatform.appsflyer :: AppsFlyerManager Start End");
}

void AppsFlyerManager::InitializeInternal() {
    QorviLogger::Log("AppsFlyer::Initialize()");
    // Set before the receiver is created, so Instance() already answers during the creation. Users
    // must therefore test IsInitialized too, as the sender does.
    AttributionState::Instance().instance = this;
    ModuleGuard("AppsFlyerManager.CreateAppsFlyerObject", [&] { CreateAppsFlyerObject(); });
    isInitialized = true;
}

void AppsFlyerManager::CreateAppsFlyerObject() {
    // One receiver is enough, so a further call leaves the existing one alone.
    if (appsFlyerObject) return;
    QorviLogger::Log("AppsFlyer::CreateAppsFlyerObject()");
    engine::Scene& scene = engine::Scene::Current();
    // A missing template ends in a warning, whereas a missing script or configuration below throws
    // to the guard in InitializeInternal.
    if (!scene.Assets().templates.Contains(receiverTemplate))
        return QorviLogger::LogWarning(std::string("AppsFlyerManager: there is no template ") +
                                       receiverTemplate);
    // Right under the root it outlasts the scenes.
    appsFlyerObject = scene.Assets().templates.Create(receiverTemplate, scene.Root());
    auto* const script = appsFlyerObject ? appsFlyerObject->Get<AppsFlyerObjectScript>() : nullptr;
    const ConfigurationTable* const table = PlatformContext::ConfigurationTable();
    if (!script || !table) throw std::runtime_error("it lacks the receiver or the build's configuration");
    script->devKey = table->appsflyer_appid;
    script->appID = GetAppId(*table);
    if (ApplicationUtil::IsRuntimeWindowsStore()) script->UWPAppID = script->appID;
    script->getConversionData = true;
}

// The Apple and Windows stores know an app by its store key, the others here by its bundle name.
std::string AppsFlyerManager::GetAppId(const ConfigurationTable& table) {
    const bool goesByKey =
        table.storeType == StoreType::AppleStore || table.storeType == StoreType::WindowsStore;
    return goesByKey ? table.storekey : table.bundle;
}

void AppsFlyerManager::TrackingONOFF(Tracking tracking) {
    if (tracking == Tracking::Off) {
        QorviLogger::Log("AppsFlyer off");
        ModuleGuard("AppsFlyerManager.TrackingONOFF", [] { AttributionSdk::Required().StopSdk(); });
        return;
    }
    // Initialize checks the consent again in the next frame, so the log line below can come before
    // the actual start.
    if (!isInitialized) Initialize();
    QorviLogger::Log("AppsFlyer on");
}

void AppsFlyerManager::LogAFRetentionEvent() {
    // Dividing by a day cuts off the remainder and counts spans of 24 hours, not calendar dates:
    // 47 hours after the install give 1, 48 hours give 2.
    const auto days = (engine::Clock::UtcNow() - Profile::InstallTimeUtc()) / std::chrono::days(1);
    QorviLogger::Log("AnalyticsHelper dx sent" + std::to_string(days));
    if (std::ranges::find(retentionDays, days) == retentionDays.end()) return;
    // On day 7 two events go out: "af_d7" for the attribution sender alone, with "af_d7" set to
    // "1", and "d7" with the value "1" and no sender named. On day 5 the check above has already
    // returned.
    const std::string name = "d" + std::to_string(days);
    AnalyticsHelper::LogEvent("af_" + name, ANALYTICS_TYPE::APPSFLYER, TextMap{{"af_" + name, "1"}});
    AnalyticsHelper::LogEvent(name, {"1"});
}

}  // namespace platform
