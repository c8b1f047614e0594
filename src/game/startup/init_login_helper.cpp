#include "game/startup/init_login_helper.h"

#include "engine/core/clock.h"
#include "engine/core/enum_names.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/gifts/custom_hollicot_helper.h"
#include "game/meta/home/home_tab.h"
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
    engine::Subscription starts, expiries, refusals;
    // The first of them is being followed up.
    std::deque<AccountStart> waiting;
    bool awaitsAccount = false;
    bool isComplete = false;
    // The first sync and the gifts after it.
    bool isFollowedUp = false;
    bool isSettled = false;
    bool isTakenOver = false;
    bool isRepeatDue = false;
    engine::TimeSpan noRepeatBefore{};  // since boot
};

bool IsLoggedIn(LoginResult result) {
    return result == LoginResult::Success || result == LoginResult::SuccessWithResolveDuplicateLogin;
}

Task<> SyncAndTell(AccountStart start) {
    // A choice between two accounts was made before, in the account's start.
    if (start.result != LoginResult::SuccessWithResolveDuplicateLogin) DataConflictResolver::ForgetLast();
    const SyncResult sync =
        co_await platform::imprinta::ImprintaHelper::SyncWithInitLoginResult(start.result, start.type);
    DataConflictResolver::FreeScreen();
    FirstSync::Instance().isSettled = sync == SyncResult::Success || sync == SyncResult::NotAllowed;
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

// What is given before stays out of the cloud's copy, and is gone if the player chooses that one.
Task<> DeliverGifts() {
    co_await InitLoginHelper::LoadHollicot();
    const auto result = co_await CustomHollicotHelper::ShowReceiveItemsPopup();
    Debugger::Verbose("--------------- Hollicot result : " + engine::EnumName(result));
}

void FollowUp(AccountStart start);

// After a sync that failed: when the player is back from his next level. Once another phone has taken the
// account over, as soon as he is home.
Task<> SyncAgain() {
    FirstSync& sync = FirstSync::Instance();
    if (std::exchange(sync.isRepeatDue, true)) co_return;
    co_await engine::WaitUntil([&sync] { return sync.isTakenOver || PlayPage::IsLevelOpen(); });
    // A service that contradicts itself would refuse, and be asked, without end.
    co_await engine::WaitUntil(
        [&sync] { return HomeTab::Current() && engine::Clock::TimeSinceBoot() >= sync.noRepeatBefore; });
    sync.noRepeatBefore = engine::Clock::TimeSinceBoot() + std::chrono::minutes(1);
    sync.isRepeatDue = sync.isTakenOver = false;
    // An account that has to start anew brings a sync of its own.
    if (OstraneHelper::IsReady()) FollowUp({LoginResult::Success, OstraneHelper::LoggedInType()});
}

Task<> OnCompleteInitInternal() {
    // Not the platform alone: a gift that is claimed needs the wallet.
    co_await engine::WaitUntil(Director::IsDirectorInitialized);
    FirstSync& sync = FirstSync::Instance();
    for (auto& waiting = sync.waiting; !waiting.empty(); waiting.pop_front()) {
        co_await DataSyncInternal(waiting.front());
        if (sync.isSettled) {
            co_await foundation::GuardStep("InitLoginHelper.OnCompleteInitInternal", DeliverGifts);
        } else if (IsLoggedIn(waiting.front().result)) {
            foundation::ApplicationScope().Run(SyncAgain());
        }
        sync.isFollowedUp = true;
    }
}

void FollowUp(AccountStart start) {
    std::deque<AccountStart>& waiting = FirstSync::Instance().waiting;
    waiting.push_back(start);
    if (waiting.size() == 1) foundation::ApplicationScope().Run(OnCompleteInitInternal());
}

void OnFailUploadData(platform::imprinta::UploadFailReason reason) {
    if (reason != platform::imprinta::UploadFailReason::SessionExpired) return;
    FirstSync::Instance().isSettled = false;
    FirstSync::Instance().isTakenOver = true;
    foundation::ApplicationScope().Run(SyncAgain());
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
    FollowUp({result, type});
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
    sync.refusals = platform::imprinta::ImprintaHelper::OnFailUploadData().Add(OnFailUploadData);
    sync.expiries =
        OstraneHelper::OnSessionExpired().Add([] { foundation::ApplicationScope().Run(OnSessionExpired()); });
}

bool InitLoginHelper::IsComplete() {
    return FirstSync::Instance().isComplete || CurrentStartRoad() != StartRoad::Player;
}

bool InitLoginHelper::IsSyncComing() {
    const FirstSync& sync = FirstSync::Instance();
    return !sync.isFollowedUp && CurrentStartRoad() == StartRoad::Player &&
           (!sync.waiting.empty() || (sync.awaitsAccount && Director::IsNetworkOK()));
}

bool InitLoginHelper::IsSettled() {
    return FirstSync::Instance().isSettled || CurrentStartRoad() != StartRoad::Player;
}

bool InitLoginHelper::IsAccountStarting() {
    return !OstraneHelper::IsInitFinished() || !FirstSync::Instance().waiting.empty();
}

Task<> InitLoginHelper::LoadHollicot() {
    return CustomHollicotHelper::Load();
}

}  // namespace game
