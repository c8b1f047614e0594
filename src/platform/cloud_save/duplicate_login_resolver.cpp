#include "platform/cloud_save/duplicate_login_resolver.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/sync_state.h"
#include "platform/core/growing_pause.h"
#include "platform/core/module_guard.h"

namespace platform::imprinta {
namespace {

// The player has kept this device's game, and his account's copy in the cloud is still an older one.
engine::Task<> RepeatReplace() {
    const std::optional<std::string> userId = OstraneHelper::UserId();
    const int serverCopiesTaken = SyncState::Instance().serverCopiesTaken;
    for (GrowingPause pause;;) {
        co_await engine::Delay(pause.Next());
        // Another copy has won meanwhile, or the player is to be asked.
        if (OstraneHelper::UserId() != userId || SyncState::IsUnsettled() ||
            SyncState::Instance().serverCopiesTaken != serverCopiesTaken)
            co_return;
        if (co_await ImprintaHelper::ReplaceDataIfNotEqual(ImprintaHelper::ReadyToSync::Await)) co_return;
    }
}

engine::Task<bool> ApplyAccountChoice(ResolveDuplicateLoginResult choice) {
    if (choice == ResolveDuplicateLoginResult::SelectClient) {
        // The choice was against the other account's copy, not against one of this account that still waits.
        if (SyncState::IsUnsettled()) co_return true;
        if (co_await ImprintaHelper::ReplaceDataIfNotEqual(ImprintaHelper::ReadyToSync::Ignore))
            co_return true;
        foundation::ApplicationScope().Run(RepeatReplace());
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
