#pragma once

#include "engine/core/tasks/task.h"
#include "platform/cloud_save/data_converter.h"
#include "platform/cloud_save/sync_result.h"

namespace platform::imprinta {

// The game's way of asking the player which of two copies to keep.
class IDataConflictResolver {
public:
    virtual ~IDataConflictResolver() = default;

    // The player is free: he can be asked, and another copy can be written under him. The flow looks at both
    // copies again after it has waited for this.
    virtual bool IsReadyToResolve() const = 0;
    // He has changed nothing on this device. False: he is to be asked all the same.
    virtual bool MayTakeUnasked(const DataObjects& /*client*/, const DataObjects& /*server*/) const {
        return true;
    }
    // He has chosen another account's game and still has this one's.
    virtual void OnAccountKept(AccountKept) {}
    // The copy that he has given up has been played on since: he is about to be asked anew.
    virtual void OnChoiceOutdated() {}
    // A time is the service's text, or "NONE". Either copy may lack any kind of record.
    virtual engine::Task<ResolveDataConflictResult> Execute(std::string clientLastUpdatedAt,
                                                            DataObjects clientData,
                                                            std::string serverLastUpdatedAt,
                                                            DataObjects serverData) = 0;
};

}  // namespace platform::imprinta
