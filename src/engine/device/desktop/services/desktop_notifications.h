#pragma once

#include "engine/core/moment.h"
#include "engine/device/desktop/stand_in.h"
#include "engine/device/notifications.h"

#include <optional>
#include <vector>

namespace engine {

class DesktopPermissions;
class JsonFields;
class Preferences;
class SystemScreens;

// Remembers what is scheduled, and shows it when its time has come unless the player has refused that.
class DesktopNotifications final : public Notifications, public StandIn {
public:
    struct Entry {
        int index = 0;
        std::string title;
        std::string message;
        Moment dueUtc;

        void Fields(JsonFields& fields);
    };

    DesktopNotifications(SystemScreens& screens, Preferences& storage, const DesktopPermissions& permissions);

    void Initialize(const NotificationChannel& channel) override;
    NotificationPermission PermissionToPost() override;
    void OpenSettings(const std::string& channelId) override;
    bool Schedule(const LocalNotification& notification) override;
    bool Cancel(int index) override;

    // The earliest first.
    const std::vector<Entry>& Scheduled();
    // The last few that were shown in this run, the latest last.
    const std::vector<Entry>& Delivered();
    // The latest one, for some seconds.
    const Entry* Banner();
    // Opens the screen that lists both.
    void ShowList();

private:
    void DeliverDue();
    void Store();
    bool IsBlocked() const;
    NotificationPermission Permission() const;

    SystemScreens& screens;
    Preferences& storage;
    const DesktopPermissions& permissions;
    std::vector<Entry> scheduled, delivered;
    TimeSpan bannerEnd{};
};

}  // namespace engine
