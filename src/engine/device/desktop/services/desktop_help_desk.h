#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/help_desk.h"

#include <vector>

namespace engine {

class SystemScreens;

// Some questions with their answers, and a conversation that lasts for the run: the player picks a sentence
// and support answers at once, or later by a push message with an "alert".
class DesktopHelpDesk final : public HelpDesk, public StandIn {
public:
    explicit DesktopHelpDesk(SystemScreens& screens) : screens(screens) {}

    void Install(const std::string& appId, const std::string& domain, const Texts& configuration) override;
    void SetEventListener(EventListener newListener) override { listener = std::move(newListener); }
    void ShowFAQs(const Request& request) override;
    void ShowConversation(const Request& request) override;
    void RequestUnreadMessageCount() override;
    void RegisterPushToken(const std::string& token) override;
    void HandlePushNotification(const Texts& data) override;

    // Of the latest request.
    const Texts& Metadata() const { return metadata; }
    const std::string& PushToken() const { return pushToken; }

private:
    void Take(const Request& request);
    void OpenConversation();
    void OpenMetadata();
    void SetUnreadCount(int count);

    SystemScreens& screens;
    EventListener listener;
    bool isInstalled = false;
    Texts metadata;
    std::string pushToken;
    std::vector<std::string> conversation{"Support: Hello! How can we help?"};
    int unreadCount = 0;
};

}  // namespace engine
