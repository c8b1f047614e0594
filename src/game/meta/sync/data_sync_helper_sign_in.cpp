#include "engine/core/scope_guards.h"
#include "engine/core/tasks/waits.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/player_info.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/main_page_tab_type.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/sync/data_conflict_resolver.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/meta/sync/popups/sign_in_popups.h"
#include "game/play/continues/continue_helper.h"
#include "game/play/play_page.h"
#include "game/social/leaderboard/leaderboard_data_helper.h"
#include "game/social/race/service/vantrell_race_helper.h"
#include "game/social/rush/vantrell_rush_helper.h"
#include "game/startup/init_login_helper.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/backend.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "services/team/team_db_controller.h"
#include "ui/lock/screen_wait.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"
#include "ui/tabs/tab_swiper.h"
#include "ui/toast/toast_message_system.h"

namespace game {
namespace {

using engine::Task;
using platform::LoginResult;
using platform::OstraneHelper;
using platform::SyncResult;
using ui::PopupManager;
using Network = DataSyncHelper::TYPE;
using PopupFrom = engine::Handle<ui::BasePopupHandler>;

constexpr int levelsBeforeSignInOffer = 20;

struct ServerSelected : foundation::Singleton<ServerSelected> {
    engine::Listeners<> listeners;
};

struct SignIn : foundation::Singleton<SignIn> {
    bool isUnderWay = false;
};

Task<> GoToHomeTab() {
    const ui::IPageHandler* const page = ui::PageManager::CurrentPage();
    ui::TabSwiper* const tabs = ui::TabSwiper::GetTabSwiper(CustomTabSwiperType::MainPage);
    if (page && page->GetName() == "MainPage" && tabs)
        co_await tabs->GoToTab(MainPageTabType::Home, ui::PlayAnim::No);
}

Task<> ShowSyncSuccess(Network network) {
    // A start's sync may have asked a player who is signed in nowhere.
    if (network == Network::NONE) {
        co_await PopupManager::ShowAsync("DataSyncSuccessPopup");
    } else {
        co_await PopupManager::ShowAsync("SignSuccessPopup",
                                         SignSuccessPopup::Param{network, SignSuccessPopup::Type::SignIn});
    }
}

Task<> RefreshAfterRestore() {
    DataConflictResolver::ForgetOtherGame();
    // Whatever is still open, such as an offer that he was about to buy, shows and sells the former game's.
    co_await PopupManager::WaitWhileChanging();
    PopupManager::CloseAll();
    {
        const ui::ScreenWait wait;
        co_await foundation::Guard("DataSyncHelper.RefreshContentsData",
                                   DataSyncHelper::RefreshContentsData());
    }
    DataSyncHelper::OnServerSelectedCallback().Call();
}

Task<> ProcessAfterSuccessInternal(Network network, PopupFrom popupFrom) {
    DataConflictResolver::ForgetLast();
    // Whoever waited long may have begun a level.
    co_await engine::WaitUntil([] { return !PlayPage::IsLevelOpen(); });
    co_await GoToHomeTab();
    if (popupFrom) co_await PopupUtility::HideSpuriously(popupFrom.Get());
    co_await ShowSyncSuccess(network);
    if (popupFrom) PopupManager::CloseByName(popupFrom->GetName(), popupFrom->DefaultCloseParam());
    if (DataSyncHelper::IsSelectServerData()) co_await RefreshAfterRestore();
}

// None: he wanted no other account's game, or the line or the network is to blame.
const char* WhyAccountWasKept() {
    switch (DataConflictResolver::LastAccountKept()) {
        case platform::AccountKept::OwnGameNotSaved:
            return "This phone's game couldn't be\nsaved online first, so you keep it.";
        case platform::AccountKept::PlayedElsewhere:
            return "Another phone has played on with this\ngame. First choose which one to keep.";
        default:
            return nullptr;
    }
}

// Of what the player has chosen at a start.
const char* TextOfFailure() {
    using enum platform::ResolveDataConflictResult;
    if (const char* const reason = WhyAccountWasKept()) return reason;
    switch (DataConflictResolver::DataConflictSelectResult()) {
        case SelectClient:
            // Between two accounts nobody knows yet, or it is to be done by another start.
            if (DataConflictResolver::HasAccountChoiceFailed())
                return "The network is unstable.\nYou may be asked again.";
            return "The network is unstable.\nYour choice stands, and is carried out later.";
        case SelectServer:
            return "Your saved game couldn't be loaded.\nYou will be asked again.";
        default:
            return "Nothing was changed.\nYou will be asked again.";
    }
}

OstraneHelper::Services NeededToSignIn() {
    OstraneHelper::Services services = OstraneHelper::OwnServices();
    services.push_back(platform::imprinta::ImprintaConfig::Url());
    return services;
}

// Covers the screen, which a choice between two copies opens and covers again.
Task<SyncResult> SignInAndSync(Network network) {
    const engine::RaisedFlag underWay(SignIn::Instance().isUnderWay);
    const engine::ScopeExit ended(DataConflictResolver::FreeScreen);
    DataConflictResolver::ForgetLast();
    DataConflictResolver::CoverScreen();
    co_await engine::NextFrame();
    const LoginResult login = co_await OstraneHelper::SocialLogin(network);
    if (login != LoginResult::Success && login != LoginResult::SuccessWithResolveDuplicateLogin)
        co_return SyncResult::Fail;
    const SyncResult sync =
        co_await platform::imprinta::ImprintaHelper::SyncWithSocialLoginResult(login, network);
    if (sync != SyncResult::Success) co_await OstraneHelper::SocialLogout();
    co_return sync;
}

Task<bool> OnAvailableToLogin(Network network, PopupFrom popupFrom) {
    const SyncResult result = co_await SignInAndSync(network);
    if (result != SyncResult::Success) InitLoginHelper::RepeatRound();
    if (result == SyncResult::Success) co_await ProcessAfterSuccessInternal(network, popupFrom);
    if (result == SyncResult::ServiceUnavailable)
        co_await OstraneHelper::ShowServiceUnavailableAlert(NeededToSignIn());
    co_return result == SyncResult::Success;
}

// Other than the line or the network; none: one of these.
const char* ReasonOfFailure() {
    if (const char* const reason = WhyAccountWasKept()) return reason;
    const bool hasNotChosen =
        DataConflictResolver::HasConflictPopupOpened() &&
        DataConflictResolver::DataConflictSelectResult() == platform::ResolveDataConflictResult::None;
    return hasNotChosen ? "You haven't chosen yet\nwhich game to keep." : nullptr;
}

Task<bool> ShowSignInErrorPopup(Network network) {
    const char* const reason = ReasonOfFailure();
    // He is being told.
    DataConflictResolver::ForgetLast();
    // He counts as signed in until somebody knows.
    if (OstraneHelper::IsSocialLoggedIn()) {
        const SignInErrorPopup::Param open{
            network, "You may be signed in already.\nThe game's next start will tell.", "No answer came."};
        co_return co_await PopupManager::ShowAsync<bool>("SignInErrorPopup", open);
    }
    if (reason)
        co_return co_await PopupManager::ShowAsync<bool>("SignInErrorPopup",
                                                         SignInErrorPopup::Param{network, reason});
    co_return co_await PopupManager::ShowAsync<bool>("SignInErrorPopup", network);
}

// False: it failed in a way that another try may mend.
Task<bool> TryWithNetwork(Network network, PopupFrom popupFrom) {
    if (!engine::Device::IsReachable()) {
        co_await PopupManager::ShowAsync("InternetConnectionPopup");
    } else if (OstraneHelper::IsServiceUnavailable(NeededToSignIn())) {
        co_await OstraneHelper::ShowServiceUnavailableAlert(NeededToSignIn());
    } else {
        // A sign-in whose answer is still open may be tried again.
        if (!OstraneHelper::IsCurrentPlatformSupported(network) || !OstraneHelper::IsReady()) co_return false;
        if (co_await OnAvailableToLogin(network, popupFrom)) co_return true;
        // That he has been told.
        co_return OstraneHelper::OnCompleteSocialLoginFailReason() == OstraneHelper::bannedSignIn;
    }
    co_return true;
}

Task<> TryDataSync(PopupFrom popupFrom) {
    for (;;) {
        const Network network = co_await PopupManager::ShowAsync<Network>("SignInPopup");
        if (network == Network::NONE || co_await TryWithNetwork(network, popupFrom)) co_return;
        if (!co_await ShowSignInErrorPopup(network)) co_return;
    }
}

Task<> GuardedDataSync(PopupFrom popupFrom) {
    // One that takes long has freed the screen.
    if (SignIn::Instance().isUnderWay)
        co_return ui::ToastMessageSystem::Instance().ShowMessage("You are being signed in.");
    co_await foundation::GuardStep("DataSyncHelper.TryDataSync", TryDataSync(popupFrom));
    // A newer copy of his own game may have come although the sign-in failed.
    if (DataSyncHelper::IsSelectServerData()) co_await RefreshAfterRestore();
}

bool HasShownSignInPopupAfterGetReward() {
    return PrefsHelper::GetBool(DataSyncHelper::HasShownSignInPopupAfterGetRewardKey);
}

Task<> OfferSignInOnce() {
    co_await GuardedDataSync({});
    PrefsHelper::SetBool(DataSyncHelper::HasShownSignInPopupAfterGetRewardKey, true);
}

Task<> OutlivingItsCaller(Task<> flow) {
    return engine::WithCancellation(std::move(flow), {}, foundation::ApplicationScope());
}

}  // namespace

bool DataSyncHelper::CanShow() {
    return !OstraneHelper::IsSocialLoggedIn() &&
           PlayerInfo::HighestClearedLevelIndex() > levelsBeforeSignInOffer;
}

Task<> DataSyncHelper::ShowPopupAfterGetReward() {
    if (CanShow() && !HasShownSignInPopupAfterGetReward()) co_await OutlivingItsCaller(OfferSignInOnce());
}

void DataSyncHelper::OfferAgain() {
    PrefsHelper::SetBool(HasShownSignInPopupAfterGetRewardKey, false);
}

Task<> DataSyncHelper::ShowPopupAfterPurchase() {
    const ui::IPopupHandler* const top = PopupManager::CurrentPopup();
    if (CanShow() && !(top && top->GetName() == "ShopPopup")) co_await ProcessDataSync(nullptr);
}

Task<> DataSyncHelper::ProcessDataSync(ui::BasePopupHandler* popupFrom) {
    return OutlivingItsCaller(GuardedDataSync(popupFrom));
}

void DataSyncHelper::TellOfKeptAccount() {
    if (IsSigningIn() || !DataConflictResolver::HasAccountChoiceFailed()) return;
    DataConflictResolver::FreeScreen();
    ui::ToastMessageSystem::Instance().ShowMessage(TextOfFailure());
    DataConflictResolver::ForgetLast();
}

Task<> DataSyncHelper::ProcessAfterOstraneInitSuccess(TYPE loginBridge, bool isSuccess) {
    const bool wasAsked = DataConflictResolver::HasConflictPopupOpened();
    if (isSuccess && wasAsked) {
        co_await ProcessAfterSuccessInternal(loginBridge, {});
    } else if (isSuccess && IsSelectServerData()) {
        co_await RefreshAfterRestore();
    } else if (wasAsked) {
        ui::ToastMessageSystem::Instance().ShowMessage(TextOfFailure());
        DataConflictResolver::ForgetLast();
    }
}

bool DataSyncHelper::IsSigningIn() {
    return SignIn::Instance().isUnderWay;
}

bool DataSyncHelper::IsSelectServerData() {
    return DataConflictResolver::HasOtherGame();
}

Task<> DataSyncHelper::RefreshContentsData() {
    PlayerInfo::ResetFailCount();
    MetaManager::Instance().UpdateStarCount();
    ContinueHelper::OnClearThisLevel();
    LevelInformer::ReserveLevelClearAnim(false);
    foundation::ApplicationScope().Run(services::team::TeamDBController::Instance().UpdateMyInfoAsync());
    LeaderboardDataHelper::UploadCurrentLevel();
    co_await engine::WithTimeout(engine::WaitAll(VantrellRushHelper::SubmitWithoutIncreaseScore(),
                                                 VantrellRaceHelper::SubmitWithoutIncreaseScore()),
                                 3, foundation::ApplicationScope());
}

engine::Listeners<>& DataSyncHelper::OnServerSelectedCallback() {
    return ServerSelected::Instance().listeners;
}

}  // namespace game
