#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/cloud_save/sync_state.h"

#include <fmt/format.h>

namespace platform::imprinta {
namespace {

using engine::Task;
using foundation::Assertion;
using foundation::QorviLogger;
using AccountChoice = ResolveDuplicateLoginResult;

Task<AccountChoice> ChooseBetweenCopies(LoadDataIfNotEqualResult answer) {
    SyncState& state = SyncState::Instance();
    const std::optional<DataObjects> serverData = state.device.DeserializeWithDataObjects(answer.serverData);
    const std::string name = "ImprintaHelper.ResolveDuplicateLoginResult ";
    if (!Assertion::Check(serverData.has_value(), name + "serverDatas is null"))
        co_return AccountChoice::Error;
    if (!Assertion::Check(co_await state.WaitUntilReadyToResolveConflict(),
                          name + "IsReadyToResolve is null"))
        co_return AccountChoice::Error;
    // Only now: the player has played on meanwhile.
    const std::optional<DataObjects> clientData = state.device.GetAllClientDataObjects();
    if (!clientData) co_return AccountChoice::Error;
    if (IsEqual(state.target, *clientData, *serverData)) co_return AccountChoice::SelectClient;

    const ServerCopy server{answer.lastUpdatedAt, *serverData};
    const ResolveDataConflictResult choice = co_await state.AskPlayer(*clientData, server);
    if (choice == ResolveDataConflictResult::SelectClient) co_return AccountChoice::SelectClient;
    if (choice != ResolveDataConflictResult::SelectServer) co_return AccountChoice::Error;
    state.tempServerDataObjects = server;
    co_return AccountChoice::SelectServer;
}

}  // namespace

bool ImprintaHelper::IsReadyToResolveDuplicateLogin() {
    const auto& resolver = SyncState::Instance().dataConflictResolver;
    return Assertion::Check(resolver != nullptr,
                            "ImprintaHelper.IsReadyToResolveDuplicateLogin dataConflictResolver is null") &&
           resolver->IsReadyToResolve();
}

Task<AccountChoice> ImprintaHelper::ResolveDuplicateLogin(std::string clientUserId,
                                                          engine::Secret clientAccessToken,
                                                          std::string serverUserId,
                                                          engine::Secret serverAccessToken) {
    const auto check = [](const char* name, const std::string& text) {
        Assertion::Check(!text.empty(),
                         fmt::format("ImprintaHelper.ResolveDuplicateLogin {} is null or empty", name));
    };
    check("clientUserId", clientUserId);
    check("clientAccessToken", clientAccessToken.Reveal());
    check("serverUserId", serverUserId);
    check("serverAccessToken", serverAccessToken.Reveal());

    const auto answer = co_await SyncState::Instance().LoadDataIfNotEqual(serverUserId, serverAccessToken);
    if (answer && answer->result == LoadDataResult::firstSync) co_return AccountChoice::SelectClient;
    if (answer && answer->IsSuccess()) co_return co_await ChooseBetweenCopies(*answer);
    QorviLogger::Log("Imprinta :: ResolveDuplicateLogin : fail LoadDataIfNotEqual" +
                     (answer ? fmt::format(" : result {} / reason {}", answer->Result(), answer->Reason())
                             : ". response is null"));
    co_return AccountChoice::Error;
}

bool ImprintaHelper::SaveTempServerDataToClient() {
    SyncState& state = SyncState::Instance();
    const std::optional<ServerCopy> server = std::exchange(state.tempServerDataObjects, std::nullopt);
    if (server) return state.TakeServerCopy(*server, CopyOf::OtherAccount);
    QorviLogger::Log("SaveToClient :: dataObjects is null");
    return false;
}

}  // namespace platform::imprinta
