#pragma once

#include "engine/core/tasks/task.h"
#include "engine/device/phone_service.h"

#include <string>

namespace engine {

struct AppUpdateInfo {
    int availableVersionCode = 0;
    bool isUpdateAvailable = false;
};

struct AppUpdateReply {
    std::string error;  // the store's code for it; empty after a success
    AppUpdateInfo info{};

    bool IsSuccessful() const { return error.empty(); }
};

// An immediate update takes the whole screen; a flexible one asks, and loads while the game goes on.
enum class AppUpdateType { Flexible, Immediate };

struct AppUpdateOptions {
    AppUpdateType type = AppUpdateType::Flexible;
    bool allowAssetPackDeletion = false;
};

// The store's updates from inside the game.
class AppUpdates : public PhoneService<AppUpdates> {
public:
    virtual Task<AppUpdateReply> GetAppUpdateInfo(CancellationToken token) = 0;
    // Ends when the flow does, whatever the player chose. Throws when it cannot start.
    virtual Task<> StartUpdate(AppUpdateInfo info, AppUpdateOptions options) = 0;
};

}  // namespace engine
