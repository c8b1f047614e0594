#pragma once

#include "engine/device/phone_service.h"

#include <string>
#include <string_view>

namespace engine {

struct LocalNotification {
    int index = 0;
    std::string title;
    std::string message;
    std::string date;  // what the phone's clock will show, as "MM/dd/yyyy HH:mm:ss"
    bool isSoundEnabled = false;
    bool bigText = false;
    std::string pictureName{};  // these two may be empty
    std::string background{};
};

struct NotificationChannel {
    // Of the presentation options.
    static constexpr int badge = 2, sound = 4;

    int presentationOptions = 0;
    std::string id;
    std::string name;
    std::string description;
};

enum class NotificationPermission {
    NotRequested,
    Allowed,
    Denied,
    DeniedDontAskAgain,
    RequestPending,
    NotificationsBlockedForApp,
};
constexpr std::string_view EnumNames(NotificationPermission) {
    return "NotRequested, Allowed, Denied, DeniedDontAskAgain, RequestPending, NotificationsBlockedForApp";
}

// The phone's notification centre. What is scheduled shows at its time, whether or not the game runs.
class Notifications : public PhoneService<Notifications> {
public:
    virtual void Initialize(const NotificationChannel& channel) = 0;
    virtual NotificationPermission PermissionToPost() = 0;
    virtual void OpenSettings(const std::string& channelId) = 0;

    // In place of the one with that index. Both say whether the phone did it.
    virtual bool Schedule(const LocalNotification& notification) = 0;
    virtual bool Cancel(int index) = 0;
};

}  // namespace engine
