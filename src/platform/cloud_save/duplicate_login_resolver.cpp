#include "platform/cloud_save/duplicate_login_resolver.h"

#include "foundation/diagnostics/guard_step.h"
#include "platform/cloud_save/sync_state.h"
#include "platform/core/module_guard.h"

namespace platform::imprinta {
namespace {

engine::Task<bool> ApplyAccountChoice(ResolveDuplicateLoginResult choice) {
    // The sync that follows brings this account's own copies together.
    if (choice == ResolveDuplicateLoginResult::SelectClient) co_return true;
    if (choice != ResolveDuplicateLoginResult::SelectServer) co_return false;
    co_return co_await ImprintaHelper::ChangeAccount();
}

}  // namespace

bool DuplicateLoginResolver::IsReadyToResolve() const {
    // The player may take longer to be free than the account waits for this.
    return SyncState::Instance().dataConflictResolver != nullptr;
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
