#pragma once

#include "foundation/diagnostics/result.h"

#include <memory>
#include <string>

namespace platform {

class INotificationHandler {
public:
    virtual ~INotificationHandler() = default;
    virtual bool IsSupportedPlatform() const = 0;
    virtual foundation::QorviResult<> OpenNotificationSettings(const std::string& channelId) = 0;
    virtual foundation::QorviResult<bool> GetNotificationSettingsEnabled() = 0;
};

class AndroidNotificationHandler final : public INotificationHandler {
public:
    bool IsSupportedPlatform() const override { return true; }
    foundation::QorviResult<> OpenNotificationSettings(const std::string& channelId) override;
    // The message of a success names the state of the permission.
    foundation::QorviResult<bool> GetNotificationSettingsEnabled() override;
};

// Where there is no notification centre, opening the settings only flips a switch.
class DefaultNotificationHandler final : public INotificationHandler {
public:
    bool IsSupportedPlatform() const override { return false; }
    foundation::QorviResult<> OpenNotificationSettings(const std::string& channelId) override;
    foundation::QorviResult<bool> GetNotificationSettingsEnabled() override {
        return localNotificationEnabled;
    }

private:
    bool localNotificationEnabled = true;
};

class NotificationHandlerFactory {
public:
    static std::unique_ptr<INotificationHandler> Create();
};

}  // namespace platform
