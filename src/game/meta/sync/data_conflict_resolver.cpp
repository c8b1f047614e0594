#include "game/meta/sync/data_conflict_resolver.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/meta/sync/records/economy_records.h"
#include "game/meta/sync/records/player_records.h"
#include "game/meta/sync/sync_data_container.h"
#include "game/play/play_page.h"
#include "game/startup/init_login_helper.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "ui/lock/screen_wait.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

namespace game {
namespace {

using platform::imprinta::DataObjects;
using ui::PopupManager;
using Choice = platform::ResolveDataConflictResult;

struct LastConflict : foundation::Singleton<LastConflict> {
    Choice choice = Choice::None;
    bool wasShown = false;
    bool holdsScreen = false;
};

bool HasLevelAndCoins(const DataObjects& copy) {
    return FindRecord<UserPlayData>(copy) && FindRecord<UserWalletData>(copy);
}

bool IsValidData(const DataObjects& copy) {
    if (HasLevelAndCoins(copy)) return true;
    foundation::Debugger::Info("----------- DataConflictResolver :: result : Error");
    return false;
}

SyncDataContainer GetDataContainer(const std::string& lastUpdatedAt, const DataObjects& copy, Choice choice) {
    return {choice, lastUpdatedAt, FindRecord<UserPlayData>(copy)->highestClearedLevelIndex,
            FindRecord<UserWalletData>(copy)->CoinCount()};
}

bool AreScreensAtRest() {
    return !PopupManager::IsChanging() && !ui::PageManager::IsChanging();
}

// A start of the account asks by itself, at any moment of the run; who signs in awaits the question.
engine::Task<> WaitUntilPlayerIsFree() {
    co_await engine::WaitUntil([] {
        return !PopupManager::CurrentPopup() && AreScreensAtRest() && !ui::ScreenLock::IsLock() &&
               !PlayPage::IsLevelOpen();
    });
}

engine::Task<Choice> AskForCopy(SyncDataContainerForCompare copies) {
    const bool isSigningIn = ui::ScreenLock::IsLock();
    ui::ScreenLock::Unlock();
    LastConflict::Instance().wasShown = true;
    const ui::AnyValue picked = co_await PopupManager::ShowAsync("DataSyncConflictPopup", copies);
    if (!picked.Is<SyncDataContainer>()) co_return Choice::None;
    const auto confirmed =
        co_await PopupManager::ShowAsync<SyncDataContainer>("DataSyncConfirmPopup", picked);
    // Until what he chose has happened. A sign-in has a lock of its own, which ends with it.
    LastConflict::Instance().holdsScreen = !isSigningIn;
    ui::ScreenLock::Lock({.enableCurtain = true});
    ui::OpenScreenLockInTime();
    co_return LastConflict::Instance().choice = confirmed.resolveDataConflictResult;
}

}  // namespace

void DataConflictResolver::ForgetLast() {
    LastConflict::Instance().choice = Choice::None;
    LastConflict::Instance().wasShown = false;
}

Choice DataConflictResolver::DataConflictSelectResult() {
    return LastConflict::Instance().choice;
}

bool DataConflictResolver::HasConflictPopupOpened() {
    return LastConflict::Instance().wasShown;
}

void DataConflictResolver::FreeScreen() {
    if (std::exchange(LastConflict::Instance().holdsScreen, false)) ui::ScreenLock::Unlock();
}

bool DataConflictResolver::IsReadyToResolve() const {
    return ui::PageManager::CurrentPage() && AreScreensAtRest();
}

engine::Task<bool> DataConflictResolver::AwaitUnaskedRestore(DataObjects serverData) {
    if (!IsValidData(serverData)) co_return false;
    if (InitLoginHelper::IsAccountStarting()) co_await WaitUntilPlayerIsFree();
    if (platform::imprinta::ImprintaHelper::HasPlayedOn()) co_return false;
    LastConflict::Instance().wasShown = false;
    LastConflict::Instance().choice = Choice::SelectServer;
    co_return true;
}

engine::Task<Choice> DataConflictResolver::Execute(std::string clientLastUpdatedAt, DataObjects clientData,
                                                   std::string serverLastUpdatedAt, DataObjects serverData) {
    foundation::Debugger::Info("Imprinta (Custom Log) : DataConflictResolver !!!");
    LastConflict& last = LastConflict::Instance();
    last.wasShown = false;
    if (!IsValidData(clientData) || !IsValidData(serverData)) co_return last.choice = Choice::Error;
    if (DataSyncHelper::IsEqualData(clientData, serverData)) co_return last.choice = Choice::SelectClient;
    if (InitLoginHelper::IsAccountStarting()) co_await WaitUntilPlayerIsFree();
    co_return co_await AskForCopy({GetDataContainer(serverLastUpdatedAt, serverData, Choice::SelectServer),
                                   GetDataContainer(clientLastUpdatedAt, clientData, Choice::SelectClient)});
}

}  // namespace game
