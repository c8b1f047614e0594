#include "platform/cloud_save/duplicate_login_resolver.h"

#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/sync_state.h"
#include "platform/core/module_guard.h"

namespace platform::imprinta {
namespace {

engine::Task<bool> ApplyAccountChoice(ResolveDuplicateLoginResult choice) {
    if (choice == ResolveDuplicateLoginResult::SelectClient) {
        // The choice was against the other account's copy, not against one of this account that still waits.
        if (SyncState::IsUnsettled()) co_return true;
        if (co_await ImprintaHelper::ReplaceDataIfNotEqual(ImprintaHelper::ReadyToSync::Ignore))
            co_return true;
        // Then at least what his account's copy lacks.
        SyncState::Instance().SendChanges();
        co_return false;
    }
    if (choice != ResolveDuplicateLoginResult::SelectServer) co_return false;
    const std::optional<UpdateDeviceIdResult> response = co_await ImprintaHelper::UpdateDeviceId();
    if (!response) foundation::QorviLogger::Log("Imprinta :: UpdateDeviceId fail !! response is null");
    co_return response&& IsDeviceRegistered(*response) && ImprintaHelper::SaveTempServerDataToClient();
}

}  // namespace

bool DuplicateLoginResolver::IsReadyToResolve() const {
    return ImprintaHelper::IsReadyToResolveDuplicateLogin();
}

engine::Task<ResolveDuplicateLoginResult> DuplicateLoginResolver::Execute(std::string clientUserId,
                                                                          engine::Secret clientAccessToken,
                                                                          std::string serverUserId,
                                                                          engine::Secret serverAccessToken) {
    return foundation::GuardStep<foundation::CodeFamily::Platform>(
        "DuplicateLoginResolver.Execute",
        ImprintaHelper::ResolveDuplicateLogin(clientUserId, clientAccessToken, serverUserId,
                                              serverAccessToken),
        ResolveDuplicateLoginResult::Error);
}

engine::Task<bool> DuplicateLoginResolver::ProcessAfterResolve(ResolveDuplicateLoginResult choice) {
    return ModuleGuard("DuplicateLoginResolver.ProcessAfterResolve", ApplyAccountChoice(choice));
}

}  // namespace platform::imprinta
