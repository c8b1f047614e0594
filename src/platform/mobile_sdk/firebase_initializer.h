#pragma once

#include "engine/device/mobile_sdk.h"
#include "platform/core/handlers.h"
#include "platform/mobile_sdk/ump_result.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace platform {

enum class FirebaseType { Mock, Implemented };
constexpr std::string_view EnumNames(FirebaseType) {
    return "Mock, Implemented";
}

struct FirebaseHelper {
    static constexpr std::string_view ImplementationType = "Implemented";
};

// A push message. Title and body are empty when it has no notification.
struct FirebaseMessageArgs {
    std::string NotificationTitle;
    std::string NotificationBody;
    std::map<std::string, std::string> Data;
};

// Starts the mobile back-end SDK, once a run, and is the gate of every call into it. Main thread only, but
// for the two calls "WithInitSafety"; whatever it calls, it calls on the main thread.
class FirebaseInitializer {
public:
    // Stored once the player has been asked to allow notifications.
    static constexpr const char* checkedPermissionKey = "checked_noti_permission";
    // So many calls of each kind wait for the start, which may never end; later ones are dropped.
    static constexpr size_t mostWaitingCalls = 1000;

    // Before Platform::InitAsync. The start begins five frames after the platform's InitBAAS.
    static void BeforeSceneLoad(std::string_view implementationType = FirebaseHelper::ImplementationType);
    static FirebaseType Type();
    // The SDK may be called.
    static bool CheckAndFixedFirebase();
    // The start has ended, well or not.
    static bool FinishedCheckFirebase();

    // Now, or in their order at the end of the start, the user properties first. Never after a failed start.
    static void InvokeWithInitSafety(std::function<void()> action);
    static void SetUserPropertyWithInitSafety(std::string key, std::string value);
    // Now or never. Its failure is logged.
    static void SafeInvoke(const std::function<void()>& action);

    static void OnChangeConsent(const UmpResult& result);
    // Of all four types, once the start has ended; also after a failed one.
    static engine::Task<> SetConsent(engine::ConsentStatus status);
    // Empty when there is none.
    static engine::Task<std::string> GetAnalyticsInstanceIdAsync();

    // The last one that the SDK has sent by itself. Whoever has it can write to this phone: never log it.
    static std::string FirebaseDeviceToken();
    static Handlers<void(const std::string& token)>& OnTokenReceived();
    static Handlers<void(const FirebaseMessageArgs&)>& OnMessageReceived();
};

}  // namespace platform
