#pragma once

#include "engine/device/help_desk.h"
#include "platform/core/handlers.h"
#include "platform/help/helpable.h"

#include <vector>

namespace platform {

struct FirebaseMessageArgs;

// Hears the help desk's events.
class HSEventsListener {
public:
    static void HandleEvent(const std::string& name, const engine::HelpDesk::Texts& data);
    static Handlers<void(const std::string& count)>& OnUnreadMessageCountReceived();
};

// Drives the phone's help desk, and hands it the push token and the push messages that are meant for it. On a
// phone without one it shows nothing. Main thread only.
class HelpShiftManager final : public IHelpable {
public:
    HelpShiftManager();
    HelpShiftManager(const HelpShiftManager&) = delete;
    HelpShiftManager& operator=(const HelpShiftManager&) = delete;
    ~HelpShiftManager() override;

    // None until one is initialised.
    static HelpShiftManager* Instance();
    // Now, or when one is.
    static void SetCustomMetaDataWithInitSafety(const std::string& key, const std::string& value);

    void Initialize() override;
    void ShowHelp() override;
    void ShowContact() override;
    void SetCustomMetaData(const std::string& key, const std::string& value) override;

    const std::string& UnreadMessageCount() const { return unreadMessageCount; }

private:
    engine::HelpDesk::Request PrepareRequest();
    void OnTokenReceived(const std::string& token);
    void OnMessageReceived(const FirebaseMessageArgs& message);

    engine::HelpDesk* helpshiftSdk = nullptr;
    engine::HelpDesk::Texts customMetaData;
    std::string receivedToken;
    std::string unreadMessageCount = "0";
    std::vector<engine::Subscription> subscriptions;
};

}  // namespace platform
