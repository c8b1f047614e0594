/*
 * Fills the settings popup and answers its buttons for account, name, privacy, log, help and
 * rating. What it shows is read afresh from the account, team and platform helpers on entering and
 * whenever it is enabled. The longer actions run as tasks in the application scope and hold a
 * handle to the popup, which they test after each wait before touching it. Two flags on the popup
 * keep the privacy form from opening twice and the log button from returning after use.
 */
#include "game/meta/popups/settings/setting_popup.h"

#include "engine/scene/clipboard.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard_step.h"
#include "game/meta/economy/store/tillward.h"
#include "game/meta/popups/notices/notice_popups.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/meta/sync/popups/sign_in_popups.h"
#include "game/social/team/popups/popup_utility.h"
#include "game/social/team/troupel_manager.h"
#include "game/startup/director.h"
#include "game/ui/widgets/haptic_helper.h"
#include "platform/account/ostrane_helper.h"
#include "platform/ads/ad_manager.h"
#include "platform/consent/qj_consent_helper.h"
#include "platform/core/platform.h"
#include "platform/device/native_interface.h"
#include "platform/help/help.h"
#include "platform/profile/profile.h"
#include "platform/ump/ump_helper.h"
#include "services/team/team_db_controller.h"
#include "services/team/troupel_config.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

namespace game {
namespace {

using platform::OstraneHelper;

// A name can be changed once: the player must exist in the team data and must not have used the
// change yet. Both the button's look and its click ask this.
bool MayChangeName() {
    return services::team::TeamDBController::Instance().IsMyUserExist() && !TroupelManager::HasChangeName();
}

engine::Task<> ShowPrivacyForm() {
    // The US form takes precedence when both apply. When neither does, the task ends without
    // showing anything.
    if (platform::UmpHelper::IsUsPrivacyOptionsRequired()) {
        co_await platform::UmpHelper::ShowPrivacyOptionsAsync();
    } else if (platform::Platform::IsNeedTargetingAdsAgree()) {
        co_await platform::consent::QJConsentHelper::ShowOptOutAdsSettingAsync();
    }
}

}  // namespace

void SettingPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    // These are the same two conditions that ShowPrivacyForm chooses by, so the button appears
    // just when a form would open. A new kind of form has to be added in both places.
    const bool hasPrivacyChoice =
        platform::Platform::IsNeedTargetingAdsAgree() || platform::UmpHelper::IsUsPrivacyOptionsRequired();
    privacyButton->SetActive(hasPrivacyChoice);
    // Beside the privacy button this one moves left to x -150; alone it stands at x 0.
    deleteAccountButton->SetAnchoredPosition({hasPrivacyChoice ? -150.0f : 0.0f, -10});
    goHaptic->SetActive(HapticHelper::IsAvailable());
    ShowAccount();
    // The flag lives in the popup object, so entering again after an upload does not bring the
    // button back.
    logButton->SetActive(platform::Profile::IsLogRemote() && !sendThisSession);
}

// -- the account

void SettingPopup::ShowAccount() {
    SetTeamButton();
    SetSignButton();
    SetOstraneId();
}

void SettingPopup::SetTeamButton() {
    const bool mayChange = MayChangeName();
    greenButton->SetActive(mayChange);
    greyButton->SetActive(!mayChange);
}

void SettingPopup::SetSignButton() {
    const bool isSignedIn = OstraneHelper::IsSocialLoggedIn();
    loginButton->SetActive(!isSignedIn);
    logoutButton->SetActive(isSignedIn);
    // Whatever is not Facebook gets the second image, the signed-out state included if it reports
    // another type. The list needs at least two entries, because at() throws on a missing one.
    const bool isFriends = OstraneHelper::LoggedInType() == OstraneHelper::TYPE::FACEBOOK;
    goBridgeImages.at(0)->SetActive(isFriends);
    goBridgeImages.at(1)->SetActive(!isFriends);
}

void SettingPopup::SetOstraneId() {
    // Without a user id the label still appears, with nothing between the tags.
    ostraneIdText->SetText("My ID : <u>" + OstraneHelper::UserId().value_or("") + "</u>");
}

void SettingPopup::OnClickSignButton() {
    if (!InternetConnectionPopup::RequireNetwork()) return;
    // The visible button decides the direction: SetSignButton switches loginButton on just while
    // the player is signed out.
    foundation::ApplicationScope().Run(loginButton->IsSwitchedOn() ? ClickSignIn(this) : ClickSignOut(this));
}

engine::Task<> SettingPopup::ClickSignIn(engine::Handle<SettingPopup> popup) {
    co_await DataSyncHelper::ProcessDataSync(popup.Get());
    // The popup may have been destroyed during the sync. If it is still there, name button, sign
    // button and id are all redrawn, as the account may be another one.
    if (popup) popup->ShowAccount();
}

engine::Task<> SettingPopup::ClickSignOut(engine::Handle<SettingPopup> popup) {
    // Anything but a yes from the popup leaves the player signed in.
    if (!co_await ui::PopupManager::ShowAsync<bool>("SignOutPopup", OstraneHelper::LoggedInType())) co_return;
    // Read before the logout, so that the last popup can still tell which network was left.
    const SignSuccessPopup::Param left{OstraneHelper::LoggedInType(), SignSuccessPopup::Type::SignOut};
    {
        // The inner block ends the lock before the success popup opens; otherwise that popup would
        // come up behind a locked screen.
        const ui::ScreenLock lock({.enableCurtain = true});
        co_await OstraneHelper::SocialLogout();
    }
    if (popup) popup->SetSignButton();
    co_await ui::PopupManager::ShowAsync("SignSuccessPopup", left);
}

