#pragma once

#include "engine/device/phone_service.h"

#include <functional>
#include <map>
#include <string>

namespace engine {

// The help pages and the player's conversation with support.
class HelpDesk : public PhoneService<HelpDesk> {
public:
    using Texts = std::map<std::string, std::string>;
    using EventListener = std::function<void(const std::string& name, const Texts& data)>;
    // What support is told with each request.
    struct Request {
        Texts customMetadata;
    };

    // Before all else.
    virtual void Install(const std::string& appId, const std::string& domain, const Texts& configuration) = 0;
    virtual void SetEventListener(EventListener listener) = 0;

    virtual void ShowFAQs(const Request& request) = 0;
    virtual void ShowConversation(const Request& request) = 0;
    // Asks the server. The answer is the event "receivedUnreadMessageCount", with a "count".
    virtual void RequestUnreadMessageCount() = 0;

    virtual void RegisterPushToken(const std::string& token) = 0;
    virtual void HandlePushNotification(const Texts& data) = 0;
};

}  // namespace engine
