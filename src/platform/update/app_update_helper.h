#pragma once

#include "engine/device/app_updates.h"

#include <string>

namespace platform {

// The store's updates from inside the game, with what it last told of them.
class AppUpdateHelper {
public:
    // Asks the store. A failure is logged and changes nothing.
    static engine::Task<> InitializeAsync(engine::CancellationToken token);
    // Both hold from the store's first answer on.
    static bool IsInitialized();
    static bool IsSuccess() { return IsInitialized(); }

    // Ends with the store's flow. Only an immediate update passes its failure on.
    static engine::Task<> StartUpdate(engine::AppUpdateOptions options);

    // For the log.
    static std::string Describe(const engine::AppUpdateInfo& info);
};

}  // namespace platform