void SettingPopup::OnClickChangeNameButton() {
    const auto& teams = services::team::TeamDBController::Instance();
    // Tested again at the click, because the state may have changed since the button was drawn.
    if (!MayChangeName()) return;
    const OstraneHelper::Services needed{services::team::TroupelConfig::TroupelUrl()};
    if (OstraneHelper::IsServiceUnavailable(needed))
        return foundation::ApplicationScope().Run(OstraneHelper::ShowServiceUnavailableAlert(needed));
    if (!teams.IsTeamDBValid())
        return ui::ToastMessageSystem::Instance().ShowMessage("Please check your internet connection.");
    // Runs when the name popup closes, by which time this one may be gone, hence the handle in
    // place of a bare pointer.
    const auto whenClosed = [popup = engine::Handle(this)](const ui::AnyValue& name) {
        // An empty answer means no new name was given, so the single change is not used up and
        // nothing is uploaded.
        if (name.Or<std::string>().empty()) return;
        // Has to be set before SetTeamButton below, which reads it to turn the button grey.
        TroupelManager::SetHasChangeName(true);
        DataSyncHelper::UploadTeamData();
        if (popup) popup->SetTeamButton();
        ui::ToastMessageSystem::Instance().ShowMessage("Name changed successful!");
    };
    troupel::PopupUtility::Show("InputNamePopup", teams.MyData().Name, whenClosed);
}

void SettingPopup::OnClickOstraneId() {
    const std::optional<std::string> id = OstraneHelper::UserId();
    // The toast appears just when there is an id and the clipboard has accepted it.
    if (id && engine::Clipboard::SetText(*id))
        ui::ToastMessageSystem::Instance().ShowMessage("ID copied!", -130);
}

// -- privacy, and the ways to us

void SettingPopup::OnClickPrivacySettings() {
    // The exchange sets the flag and returns its old value, so the first tap starts the form and
    // further taps do nothing until the flag is cleared.
    if (!std::exchange(isShowingPrivacySettings, true))
        foundation::ApplicationScope().Run(ShowPrivacySettings(this));
}

engine::Task<> SettingPopup::ShowPrivacySettings(engine::Handle<SettingPopup> popup) {
    co_await foundation::GuardStep("SettingPopup.ShowPrivacySettings", ShowPrivacyForm());
    // Cleared after the form has ended, whichever form it was or if there was none. Without this
    // the button would stay dead while the popup lives.
    if (popup) popup->isShowingPrivacySettings = false;
}

void SettingPopup::OnClickLogUpload() {
    // Set at the tap and not at the result, so a second upload cannot be started while the first
    // is running.
    sendThisSession = true;
    logButton->SetActive(false);
    const engine::Handle<Director> director = Director::Instance();
    director->UploadLog([director](const std::optional<std::string>& failure) {
        // No value and an empty text both count as success, so failure is dereferenced just when
        // it holds a message.
        const bool isSent = failure.value_or("").empty();
        platform::NativeInterface::ShowAlert(
            isSent ? "Notice" : "Fail", isSent ? "Upload Log Successfully" : *failure, "OK", [](bool) {});
        if (director) director->DeleteCache();
    });
}

void SettingPopup::OnClickSupport() {
    ShowHelpshift();
}

void SettingPopup::ShowHelpshift() {
    if (!InternetConnectionPopup::RequireNetwork()) return;
    const int megabytes = platform::promotion::AdManager::SystemMemorySize();
    // Set before the help opens, so that the memory size is already there when the player writes.
    platform::Help::SetCustomMetaData("DeviceMemory", std::to_string(megabytes));
    platform::Help::ShowHelp();
}

void SettingPopup::OnClickRateUs() {
    ShowStoreRating();
}

void SettingPopup::ShowStoreRating() {
    if (InternetConnectionPopup::RequireNetwork()) Tillward::OpenStore("", StorePage::Review);
}

void SettingPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("logButton", logButton)
        .Add("goHaptic", goHaptic)
        .Add("greyButton", greyButton)
        .Add("greenButton", greenButton)
        .Add("loginButton", loginButton)
        .Add("logoutButton", logoutButton)
        .Add("goBridgeImages", goBridgeImages)
        .Add("ostraneIdText", ostraneIdText)
        .Add("privacyButton", privacyButton)
        .Add("deleteAccountButton", deleteAccountButton)
        .Operation("OnClickSignButton", [this] { OnClickSignButton(); })
        .Operation("OnClickChangeNameButton", [this] { OnClickChangeNameButton(); })
        .Operation("OnClickOstraneId", OnClickOstraneId)
        .Operation("OnClickPrivacySettings", [this] { OnClickPrivacySettings(); })
        .Operation("OnClickLogUpload", [this] { OnClickLogUpload(); })
        .Operation("OnClickSupport", OnClickSupport)
        .Operation("OnClickRateUs", OnClickRateUs);
}

}  // namespace game
