#include "game/meta/sync/data_conflict_resolver.h"

#include "engine/core/listeners.h"
#include "engine/core/scope_guards.h"
#include "engine/scene/scene.h"
#include "engine/ui/text_field.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/home/flow/home_flow_controller.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/meta/sync/records/economy_records.h"
#include "game/meta/sync/records/player_records.h"
#include "game/meta/sync/sync_data_container.h"
#include "game/play/play_page.h"
#include "game/startup/init_login_helper.h"
#include "game/ui/pages/page_utility.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "ui/lock/screen_wait.h"
#include "ui/popup/popup_manager.h"

namespace game {
namespace {

using platform::imprinta::DataObjects;
using ui::PopupManager;
using Choice = platform::ResolveDataConflictResult;

struct LastConflict : foundation::Singleton<LastConflict> {
    Choice choice = Choice::None;
    platform::AccountKept accountKept = platform::AccountKept::No;
    bool wasShown = false;
    bool hasAccountChoiceFailed = false;
    bool hasOtherGame = false;
    bool isAsking = false;
    bool isChoiceOutdated = false;
    bool isScreenCovered = false;
    engine::Subscription syncs = platform::imprinta::ImprintaHelper::OnCompleteDataSync().Add(
        [](platform::SyncResult result, Choice choice) {
            if (result == platform::SyncResult::Success && choice == Choice::SelectServer)
                Instance().hasOtherGame = true;
        });
    engine::Subscription accountChoices = platform::OstraneHelper::OnCompleteResolveDuplicateLogin().Add(
        [](bool isApplied, platform::ResolveDuplicateLoginResult) {
            Instance().hasAccountChoiceFailed = !isApplied && Instance().wasShown;
        });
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

engine::Task<Choice> AskForCopy(SyncDataContainerForCompare copies) {
    LastConflict& last = LastConflict::Instance();
    const bool wasCovered = last.isScreenCovered;
    DataConflictResolver::FreeScreen();
    last.wasShown = true;
    const engine::RaisedFlag asking(last.isAsking);
    const ui::AnyValue picked = co_await PopupManager::ShowAsync("DataSyncConflictPopup", copies);
    SyncDataContainer confirmed;
    if (picked.Is<SyncDataContainer>())
        confirmed = co_await PopupManager::ShowAsync<SyncDataContainer>("DataSyncConfirmPopup", picked);
    const Choice choice = last.choice = confirmed.resolveDataConflictResult;
    // Until what he has chosen has happened.
    if (wasCovered || choice != Choice::None) DataConflictResolver::CoverScreen();
    co_return choice;
}

}  // namespace

Choice DataConflictResolver::DataConflictSelectResult() {
    return LastConflict::Instance().choice;
}

bool DataConflictResolver::HasConflictPopupOpened() {
    return LastConflict::Instance().wasShown;
}

bool DataConflictResolver::IsAsking() {
    return LastConflict::Instance().isAsking;
}

platform::AccountKept DataConflictResolver::LastAccountKept() {
    return LastConflict::Instance().accountKept;
}

bool DataConflictResolver::HasAccountChoiceFailed() {
    return LastConflict::Instance().hasAccountChoiceFailed;
}

bool DataConflictResolver::HasOtherGame() {
    return LastConflict::Instance().hasOtherGame;
}

void DataConflictResolver::ForgetOtherGame() {
    LastConflict::Instance().hasOtherGame = false;
}

void DataConflictResolver::ForgetLast() {
    LastConflict::Instance().wasShown = LastConflict::Instance().hasAccountChoiceFailed = false;
    LastConflict::Instance().accountKept = AccountKept::No;
}

bool DataConflictResolver::IsPlayerFree() {
    if (PageUtility::IsChanging() || PopupManager::IsChanging()) return false;
    const bool isCovered = LastConflict::Instance().isScreenCovered && ui::ScreenLock::IsLock();
    // He may also sign in at the end of a level.
    if (isCovered && !PlayPage::IsLevelOpen()) return true;
    if (!PageUtility::IsOn("MainPage")) return false;
    if (InitLoginHelper::IsAwaited()) return true;
    // A flow that has offered a sign-in waits for it, and would wait for ever.
    const bool isHomeBusy = HomeFlowController::IsInFlow() && !DataSyncHelper::IsSigningIn();
    return !isHomeBusy && !PopupManager::CurrentPopup() && !ui::ScreenLock::IsLock() &&
           !ui::ScreenMultiLock::IsLock() && !engine::IsTyping(engine::Scene::Current());
}

void DataConflictResolver::CoverScreen() {
    LastConflict::Instance().isScreenCovered = true;
    ui::ScreenLock::Lock({.enableCurtain = true});
    ui::OpenScreenLockInTime([] { LastConflict::Instance().isScreenCovered = false; });
}

void DataConflictResolver::FreeScreen() {
    if (std::exchange(LastConflict::Instance().isScreenCovered, false)) ui::ScreenLock::Unlock();
}

// A copy that is behind in levels was chosen somewhere, perhaps by mistake.
bool DataConflictResolver::MayTakeUnasked(const DataObjects& clientData,
                                          const DataObjects& serverData) const {
    return IsValidData(clientData) && IsValidData(serverData) &&
           FindRecord<UserPlayData>(serverData)->highestClearedLevelIndex >=
               FindRecord<UserPlayData>(clientData)->highestClearedLevelIndex;
}

void DataConflictResolver::OnAccountKept(AccountKept why) {
    LastConflict::Instance().accountKept = why;
}

void DataConflictResolver::OnChoiceOutdated() {
    LastConflict::Instance().isChoiceOutdated = true;
}

engine::Task<Choice> DataConflictResolver::Execute(std::string clientLastUpdatedAt, DataObjects clientData,
                                                   std::string serverLastUpdatedAt, DataObjects serverData) {
    foundation::Debugger::Info("Imprinta (Custom Log) : DataConflictResolver !!!");
    const bool isAskedAnew = std::exchange(LastConflict::Instance().isChoiceOutdated, false);
    if (!IsValidData(clientData) || !IsValidData(serverData)) co_return Choice::Error;
    if (DataSyncHelper::IsEqualData(clientData, serverData)) co_return Choice::SelectClient;
    co_return co_await AskForCopy({GetDataContainer(serverLastUpdatedAt, serverData, Choice::SelectServer),
                                   GetDataContainer(clientLastUpdatedAt, clientData, Choice::SelectClient),
                                   isAskedAnew});
}

}  // namespace game
