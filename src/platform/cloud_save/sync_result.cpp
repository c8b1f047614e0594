#include "platform/cloud_save/sync_result.h"

#include "engine/core/enum_names.h"

namespace platform {

std::string DescribeSyncForFollowers(SyncResult result, ResolveDataConflictResult choice) {
    if (result != SyncResult::Success)
        return "imprinta sync result is not success (" + engine::EnumName(result) + "). Do nothing";
    switch (choice) {
        case ResolveDataConflictResult::None:
            return "imprinta sync without conflict. download server data";
        case ResolveDataConflictResult::SelectServer:
            return "imprinta sync with conflict and select server. download server data";
        case ResolveDataConflictResult::SelectClient:
            return "imprinta sync with conflict and select local. upload local data";
        default:
            return "imprinta sync with conflict but unknown ConflictResult (" + engine::EnumName(choice) +
                   "). Do nothing";
    }
}

}  // namespace platform
