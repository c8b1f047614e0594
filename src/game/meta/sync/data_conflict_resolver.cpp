#include "game/meta/sync/data_conflict_resolver.h"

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
#include "game/startup/newest_game.h"
#include "game/ui/pages/page_utility.h"
#include "platform/account/ostrane_helper.h"
#include "ui/lock/screen_wait.h"
#include "ui/popup/popup_manager.h"

namespace game {
namespace {

using platform::imprinta::ConflictQuestion;
using platform::imprinta::DataObjects;
using ui::PopupManager;
using Choice = platform::ResolveDataConflictResult;

constexpr const char* confirmPopup = "DataSyncConfirmPopup";

struct Asking : foundation::Singleton<Asking> {
    bool isAsking = false;
    bool isScreenCovered = false;
};

bool HasLevelAndCoins(const DataObjects& copy) {
    return FindRecord<UserPlayData>(copy) && FindRecord<UserWalletData>(copy);
}

bool IsValidData(const DataObjects& copy) {
    if (HasLevelAndCoins(copy)) return true;
    foundation::Debugger::Info("----------- DataConflictResolver :: result : Error");
    return false;
}

SyncDataContainer GetDataContainer(const std::string& lastUpdatedAt, const DataObjects& copy, Choice choice,
                                   std::string consequence) {
    return {choice, lastUpdatedAt, FindRecord<UserPlayData>(copy)->highestClearedLevelIndex,
            FindRecord<UserWalletData>(copy)->CoinCount(), std::move(consequence)};
}

// Which two games they are, or why he is asked again.
const char* QuestionText(const ConflictQuestion& question) {
    // The person who signs in may be another than the one who has played here.
    if (!question.isBetweenAccounts && DataSyncHelper::IsSigningIn())
        return "This phone has two saved games.\nWhich one do you want to keep?";
    if (question.isAskedAnew) return "One game has been played on.\nWhich one do you want to keep?";
    if (question.isBetweenAccounts) return "Your account has another game.\nWhich one do you want to keep?";
    return "We found two saved games.\nWhich one do you want to keep?";
}

const char* ConsequenceOf(Choice choice, const ConflictQuestion& question) {
    // Whoever signs in to this phone's account later finds its game there.
    const bool staysOther =
        question.isBetweenAccounts && choice == Choice::SelectServer && platform::OstraneHelper::IsLinked();
    return staysOther ? "You will go on with this game.\nThe other stays in its account."
                      : "You will go on with this game.\nThe other one will be lost.";
}

}  // namespace

bool DataConflictResolver::IsAsking() {
    return Asking::Instance().isAsking;
}

bool DataConflictResolver::IsWatched() {
    return Asking::Instance().isAsking || Asking::Instance().isScreenCovered;
}

bool DataConflictResolver::IsPlayerFree() {
    if (PageUtility::IsChanging() || PopupManager::IsChanging() || NewestGame::IsLeadingHome()) return false;
    const bool isCovered = Asking::Instance().isScreenCovered && ui::ScreenLock::IsLock();
    // He may also sign in at the end of a level.
    if (isCovered && !PlayPage::IsLevelOpen()) return true;
    if (!PageUtility::IsOn("MainPage")) return false;
    if (NewestGame::IsAwaited()) return !PopupManager::CurrentPopup() && !ui::ScreenLock::IsLock();
    const bool isHomeBusy = HomeFlowController::IsInFlow() && !DataSyncHelper::IsOfferAwaited();
    return !isHomeBusy && !PopupManager::CurrentPopup() && !ui::ScreenLock::IsLock() &&
           !ui::ScreenMultiLock::IsLock() && !engine::IsTyping(engine::Scene::Current());
}

void DataConflictResolver::CoverScreen() {
    Asking::Instance().isScreenCovered = true;
    ui::ScreenLock::Lock({.enableCurtain = true});
    ui::OpenScreenLockInTime([] {
        Asking::Instance().isScreenCovered = false;
        NewestGame::LetPlayOn();
    });
}

void DataConflictResolver::FreeScreen() {
    if (std::exchange(Asking::Instance().isScreenCovered, false)) ui::ScreenLock::Unlock();
}

bool DataConflictResolver::IsReadable(const DataObjects& copy) const {
    return IsValidData(copy);
}

// A copy that is behind in levels was chosen somewhere, perhaps by mistake.
bool DataConflictResolver::MayTakeUnasked(const DataObjects& clientData,
                                          const DataObjects& serverData) const {
    return IsValidData(clientData) && IsValidData(serverData) &&
           FindRecord<UserPlayData>(serverData)->highestClearedLevelIndex >=
               FindRecord<UserPlayData>(clientData)->highestClearedLevelIndex;
}

void DataConflictResolver::OnWillAsk(ConflictQuestion coming) {
    question = coming;
    hasConflictPopupOpened = false;
}

engine::Task<Choice> DataConflictResolver::Execute(std::string clientLastUpdatedAt, DataObjects clientData,
                                                   std::string serverLastUpdatedAt, DataObjects serverData) {
    foundation::Debugger::Info("Imprinta (Custom Log) : DataConflictResolver !!!");
    if (!IsValidData(clientData) || !IsValidData(serverData)) co_return Choice::Error;
    if (DataSyncHelper::IsEqualData(clientData, serverData)) co_return Choice::SelectClient;
    const SyncDataContainerForCompare copies{
        GetDataContainer(serverLastUpdatedAt, serverData, Choice::SelectServer,
                         ConsequenceOf(Choice::SelectServer, question)),
        GetDataContainer(clientLastUpdatedAt, clientData, Choice::SelectClient,
                         ConsequenceOf(Choice::SelectClient, question)),
        QuestionText(question)};
    co_return co_await Ask("DataSyncConflictPopup", copies);
}

engine::Task<Choice> DataConflictResolver::OfferToReplaceDamagedCopy(std::string clientLastUpdatedAt,
                                                                     DataObjects clientData) {
    if (!IsValidData(clientData)) co_return Choice::Error;
    co_return co_await Ask(confirmPopup,
                           GetDataContainer(clientLastUpdatedAt, clientData, Choice::SelectClient,
                                            "Your game is damaged online.\nSave this phone's in its place?"));
}

// He confirms what he has picked in the first popup, if that isn't the one for it.
engine::Task<Choice> DataConflictResolver::Ask(std::string popup, ui::AnyValue copies) {
    const bool wasCovered = Asking::Instance().isScreenCovered;
    FreeScreen();
    hasConflictPopupOpened = true;
    const engine::RaisedFlag asking(Asking::Instance().isAsking);
    SyncDataContainer picked = co_await PopupManager::ShowAsync<SyncDataContainer>(popup, copies);
    if (popup != confirmPopup && picked.resolveDataConflictResult != Choice::None)
        picked = co_await PopupManager::ShowAsync<SyncDataContainer>(confirmPopup, picked);
    // Until what he has chosen has happened.
    if (wasCovered || picked.resolveDataConflictResult != Choice::None) CoverScreen();
    co_return picked.resolveDataConflictResult;
}

}  // namespace game
