#pragma once

#include "platform/cloud_save/data_conflict_resolver.h"

namespace game {

// Shows the player both copies of his progress, and has him confirm the one that he picks. A sign-in's
// curtain opens for that. Afterwards the screen is held until FreeScreen, or until the sign-in ends.
class DataConflictResolver final : public platform::imprinta::IDataConflictResolver {
public:
    using DataObjects = platform::imprinta::DataObjects;
    using Result = platform::ResolveDataConflictResult;

    // Before a sync that may end without a conflict.
    static void ForgetLast();
    // The last answer since then.
    static Result DataConflictSelectResult();
    // Whether the last conflict was put to the player.
    static bool HasConflictPopupOpened();

    // What the player has chosen has happened, or failed.
    static void FreeScreen();

    bool IsReadyToResolve() const override;
    engine::Task<bool> AwaitUnaskedRestore(DataObjects serverData) override;
    engine::Task<Result> Execute(std::string clientLastUpdatedAt, DataObjects clientData,
                                 std::string serverLastUpdatedAt, DataObjects serverData) override;
};

}  // namespace game
