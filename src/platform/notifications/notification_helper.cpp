/*
 * Sets up the notification service once and passes questions about its settings to a handler. The
 * handler and the flag of success live in one shared state, and Init has to set that flag before
 * the two settings methods go as far as the handler.
 */
#include "platform/notifications/notification_helper.h"

#include "engine/device/device.h"
#include "engine/device/notifications.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"
#include "platform/notifications/notification_handler.h"

namespace platform {
namespace {

// The handler is chosen when the state is first used and is not chosen again afterwards.
struct NotificationState : foundation::Singleton<NotificationState> {
    bool initialized = false;
    std::unique_ptr<INotificationHandler> handler = NotificationHandlerFactory::Create();
};

}  // namespace

bool NotificationHelper::IsSupportedPlatform() {
    return NotificationState::Instance().handler->IsSupportedPlatform();
}

bool NotificationHelper::Init() {
    return ModuleGuard("NotificationHelper.Init", [] {
        using Channel = engine::NotificationChannel;
        bool& initialized = NotificationState::Instance().initialized;
        if (!IsSupportedPlatform()) return false;
        // A repeated Init, such as the one from loading the alarms, does not set up the service
        // twice.
        if (initialized) return true;
        const std::string& name = engine::Device::Facts().productName;
        engine::Notifications::Required().Initialize({Channel::badge | Channel::sound, name, name, name});
        // Set only after Initialize has returned, so that an exception leaves the flag false and
        // the next call starts afresh.
        return initialized = true;
    });
}

foundation::QorviResult<> NotificationHelper::OpenNotificationSettings(const std::string& channelId) {
    const NotificationState& state = NotificationState::Instance();
    if (!state.initialized) return foundation::QorviResult<>::Failure();
    return state.handler->OpenNotificationSettings(channelId);
}

foundation::QorviResult<bool> NotificationHelper::GetNotificationSettingsEnabled() {
    const NotificationState& state = NotificationState::Instance();
    if (!state.initialized) return foundation::QorviResult<>::Failure();
    return state.handler->GetNotificationSettingsEnabled();
}

}  // namespace platform
