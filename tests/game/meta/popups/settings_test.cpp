/*
 * Opens the settings and the small popups of the home page and works them through their buttons,
 * as a player would. The checks look at the stored state behind a popup as well as at what remains
 * on screen. Since popups open and close with an animation, a wait follows before the next look.
 */
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/clipboard.h"
#include "game/board/progress/player_info.h"
#include "game/meta/home/progress/rate_data.h"
#include "game/meta/popups/notices/privacy_policy_notice.h"
#include "game/meta/popups/settings/account_remover.h"
#include "game/startup/splash_handler.h"
#include "game/ui/widgets/setting_manager.h"
#include "platform/account/ostrane_helper.h"
#include "platform/profile/profile.h"
#include "program/support/home_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

void OpenPopup(program::DrivenGame& game, const char* name) {
    ui::PopupManager::Show(name);
    game.Wait(0.8);
}

TEST(SettingPopupTest, EachSwitchFlipsItsOwnSetting) {
    program::HomeGame game(3);
    SplashHandler::SetCheckedQJConsent();
    game.Press("Settings");
    game.Wait(1);
    const auto switches = [] {
        return std::array{SettingManager::IsBgmOn(), SettingManager::IsSfxOn(), SettingManager::IsNotifOn(),
                          SettingManager::IsHapticOn()};
    };
    game.SaveScreen("settings");
    // Vibration is off at the start, the other three are on. Comparing the four together after
    // each press also catches a button that flips a neighbour: Music gives false, true, true,
    // false, and after the last press just Vibration is on.
    std::array expected{true, true, true, false};
    size_t place = 0;
    for (const char* name : {"Music", "Sound", "Notification", "Vibration"}) {
        game.Press(name);
        expected[place] = !expected[place];
        ++place;
        EXPECT_EQ(switches(), expected) << name;
    }
    game.Press("Notification");
    EXPECT_TRUE(SettingManager::IsNotifOn());
    EXPECT_THAT(game.Running().Phone().notifications.Scheduled(), testing::IsEmpty()) << "while he plays";
    game.Press("Id");
    game.Wait(0.3);
    EXPECT_TRUE(game.Look().Shows("ID copied!"));
    EXPECT_EQ(engine::Clipboard::Text(), platform::OstraneHelper::UserId());
}

TEST(AccountRemoverTest, ADeletedAccountLeavesNothingAtTheNextStart) {
    program::HomeGame game(3);
    ASSERT_TRUE(game.WaitUntil(platform::OstraneHelper::IsReady));
    // Without a deletion the check must leave the progress alone. The same call after
    // ProcessDeleteAccount finds the account deleted and brings the cleared level from 3 to 0.
    AccountRemover::CheckAccountDeletion();
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 3);

    const engine::Task<foundation::ErrorReason> deletion = AccountRemover::ProcessDeleteAccount();
    ASSERT_TRUE(game.WaitUntil([&] { return deletion.IsDone(); }));
    AccountRemover::CheckAccountDeletion();
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 0);
}

TEST(RatingTest, OfflineTheNoticeIsReadBeforeTheQuestionGoes) {
    program::HomeGame game(3);
    OpenPopup(game, "RateUsPopup");
    // The connection goes after the popup is open, so it is the press on Rate that meets the
    // missing network. The answer is recorded all the same, and the rate popup leaves together
    // with the notice.
    dynamic_cast<engine::DesktopDevice&>(*engine::Device::Current()).SetOnline(false);
    game.Press("Rate");
    game.Wait(1);
    EXPECT_THAT(game.Look().popups, testing::Contains("InternetConnectionPopup"));
    EXPECT_TRUE(RateData::DidRateOrFeedback());
    game.Press("OK");
    game.Wait(1.5);
    EXPECT_THAT(game.Look().popups, testing::IsEmpty());
}

TEST(PrivacyPolicyNoticeTest, ComesAgainUntilItIsAccepted) {
    program::DrivenGame game({"--gallery", "GamePopups"});
    platform::Profile::SetInstallVersion(PrivacyPolicyNotice::NoticeVersion);
    EXPECT_FALSE(PrivacyPolicyNotice::NeedsNotice());
    platform::Profile::SetInstallVersion("999.9.9");

    const engine::Task<> ignored = PrivacyPolicyNotice::ShowIfNeededAsync();
    // An unanswered notice gives up between 29 and 31 seconds, which lets the waiting task finish.
    // That doesn't count as consent, so the notice is still needed and the second call shows it
    // again.
    game.Wait(29);
    EXPECT_FALSE(ignored.IsDone());
    game.Wait(2);
    EXPECT_TRUE(ignored.IsDone());
    EXPECT_TRUE(PrivacyPolicyNotice::NeedsNotice());

    const engine::Task<> accepted = PrivacyPolicyNotice::ShowIfNeededAsync();
    game.Wait(0.5);
    game.Press("Got it!");
    game.Wait(0.5);
    EXPECT_TRUE(accepted.IsDone());
    EXPECT_FALSE(PrivacyPolicyNotice::NeedsNotice());
}

TEST(SmallPopupsTest, EachClosesByItsOwnButton) {
    program::HomeGame game(3);
    // The first pair names its type so that the braced ones after it can be converted to it. Each
    // round must end without a popup, because the next one opens on the same page and would
    // otherwise find the old one still there.
    for (const auto& [name, button] : {std::pair("HavingFunPopup", "Not really"),
                                       {"RateUsPopup", "Later"},
                                       {"SendUsFeedbackPopup", "Later"},
                                       {"ExitPopup", "Stay"},
                                       {"ComingSoonPopup", "OK"},
                                       {"UpdatePopup", "OK"},
                                       {"WelcomeBackPopup", "Claim"},
                                       {"BuySuccessPopup", "OK"},
                                       {"InternetConnectionPopup", "Quit"},
                                       {"NoAdsPopup", "Quit"},
                                       {"DataSyncSuccessPopup", "Quit"},
                                       {"SignOutPopup", "Close"},
                                       {"EarnStarPopup", "Close"},
                                       {"TeamTutorialPopup", "Tab"}}) {
        OpenPopup(game, name);
        game.SaveScreen(name);
        game.Press(button);
        game.Wait(0.8);
        EXPECT_THAT(game.Look().popups, testing::IsEmpty()) << name;
    }
    EXPECT_EQ(game.Look().warnings, 0);
}

}  // namespace
}  // namespace game
