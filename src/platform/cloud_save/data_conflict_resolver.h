#pragma once

#include "engine/core/tasks/task.h"
#include "platform/cloud_save/data_converter.h"
#include "platform/cloud_save/sync_result.h"

namespace platform::imprinta {

struct ConflictQuestion {
    // The copy that he has given up has been played on since.
    bool isAskedAnew = false;
    // The cloud's copy is another account's.
    bool isBetweenAccounts = false;
};

// The game's way of asking the player which of two copies to keep.
class IDataConflictResolver {
public:
    virtual ~IDataConflictResolver() = default;

    // The player is free: he can be asked, and another copy can be written under him. The flow looks at both
    // copies again after it has waited for this.
    virtual bool IsReadyToResolve() const = 0;
    // Otherwise he can't be asked about it.
    virtual bool IsReadable(const DataObjects& /*copy*/) const { return true; }
    // He has changed nothing on this device. False: he is to be asked all the same.
    virtual bool MayTakeUnasked(const DataObjects& /*client*/, const DataObjects& /*server*/) const {
        return true;
    }
    // Before Execute: what its copies don't tell.
    virtual void OnWillAsk(ConflictQuestion) {}
    // After it, which may know the answer without him.
    virtual bool HasConflictPopupOpened() const { return true; }
    // The cloud's copy can't be read. SelectClient: the phone's is to take its place.
    virtual engine::Task<ResolveDataConflictResult> OfferToReplaceDamagedCopy(
        std::string /*clientLastUpdatedAt*/, DataObjects /*clientData*/) {
        co_return ResolveDataConflictResult::None;
    }
    // A time is the service's text, or "NONE". Either copy may lack any kind of record.
    virtual engine::Task<ResolveDataConflictResult> Execute(std::string clientLastUpdatedAt,
                                                            DataObjects clientData,
                                                            std::string serverLastUpdatedAt,
                                                            DataObjects serverData) = 0;
};

}  // namespace platform::imprinta
