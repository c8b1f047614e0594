#pragma once

#include "engine/core/tasks/task.h"
#include "platform/cloud_save/data_converter.h"
#include "platform/cloud_save/sync_result.h"

namespace platform::imprinta {

// The game's way of asking the player which of two copies to keep.
class IDataConflictResolver {
public:
    virtual ~IDataConflictResolver() = default;

    virtual bool IsReadyToResolve() const = 0;
    // The player has changed nothing on this device, and so needn't be asked. True as soon as the server's
    // copy can come without disturbing him; false if he has played on by then, or is to be asked all the
    // same.
    virtual engine::Task<bool> AwaitUnaskedRestore(DataObjects) { co_return false; }
    // A time is the service's text, or "NONE". Either copy may lack any kind of record.
    virtual engine::Task<ResolveDataConflictResult> Execute(std::string clientLastUpdatedAt,
                                                            DataObjects clientData,
                                                            std::string serverLastUpdatedAt,
                                                            DataObjects serverData) = 0;
};

}  // namespace platform::imprinta
