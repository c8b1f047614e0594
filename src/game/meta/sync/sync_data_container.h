#pragma once

#include "platform/cloud_save/sync_result.h"

#include <string>

namespace game {

// What the player is shown of one copy of his progress.
struct SyncDataContainer {
    // What choosing it means.
    platform::ResolveDataConflictResult resolveDataConflictResult{};
    // In UTC as the service writes it, or "NONE".
    std::string lastUpdateAt;
    int levelIndex = 0;
    int coin = 0;
    // What he confirms by choosing it.
    std::string consequence{};
};

struct SyncDataContainerForCompare {
    SyncDataContainer serverData;
    SyncDataContainer localData;
    std::string question{};
};

}  // namespace game
