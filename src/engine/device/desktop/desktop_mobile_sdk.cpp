/*
 * Plays a mobile SDK's start-up check, analytics, push messages and sign-in. Identifiers are made
 * on first need and kept in the preferences, so they outlast the run. Messaging is the part that
 * depends on order: tokens and waiting messages are handed out a frame after a listener registers,
 * by tasks that the object holds.
 */
#include "engine/device/desktop/desktop_mobile_sdk.h"

#include "engine/core/frame_loop.h"
#include "engine/core/guid.h"
#include "engine/core/preferences.h"
#include "engine/device/device.h"

namespace engine {
namespace {

constexpr const char* pushTokenKey = "sdk pushToken";
constexpr const char* registersOnInitKey = "sdk registersOnInit";
constexpr const char* sdkUserKey = "sdk user";

// Made of that many identifiers the first time, and the same from then on.
std::string LastingSdkId(Preferences& storage, const std::string& key, int guids = 1) {
    // An existing id is returned as it is, whatever number of guids is asked for.
    if (!storage.HasKey(key)) {
        std::string id;
        while (guids-- > 0)
            id += NewGuid();
        storage.SetString(key, id);
        storage.Save();
    }
    return storage.GetString(key);
}

// As long as a real one, which fits into no single parameter of an event.
std::string PushToken(Preferences& storage) {
    return LastingSdkId(storage, pushTokenKey, 4);
}

// A stored token is enough without a network; only making a new one needs it.
bool CanHavePushToken(const Preferences& storage) {
    return storage.HasKey(pushTokenKey) || Device::IsReachable();
}

}  // namespace

Task<DependencyStatus> DesktopMobileSdk::CheckAndFixDependencies() {
    co_await AcceptLater("CheckAndFixDependencies");
    if (checkSeconds > 0) co_await Delay(checkSeconds);
    co_return status;
}

const SdkApp& DesktopMobileSdk::DefaultApp() {
    Accept("DefaultApp");
    return app;
}

void DesktopSdkAnalytics::SetCollectionEnabled(bool enabled) {
    if (Accept("SetCollectionEnabled")) isCollecting = enabled;
}

void DesktopSdkAnalytics::SetConsent(const std::map<ConsentType, ConsentStatus>& modes) {
    if (!Accept("SetConsent")) return;
    // Merges: a type that is missing from the modes keeps its earlier status.
    for (const auto& [type, status] : modes)
        consent[type] = status;
}

void DesktopSdkAnalytics::SetUserId(const std::string& id) {
    if (Accept("SetUserId")) userId = id;
}

void DesktopSdkAnalytics::SetUserProperty(const std::string& key, const std::string& value) {
    if (!Accept("SetUserProperty " + key)) return;
    userProperties[key] = value;
    // The property itself is kept even while collecting is off; only the journal entry is left
    // out.
    if (isCollecting) journal.Add({"(user property)", JsonObject{{key, value}}});
}

void DesktopSdkAnalytics::LogEvent(const std::string& name, const SdkParameters& parameters) {
    // Accept comes first, so it is called even when the event is then dropped because collecting
    // is off.
    if (!Accept("LogEvent " + name) || !isCollecting) return;
    JsonObject values;
    for (const auto& [key, value] : parameters)
        values[key] = std::visit([](const auto& held) { return JsonValue(held); }, value);
    journal.Add({name, std::move(values)});
}

Task<std::string> DesktopSdkAnalytics::GetInstanceId() {
    co_await AcceptLater("GetInstanceId");
    co_return LastingSdkId(storage, "sdk instanceId");
}

Subscription DesktopSdkMessaging::OnToken(std::function<void(const std::string&)> listener) {
    if (!Accept("OnToken")) return {};
    // The task waits a frame before it calls anyone, by which time the listener below has been
    // added. It calls all token listeners, so earlier ones can hear the same token again.
    announcing = AnnounceToken();
    return tokenListeners.Add(std::move(listener));
}

Subscription DesktopSdkMessaging::OnMessage(std::function<void(const PushMessage&)> listener) {
    if (!Accept("OnMessage")) return {};
    // A delivery under way is left alone; it looks for listeners only when it hands out the
    // messages, so it reaches this one as well.
    if (delivering.IsDone()) delivering = DeliverWaiting();
    return messageListeners.Add(std::move(listener));
}

void DesktopSdkMessaging::SetTokenRegistrationOnInit(bool enabled) {
    if (!Accept("SetTokenRegistrationOnInit")) return;
    storage.SetInt(registersOnInitKey, enabled);
    storage.Save();
}

// Unlike the announcement, this does not ask whether registration on init is enabled.
Task<std::string> DesktopSdkMessaging::GetToken() {
    co_await AcceptLater("GetToken");
    // A real one keeps trying, too, and a start without a network is no failure.
    co_await WaitUntil([this] { return CanHavePushToken(storage); });
    co_return PushToken(storage);
}

void DesktopSdkMessaging::Deliver(const PushMessage& message) {
    // With no listener the message is kept until OnMessage starts a delivery.
    if (!messageListeners.IsEmpty()) return messageListeners.Call(message);
    const std::lock_guard lock(mutex);
    waiting.push_back(message);
}

void DesktopSdkMessaging::RenewToken() {
    // The key must go first, or the announcement would find the old token and repeat it. Without a
    // network it then waits for one.
    storage.DeleteKey(pushTokenKey);
    announcing = AnnounceToken();
}

Task<> DesktopSdkMessaging::AnnounceToken() {
    co_await NextFrame();
    co_await WaitUntil([this] { return storage.GetInt(registersOnInitKey) && CanHavePushToken(storage); });
    tokenListeners.Call(PushToken(storage));
}

Task<> DesktopSdkMessaging::DeliverWaiting() {
    co_await NextFrame();
    std::unique_lock lock(mutex);
    const std::vector<PushMessage> due = std::exchange(waiting, {});
    // Deliver locks this mutex itself when no listener is left, so holding it here would deadlock.
    // Such messages go back into the waiting list.
    lock.unlock();
    for (const PushMessage& message : due)
        Deliver(message);
}

std::optional<std::string> DesktopSdkAuth::CurrentUser() {
    Accept("CurrentUser");
    return storage.HasKey(sdkUserKey) ? std::optional(storage.GetString(sdkUserKey)) : std::nullopt;
}

Task<> DesktopSdkAuth::SignInAnonymously() {
    co_await AcceptLater("SignInAnonymously");
    // The network is asked for even when a user is already stored. Signing in again keeps that
    // user's id.
    if (!Device::IsReachable()) throw std::runtime_error("signing in needs a network");
    LastingSdkId(storage, sdkUserKey);
}

}  // namespace engine
