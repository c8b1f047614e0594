#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/for_this_account.h"
#include "platform/cloud_save/backend.h"
#include "platform/cloud_save/choose.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/cloud_save/open_difference.h"
#include "platform/cloud_save/shared_copy.h"
#include "platform/cloud_save/sync_state.h"

#include <fmt/format.h>

namespace platform::imprinta {
namespace {

using engine::Task;
using foundation::Assertion;
using foundation::QorviLogger;
using Choice = ResolveDataConflictResult;

Task<SyncResult> SendPhonesCopy(DataObjects cloud) {
    if (co_await ImprintaHelper::ReplaceDataIfNotEqual(ImprintaHelper::ReadyToSync::Await, cloud))
        co_return SyncResult::Success;
    co_return OstraneHelper::IsServiceUnavailable({ImprintaConfig::Url()}) ? SyncResult::ServiceUnavailable
                                                                           : SyncResult::Fail;
}

// Each wait leads back to a new look, so that whatever is done rests on what is true by then: first for the
// question, then, with this phone registered, for the write.
Task<std::optional<SyncOutcome>> SettleDifference(const FlowTurn* turn) {
    SyncState& state = SyncState::Instance();
    SyncOutcome outcome;
    std::optional<std::string> givenUp;
    for (bool isRegistered = false;;) {
        const CloudLook look = co_await state.LookAtCloud(AccountAccess::Current());
        if (turn->IsTaken()) co_return std::nullopt;
        if (look.result != SyncResult::Success) co_return outcome.Ended(look.result);
        outcome.choice = Choice::None;
        if (look.isEmpty) co_return outcome.Ended(co_await SendPhonesCopy({}));
        if (look.isEqual) {
            state.Settle();
            co_return outcome.Ended(SyncResult::Success);
        }
        OpenDifference::Note();
        const std::optional<DataObjects> phone = state.device.GetAllClientDataObjects();
        if (!Assertion::Check(phone.has_value(), "Imprinta :: Sync :: clientDatas is null !!"))
            co_return outcome.Ended(SyncResult::Fail);

        outcome.choice = Choose(*phone, look.copy, givenUp);
        if (outcome.choice != Choice::SelectClient && !state.IsPlayerFree()) {
            co_await state.AwaitFreePlayer();
            continue;
        }
        if (outcome.choice == Choice::Error && ImprintaHelper::LastUpdatedAt() == "NONE")
            co_return outcome.Ended(SyncResult::Fail, SyncObstacle::DamagedCopy);
        if (outcome.choice == Choice::None || outcome.choice == Choice::Error) {
            state.stage = SyncStage::Deciding;
            const ConflictQuestion question{.isAskedAnew = givenUp || OpenDifference::HasKeptPhones()};
            outcome = co_await state.AskPlayer(outcome, *phone, look.copy, question);
            if (outcome.obstacle != SyncObstacle::None) co_return outcome;
            if (outcome.choice == Choice::SelectClient) OpenDifference::KeepPhones(look.copy);
            if (outcome.choice == Choice::SelectServer) givenUp = TextCopy(*phone).played;
            isRegistered = false;
        }
        // From here on a sign-in waits: the answer would come to another account.
        state.stage = outcome.choice == Choice::SelectClient ? SyncStage::Sending : SyncStage::Deciding;
        if (!std::exchange(isRegistered, true)) {
            const SyncResult result = co_await RegisterDevice(AccountAccess::Current());
            if (result != SyncResult::Success) co_return outcome.Ended(result);
            continue;
        }
        if (outcome.choice == Choice::SelectClient)
            co_return outcome.Ended(co_await SendPhonesCopy(look.copy.data));
        co_return outcome.Ended(state.TakeServerCopy(look.copy) ? SyncResult::Success : SyncResult::Fail);
    }
}

// Nothing: a sign-in has taken over.
Task<std::optional<SyncOutcome>> Sync() {
    QorviLogger::Log("ImprintaHelper :: Sync");
    FlowTurn turn(SyncStage::Looking);
    if (!co_await WaitUntilReadyToSync()) {
        QorviLogger::Log("ImprintaHelper :: Sync Fail. IsReady is false");
        co_return SyncOutcome().Ended(SyncResult::Fail);
    }
    const std::optional<SyncOutcome> outcome = co_await SettleDifference(&turn);
    if (outcome && outcome->IsWell()) turn.Settle();
    co_return outcome;
}

Task<std::optional<SyncOutcome>> ProcessSuccessfulLogin() {
    Task<std::optional<SyncOutcome>> sync =
        foundation::GuardStep("ImprintaHelper.Sync", Sync(), std::optional(SyncOutcome()));
    const std::optional<SyncOutcome> outcome =
        co_await ForThisAccount(std::move(sync), std::optional<SyncOutcome>());
    QorviLogger::Log("Imprinta :: Sync end ?");
    co_return outcome;
}

// The other account's copy is here already. Otherwise the player has kept this account, whose own copies may
// still differ.
Task<std::optional<SyncOutcome>> ProcessResolveDuplicateLoginResult() {
    const SyncOutcome chosen =
        std::exchange(SyncState::Instance().tempResolveDuplicateLoginResult, std::nullopt)
            .value_or(SyncOutcome());
    if (chosen.choice == Choice::SelectServer) {
        QorviLogger::Log(
            "ImprintaHelper :: Login callback result is SuccessWithResolveDuplicateLogin. already synced "
            "when resolve duplicate login");
        co_return chosen;
    }
    std::optional<SyncOutcome> outcome = co_await ProcessSuccessfulLogin();
    if (!outcome) co_return std::nullopt;
    if (outcome->choice == Choice::None) outcome->choice = Choice::SelectClient;
    if (!outcome->HasConflictPopupOpened())
        outcome->dataConflictSelectResult = chosen.dataConflictSelectResult;
    co_return outcome;
}

Task<std::optional<SyncOutcome>> ProcessLoginResult(LoginResult login, LoginBridge::TYPE type,
                                                    std::string logPrefix) {
    if (login == LoginResult::SuccessWithResolveDuplicateLogin)
        co_return co_await ProcessResolveDuplicateLoginResult();
    if (login != LoginResult::Success) {
        QorviLogger::Log("ImprintaHelper :: Login callback result is .. " + engine::EnumName(login));
        co_return SyncOutcome().Ended(
            login == LoginResult::ServiceUnavailable ? SyncResult::ServiceUnavailable : SyncResult::Fail);
    }
    const std::optional<SyncOutcome> outcome = co_await ProcessSuccessfulLogin();
    if (outcome)
        QorviLogger::Log(
            fmt::format("{} : {}, {}", logPrefix, engine::EnumName(outcome->result), engine::EnumName(type)));
    co_return outcome;
}

void ProcessSyncResults(SyncOutcome outcome) {
    SyncState::Instance().isSyncInitialized = true;
    SyncState::Instance().SendChanges();
    if (outcome.IsWell()) ImprintaHelper::SetUseAlwaysSync(true);
    AnnounceSync(outcome.result, outcome.choice);
}

bool CheckDataSyncAllowed() {
    if (IsAllowedOrLogged()) return true;
    SyncState::Instance().stage = SyncStage::Settled;
    AnnounceSync(SyncResult::NotAllowed, Choice::None);
    return false;
}

Task<SyncOutcome> SyncAfterLogin(LoginResult login, LoginBridge::TYPE type, std::string logPrefix,
                                 std::string endLog, std::function<bool()> mayBegin) {
    co_await engine::WaitUntil(std::move(mayBegin));
    if (!CheckDataSyncAllowed()) co_return SyncOutcome{.result = SyncResult::NotAllowed};
    const std::optional<SyncOutcome> outcome = co_await ProcessLoginResult(login, type, logPrefix);
    QorviLogger::Log(endLog);
    if (!outcome) co_return SyncOutcome();
    ProcessSyncResults(*outcome);
    co_return *outcome;
}

}  // namespace

Task<SyncOutcome> ImprintaHelper::SyncWithInitLoginResult(LoginResult result, LoginBridge::TYPE type) {
    return engine::WithCancellation(
        SyncAfterLogin(result, type, "Imprinta :: SyncWithInitLoginResult : invoke callback with",
                       "Imprinta :: SyncWithInitLoginResult end ?",
                       [] { return Stage() == SyncStage::Open || Stage() == SyncStage::Settled; }),
        {}, foundation::ApplicationScope());
}

// It takes over a sync that hasn't decided yet.
Task<SyncOutcome> ImprintaHelper::SyncWithSocialLoginResult(LoginResult result, LoginBridge::TYPE type) {
    return engine::WithCancellation(SyncAfterLogin(result, type, "Imprinta ::SyncWithSocialLoginResult",
                                                   "Imprinta :: SyncWithSocialLoginResult end ?",
                                                   [] { return SyncState::Instance().MayBeTakenOver(); }),
                                    {}, foundation::ApplicationScope());
}

}  // namespace platform::imprinta
