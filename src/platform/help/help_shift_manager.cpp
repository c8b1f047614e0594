/*
 * Connects the game to the help desk's SDK. The constructor subscribes to push tokens, messages
 * and the unread count; Initialize registers the manager as the instance, replays the queued
 * metadata and then installs the SDK on Android or iOS. Without the SDK tokens are kept for later,
 * messages are ignored and no screen opens. HelpDeskState holds what must be reached without a
 * manager: the instance, the queue and the listeners for the unread count.
 */
#include "platform/help/help_shift_manager.h"

#include "engine/core/encoding/utf8.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"

#include <fmt/format.h>

namespace platform {
namespace {

using foundation::QorviLogger;

// Names both the recover point and the origin by which a push message is known as the help desk's.
constexpr const char* helpshiftStr = "helpshift";
constexpr const char* vendorIdKey = "vid";

struct HelpDeskState : foundation::Singleton<HelpDeskState> {
    HelpShiftManager* instance = nullptr;
    std::vector<std::pair<std::string, std::string>> setCustomMetaDataAfterInit;
    Handlers<void(const std::string&)> onUnreadMessageCountReceived;
};

}  // namespace

void HSEventsListener::HandleEvent(const std::string& name, const engine::HelpDesk::Texts& data) {
    // Other events, and one without a count, are passed over. The count goes on as text.
    if (name == "receivedUnreadMessageCount" && data.contains("count"))
        OnUnreadMessageCountReceived().Call(data.at("count"));
}

Handlers<void(const std::string&)>& HSEventsListener::OnUnreadMessageCountReceived() {
    return HelpDeskState::Instance().onUnreadMessageCountReceived;
}

// The handlers hold this, so the subscriptions must not outlive the manager. They begin before
// Initialize, so that a token that comes early is kept.
HelpShiftManager::HelpShiftManager()
    : subscriptions{FirebaseInitializer::OnTokenReceived().Add(
                        std::bind_front(&HelpShiftManager::OnTokenReceived, this)),
                    FirebaseInitializer::OnMessageReceived().Add(
                        std::bind_front(&HelpShiftManager::OnMessageReceived, this)),
                    HSEventsListener::OnUnreadMessageCountReceived().Add(
                        [this](const std::string& count) { unreadMessageCount = count; })} {}

HelpShiftManager::~HelpShiftManager() {
    // Clears only its own entry: a newer manager may have registered already.
    if (Instance() == this) HelpDeskState::Instance().instance = nullptr;
}

HelpShiftManager* HelpShiftManager::Instance() {
    return HelpDeskState::Instance().instance;
}

// Values from before Initialize wait in the queue in the order of the calls, so for a repeated key
// the last one wins.
void HelpShiftManager::SetCustomMetaDataWithInitSafety(const std::string& key, const std::string& value) {
    if (Instance()) return Instance()->SetCustomMetaData(key, value);
    HelpDeskState::Instance().setCustomMetaDataAfterInit.emplace_back(key, value);
}

void HelpShiftManager::Initialize() {
    QorviLogger::Log("qorviplatform.helpshift :: HelpShift.Initialize Start");
    HelpDeskState::Instance().instance = this;
    for (const auto& [key, value] : HelpDeskState::Instance().setCustomMetaDataAfterInit)
        SetCustomMetaData(key, value);
    if (ApplicationUtil::IsRuntimeAndroid() || ApplicationUtil::IsRuntimeIOS())
        helpshiftSdk = engine::HelpDesk::Current();
    if (helpshiftSdk) {
        const ConfigurationTable* const table = PlatformContext::ConfigurationTable();
        // Install needs the table's id and domain, so without the table Initialize ends here.
        if (!table) throw std::runtime_error("the platform's configuration can't be read");
        helpshiftSdk->Install(table->helpshift_appid, table->helpshift_domain, {{"enableLogging", "YES"}});
        helpshiftSdk->SetEventListener(HSEventsListener::HandleEvent);
        // A token that came before the SDK was there waits in receivedToken, and OnTokenReceived
        // can register it now.
        if (!engine::Trim(receivedToken).empty()) OnTokenReceived(receivedToken);
        // Asked for last, so that the listener is in place when the count comes.
        helpshiftSdk->RequestUnreadMessageCount();
    } else {
        QorviLogger::LogWarning("qorviplatform.helpshift :: helpshiftSdk is not initialized");
    }
    QorviLogger::Log("qorviplatform.helpshift :: HelpShift.Initialize End");
}

void HelpShiftManager::ShowHelp() {
    if (!helpshiftSdk) return;
    helpshiftSdk->ShowFAQs(PrepareRequest());
    // Only now: a screen that failed to open must not swallow the next return from the background.
    Platform::SetRecoverPoint(helpshiftStr);
}

void HelpShiftManager::ShowContact() {
    if (!helpshiftSdk) return;
    helpshiftSdk->ShowConversation(PrepareRequest());
    Platform::SetRecoverPoint(helpshiftStr);
}

void HelpShiftManager::SetCustomMetaData(const std::string& key, const std::string& value) {
    // Logged before the value is set, or a new key would be reported as an edit. The vendor id's
    // value stays out of the log.
    QorviLogger::Log(fmt::format("{} {}'s Value -> {}", customMetaData.contains(key) ? "edit" : "add", key,
                                 key == vendorIdKey ? "(hidden)" : value));
    customMetaData[key] = value;
}

engine::HelpDesk::Request HelpShiftManager::PrepareRequest() {
    // Read anew for each screen, so that the request carries the present values.
    SetCustomMetaData(vendorIdKey, Profile::VID());
    SetCustomMetaData("agreed_ad_targeting_time", Platform::GetTargetingAdsAgreedTime());
    return {customMetaData};
}

// These two are guarded, or a failure would keep the event from its other listeners.
void HelpShiftManager::OnTokenReceived(const std::string& token) {
    if (helpshiftSdk) {
        ModuleGuard("HelpShiftManager.OnTokenReceived", [&] { helpshiftSdk->RegisterPushToken(token); });
    } else {
        receivedToken = token;
    }
}

void HelpShiftManager::OnMessageReceived(const FirebaseMessageArgs& message) {
    const auto origin = message.Data.find("origin");
    // Only a message whose origin is "helpshift" goes to the SDK; one without an origin is passed
    // over.
    if (!helpshiftSdk || origin == message.Data.end() || origin->second != helpshiftStr) return;
    ModuleGuard("HelpShiftManager.OnMessageReceived",
                [&] { helpshiftSdk->HandlePushNotification(message.Data); });
}

}  // namespace platform
