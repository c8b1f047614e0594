#include "game/startup/init_login_helper.h"

#include "engine/core/enum_names.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/gifts/custom_hollicot_helper.h"
#include "game/meta/sync/data_conflict_resolver.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/play_page.h"
#include "game/startup/director.h"
#include "game/startup/start_road.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/backend.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/consent/notices/session_expired.h"

#include <deque>

namespace game {
namespace {

using engine::Task;
using foundation::Debugger;
using platform::LoginResult;
using platform::OstraneHelper;
using platform::SyncResult;

struct AccountStart {
    LoginResult result;
    OstraneHelper::TYPE type;
};

struct FirstSync : foundation::Singleton<FirstSync> {
    engine::Subscription starts, expiries;
    // The first of them is being followed up.
    std::deque<AccountStart> waiting;
    bool awaitsAccount = false;
    bool isComplete = false;
};

bool IsLoggedIn(LoginResult result) {
    return result == LoginResult::Success || result == LoginResult::SuccessWithResolveDuplicateLogin;
}

Task<> SyncAndTell(AccountStart start) {
    const SyncResult sync =
        co_await platform::imprinta::ImprintaHelper::SyncWithInitLoginResult(start.result, start.type);
    DataConflictResolver::FreeScreen();
    if (sync == SyncResult::ServiceUnavailable) {
        foundation::QorviLogger::Log("InitLoginHelper.DataSyncInternal : service unavailable");
        if (DataConflictResolver::HasConflictPopupOpened())
            co_await OstraneHelper::ShowServiceUnavailableAlert({platform::imprinta::ImprintaConfig::Url()});
    }
    co_await DataSyncHelper::ProcessAfterOstraneInitSuccess(
        start.type, IsLoggedIn(start.result) && sync == SyncResult::Success);
}

Task<> DataSyncInternal(AccountStart start) {
    Debugger::Verbose("----- Init Data Sync Start");
    try {
        co_await SyncAndTell(start);
    } catch (const engine::TaskCancelled&) {
        throw;
    } catch (const std::exception& error) {
        DataConflictResolver::FreeScreen();
        Debugger::Assert(false, std::string("---- SyncWithInitLoginResult Exception! ") + error.what());
    }
    FirstSync::Instance().isComplete = true;
}

Task<> DeliverGifts() {
    co_await InitLoginHelper::LoadHollicot();
    const auto result = co_await CustomHollicotHelper::ShowReceiveItemsPopup();
    Debugger::Verbose("--------------- Hollicot result : " + engine::EnumName(result));
}

Task<> OnCompleteInitInternal() {
    // Not the platform alone: a gift that is claimed needs the wallet.
    co_await engine::WaitUntil(Director::IsDirectorInitialized);
    for (auto& waiting = FirstSync::Instance().waiting; !waiting.empty(); waiting.pop_front()) {
        co_await foundation::GuardStep("InitLoginHelper.OnCompleteInitInternal", DeliverGifts);
        co_await DataSyncInternal(waiting.front());
    }
}

void OnCompleteInit(LoginResult result, OstraneHelper::TYPE type) {
    FirstSync::Instance().awaitsAccount = false;
    if (CurrentStartRoad() != StartRoad::Player) return;
    DataConflictResolver::FreeScreen();
    if (!Director::IsNetworkOK()) return Debugger::Verbose("---------------- IsNetworkOK is false");
    Debugger::Verbose("---------------- after check IsNetworkOK");
    Debugger::Verbose("---- Ostrane Login Result " + engine::EnumName(result));
    // A further start that fails changes nothing.
    if (InitLoginHelper::IsComplete() && !IsLoggedIn(result)) return;
    std::deque<AccountStart>& waiting = FirstSync::Instance().waiting;
    waiting.push_back({result, type});
    if (waiting.size() == 1) foundation::ApplicationScope().Run(OnCompleteInitInternal());
}

Task<> OnSessionExpired() {
    Debugger::Verbose("------ OstraneHelper :: SessionExpired !!!!!!!!!!!");
    // Its only way out ends the game, and with it whatever the player has spent on his level.
    co_await engine::WaitUntil([] { return !PlayPage::IsLevelOpen(); });
    co_await platform::consent::SessionExpiredHelper::Show();
}

}  // namespace

void InitLoginHelper::SetOstraneCallback() {
    Debugger::Verbose("------ OstraneHelper :: add Event to OstraneHelper.OnCompleteInit");
    FirstSync& sync = FirstSync::Instance();
    sync.awaitsAccount = true;
    sync.starts = OstraneHelper::OnCompleteInit().Add(OnCompleteInit);
    sync.expiries =
        OstraneHelper::OnSessionExpired().Add([] { foundation::ApplicationScope().Run(OnSessionExpired()); });
}

bool InitLoginHelper::IsComplete() {
    return FirstSync::Instance().isComplete || CurrentStartRoad() != StartRoad::Player;
}

bool InitLoginHelper::IsSyncComing() {
    const FirstSync& sync = FirstSync::Instance();
    return !IsComplete() && (!sync.waiting.empty() || (sync.awaitsAccount && Director::IsNetworkOK()));
}

bool InitLoginHelper::IsAccountStarting() {
    return !OstraneHelper::IsInitFinished() || !FirstSync::Instance().waiting.empty();
}

Task<> InitLoginHelper::LoadHollicot() {
    return CustomHollicotHelper::Load();
}

}  // namespace game
