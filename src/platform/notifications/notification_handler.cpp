/*
 * Opens the notification settings and reads the permission, through the engine's service where
 * there is one and through a plain switch where there is none. The factory makes that choice, and
 * the handler for the service turns exceptions into failed results.
 */
#include "platform/notifications/notification_handler.h"

#include "engine/core/enum_names.h"
#include "engine/device/notifications.h"

namespace platform {

using foundation::QorviResult;

QorviResult<> AndroidNotificationHandler::OpenNotificationSettings(const std::string& channelId) {
    try {
        engine::Notifications::Required().OpenSettings(channelId);
        return QorviResult<>::Success();
    } catch (const std::exception& error) {
        return QorviResult<>::Failure(error.what());
    }
}

QorviResult<bool> AndroidNotificationHandler::GetNotificationSettingsEnabled() {
    try {
        const engine::NotificationPermission status = engine::Notifications::Required().PermissionToPost();
        return {foundation::QorviResultType::Success, engine::EnumName(status),
                status == engine::NotificationPermission::Allowed};
    } catch (const std::exception& error) {
        return QorviResult<>::Failure(error.what());
    }
}

QorviResult<> DefaultNotificationHandler::OpenNotificationSettings(const std::string&) {
    // The switch starts as on, so the first call turns it off and the second turns it on again.
    localNotificationEnabled = !localNotificationEnabled;
    return QorviResult<>::Success();
}

std::unique_ptr<INotificationHandler> NotificationHandlerFactory::Create() {
    // The other handler uses Required, so it is only chosen when a service is present at this
    // moment.
    if (engine::Notifications::Current()) return std::make_unique<AndroidNotificationHandler>();
    return std::make_unique<DefaultNotificationHandler>();
}

}  // namespace platform
