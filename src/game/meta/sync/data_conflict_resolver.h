#pragma once

#include "platform/cloud_save/data_conflict_resolver.h"

namespace game {

// Shows the player both copies of his progress, and has him confirm the one that he picks.
class DataConflictResolver final : public platform::imprinta::IDataConflictResolver {
public:
    using DataObjects = platform::imprinta::DataObjects;
    using Result = platform::ResolveDataConflictResult;
    using AccountKept = platform::AccountKept;

    // What the player has answered last.
    static Result DataConflictSelectResult();
    // The player was asked, and nobody has told him yet what came of it.
    static bool HasConflictPopupOpened();
    static bool IsAsking();
    static AccountKept LastAccountKept();
    // The same, for a choice between two accounts that couldn't be carried out.
    static bool HasAccountChoiceFailed();
    // Another copy has come, and the features haven't followed yet.
    static bool HasOtherGame();
    static void ForgetOtherGame();
    static void ForgetLast();

    // At home, with nothing open, under way or begun. Also while he waits there for the sync
    // (InitLoginHelper::AwaitBeforeGoods), and wherever he watches his sign-in or what came of his choice.
    static bool IsPlayerFree();
    // Covers the screen until FreeScreen, so that he sees how it ends. What takes too long lets him play on,
    // and he is no longer free.
    static void CoverScreen();
    static void FreeScreen();

    bool IsReadyToResolve() const override { return IsPlayerFree(); }
    bool MayTakeUnasked(const DataObjects& clientData, const DataObjects& serverData) const override;
    void OnAccountKept(AccountKept why) override;
    void OnChoiceOutdated() override;
    engine::Task<Result> Execute(std::string clientLastUpdatedAt, DataObjects clientData,
                                 std::string serverLastUpdatedAt, DataObjects serverData) override;
};

}  // namespace game
