#pragma once

#include "platform/cloud_save/sync_result.h"

#include <string>

namespace platform::common_db {

enum class CommonDBState { TryInitialize, Ready, FailInitialize };

enum class DataSync { NotAllowed, Allowed };

// Keeps the player's key-value record equal on the device and on the service. It follows the cloud save:
// whichever side wins there, wins here. Its transfers run in the application's scope, and none is tried again
// by itself.
class CommonDBHelper {
public:
    // From now on each save sends its changes, and it hears of the account's start and of each sync.
    static void AfterAssembliesLoaded();

    // The account's start has ended, well or not. Without a cloud save to decide, the device's record wins.
    static void OnCompleteInitOstrane(DataSync sync);
    static void OnCompleteDataSync(SyncResult result, ResolveDataConflictResult choice);
};

}  // namespace platform::common_db
