#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/for_this_account.h"
#include "platform/cloud_save/backend.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/cloud_save/shared_copy.h"
#include "platform/cloud_save/sync_state.h"

#include <fmt/format.h>

namespace platform::imprinta {
namespace {

using engine::Task;
using foundation::Assertion;
using foundation::QorviLogger;
using Choice = ResolveDataConflictResult;

struct SyncOutcome {
    SyncResult result = SyncResult::Fail;
    Choice choice = Choice::None;
};

bool IsOutage(const char* logLine) {
    if (!OstraneHelper::IsServiceUnavailable({ImprintaConfig::Url()})) return false;
    QorviLogger::Log(logLine);
    return true;
}

Task<SyncOutcome> KeepClientCopy() {
    if (co_await ImprintaHelper::ReplaceDataIfNotEqual(ImprintaHelper::ReadyToSync::Await))
        co_return SyncOutcome{SyncResult::Success, Choice::SelectClient};
    co_return SyncOutcome{OstraneHelper::IsServiceUnavailable({ImprintaConfig::Url()})
                              ? SyncResult::ServiceUnavailable
                              : SyncResult::Fail,
                          Choice::SelectClient};
}

// An older copy must not win over what the player has done on another device since.
Task<bool> MayTakeUnasked(DataObjects serverData) {
    if (ImprintaHelper::HasPlayedOn()) co_return false;
    const std::shared_ptr<IDataConflictResolver> resolver = SyncState::Instance().dataConflictResolver;
    co_return co_await resolver->AwaitUnaskedRestore(serverData);
}

SyncOutcome TakeServerCopy(const ServerCopy& server) {
    const bool isTaken = SyncState::Instance().TakeServerCopy(server);
    return {isTaken ? SyncResult::Success : SyncResult::Fail, Choice::SelectServer};
}

Task<SyncOutcome> ResolveConflict(DataObjects clientData, ServerCopy server) {
    SyncState& state = SyncState::Instance();
    if (!SharedCopy::IsOfOtherBuild() && IsEqual(state.target, clientData, server.data))
        co_return co_await KeepClientCopy();
    if (IsOutage("Imprinta :: ResolveConflict : service unavailable. 선택 팝업을 띄우지 않는다"))
        co_return SyncOutcome{SyncResult::ServiceUnavailable};
    const Choice choice = co_await state.AskPlayer(clientData, server);
    if (choice == Choice::SelectClient) co_return co_await KeepClientCopy();
    co_return choice == Choice::SelectServer ? TakeServerCopy(server) : SyncOutcome{SyncResult::Fail, choice};
}

Task<SyncResult> RegisterDevice() {
    const std::optional<UpdateDeviceIdResult> response = co_await ImprintaHelper::UpdateDeviceId();
    if (response) co_return IsDeviceRegistered(*response) ? SyncResult::Success : SyncResult::Fail;
    if (IsOutage("Imprinta :: UpdateDeviceId : service unavailable"))
        co_return SyncResult::ServiceUnavailable;
    Assertion::Check(false, "Imprinta :: UpdateDeviceId fail !! response is null");
    co_return SyncResult::Fail;
}

Task<SyncOutcome> HandleSyncConflictAsync(LoadDataIfNotEqualResult answer) {
    SyncState& state = SyncState::Instance();
    if (answer.isEqual) {
        state.Settle();
        co_return SyncOutcome{SyncResult::Success};
    }
    // Before the device is registered, which may happen although no reply says so.
    SyncState::SetUnsettled();
    if (const SyncResult result = co_await RegisterDevice(); result != SyncResult::Success)
        co_return SyncOutcome{result};

    const std::optional<DataObjects> serverData = state.device.DeserializeWithDataObjects(answer.serverData);
    const bool canResolve =
        Assertion::Check(serverData.has_value(), "Imprinta :: Sync :: serverDatas is null !!") &&
        Assertion::Check(state.dataConflictResolver != nullptr,
                         "Imprinta :: Sync :: dataconflictResolver is null !!");
    if (!canResolve || !co_await state.WaitUntilReadyToResolveConflict())
        co_return SyncOutcome{SyncResult::Fail};
    if (SharedCopy::IsOwn(*serverData)) co_return co_await KeepClientCopy();
    const ServerCopy server{answer.lastUpdatedAt, *serverData};
    if (co_await MayTakeUnasked(server.data)) co_return TakeServerCopy(server);
    // Only now: the player has played on meanwhile.
    const std::optional<DataObjects> clientData = state.device.GetAllClientDataObjects();
    if (!Assertion::Check(clientData.has_value(), "Imprinta :: Sync :: clientDatas is null !!"))
        co_return SyncOutcome{SyncResult::Fail};
    co_return co_await ResolveConflict(*clientData, server);
}

Task<SyncOutcome> Sync() {
    QorviLogger::Log("ImprintaHelper :: Sync");
    if (!co_await WaitUntilReadyToSync()) {
        QorviLogger::Log("ImprintaHelper :: Sync Fail. IsReady is false");
        co_return SyncOutcome{SyncResult::Fail};
    }
    const std::optional<LoadDataIfNotEqualResult> answer = co_await SyncState::Instance().LoadDataIfNotEqual(
        OstraneHelper::UserId().value_or(""), OstraneHelper::AccessToken());
    if (!answer) {
        co_return SyncOutcome{IsOutage("ImprintaHelper :: Sync : service unavailable")
                                  ? SyncResult::ServiceUnavailable
                                  : SyncResult::Fail};
    }
    QorviLogger::Log(fmt::format("ImprintaHelper :: LoadDataIfNotEqual. result : {} / reason : {}",
                                 answer->Result(), answer->Reason()));
    QorviLogger::Log("local saved LastUpdatedAt : " + ImprintaHelper::LastUpdatedAt());
    if (answer->IsSuccess()) co_return co_await HandleSyncConflictAsync(*answer);
    if (answer->result == LoadDataResult::firstSync) {
        const bool isSent =
            co_await ImprintaHelper::ReplaceDataIfNotEqual(ImprintaHelper::ReadyToSync::Await);
        co_return SyncOutcome{isSent ? SyncResult::Success : SyncResult::Fail};
    }
    Assertion::Check(answer->result == LoadDataResult::failure,
                     "not supported sync result : " + answer->Result());
    co_return SyncOutcome{SyncResult::Fail};
}

Task<SyncOutcome> ProcessSuccessfulLogin() {
    const SyncOutcome outcome = co_await ForThisAccount(
        foundation::GuardStep("ImprintaHelper.Sync", Sync(), SyncOutcome()), SyncOutcome());
    QorviLogger::Log("Imprinta :: Sync end ?");
    co_return outcome;
}

SyncOutcome ProcessResolveDuplicateLoginResult() {
    using Settled = ResolveDuplicateLoginResult;
    QorviLogger::Log(
        "ImprintaHelper :: Login callback result is SuccessWithResolveDuplicateLogin. already synced when "
        "resolve duplicate login");
    const Settled settled =
        std::exchange(SyncState::Instance().tempResolveDuplicateLoginResult, Settled::Error);
    if (settled == Settled::Error) return {SyncResult::Success, Choice::Error};
    return {SyncResult::Success,
            settled == Settled::SelectServer ? Choice::SelectServer : Choice::SelectClient};
}

Task<SyncOutcome> ProcessLoginResult(LoginResult login, LoginBridge::TYPE type, std::string logPrefix) {
    if (login == LoginResult::SuccessWithResolveDuplicateLogin)
        co_return ProcessResolveDuplicateLoginResult();
    if (login != LoginResult::Success) {
        QorviLogger::Log("ImprintaHelper :: Login callback result is .. " + engine::EnumName(login));
        co_return SyncOutcome{login == LoginResult::ServiceUnavailable ? SyncResult::ServiceUnavailable
                                                                       : SyncResult::Fail};
    }
    const SyncOutcome outcome = co_await ProcessSuccessfulLogin();
    QorviLogger::Log(
        fmt::format("{} : {}, {}", logPrefix, engine::EnumName(outcome.result), engine::EnumName(type)));
    co_return outcome;
}

void ProcessSyncResults(SyncOutcome outcome) {
    SyncState::Instance().isSyncInitialized = true;
    SyncState::Instance().SendChanges();
    if (outcome.result == SyncResult::Success) ImprintaHelper::SetUseAlwaysSync(true);
    AnnounceSync(outcome.result, outcome.choice);
}

bool CheckDataSyncAllowed() {
    if (IsAllowedOrLogged()) return true;
    AnnounceSync(SyncResult::NotAllowed, Choice::None);
    return false;
}

Task<SyncResult> SyncAfterLogin(LoginResult login, LoginBridge::TYPE type, std::string logPrefix,
                                std::string endLog) {
    if (!CheckDataSyncAllowed()) co_return SyncResult::NotAllowed;
    const SyncOutcome outcome = co_await ProcessLoginResult(login, type, logPrefix);
    QorviLogger::Log(endLog);
    ProcessSyncResults(outcome);
    co_return outcome.result;
}

}  // namespace

Task<SyncResult> ImprintaHelper::SyncWithInitLoginResult(LoginResult result, LoginBridge::TYPE type) {
    return engine::WithCancellation(
        SyncAfterLogin(result, type, "Imprinta :: SyncWithInitLoginResult : invoke callback with",
                       "Imprinta :: SyncWithInitLoginResult end ?"),
        {}, foundation::ApplicationScope());
}

Task<SyncResult> ImprintaHelper::SyncWithSocialLoginResult(LoginResult result, LoginBridge::TYPE type) {
    return engine::WithCancellation(SyncAfterLogin(result, type, "Imprinta ::SyncWithSocialLoginResult",
                                                   "Imprinta :: SyncWithSocialLoginResult end ?"),
                                    {}, foundation::ApplicationScope());
}

}  // namespace platform::imprinta
