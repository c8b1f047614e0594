/*
 * Opens the consent notices on the gallery's page, presses their buttons as a player would and
 * checks the answer and whether the screen is free afterwards. A popup gives its answer through a
 * task or a callback; the tests end it by a button, the back key, its destruction or a missing
 * template.
 */
#include "consent_game.h"
#include "engine/core/application.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_loader.h"
#include "platform/consent/notices/account_deletion_popups.h"
#include "platform/consent/notices/privacy_policy_popup.h"
#include "platform/consent/notices/session_expired.h"
#include "platform/consent/popup_utility.h"
#include "platform/consent/qj_consent_helper.h"

namespace platform::consent {
namespace {

using Deletion = AccountDeletionHelper;

TEST(AccountDeletionTest, TakesTwoTicksAndTheExactWord) {
    ConsentGame game;
    engine::Task<bool> asking = Deletion::Show();
    game.PressAll({"Data"});
    EXPECT_FALSE(game.Offers("Continue"));
    game.PressAll({"Subscriptions", "Continue", "Word"});
    game.Type("delete");
    EXPECT_FALSE(game.Offers("Delete"));
    // Takes back only the step with the word: the ticks are still set, so Continue is offered at
    // once.
    game.Key("Escape");
    game.PressAll({"Continue", "Word"});
    // The field drops the digit and the hyphen, which leaves DELETE.
    game.Type("DEL3E-TE");
    game.SaveScreen("consent/deletion_word");
    game.PressAll({"Delete"});
    ASSERT_TRUE(asking.IsDone());
    EXPECT_TRUE(asking.Result() && game.IsFree() && Deletion::CancelablePopups().empty());
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(AccountDeletionTest, TheBackKeyRefusesAndConfirmsNotices) {
    ConsentGame game;
    engine::Task<bool> asking = Deletion::Show();
    game.Key("Escape");
    ASSERT_TRUE(asking.IsDone());
    EXPECT_FALSE(asking.Result());
    const engine::Task<> failed = Deletion::ShowFailPopup({});
    game.SaveScreen("consent/deletion_failed");
    game.Key("Escape");
    EXPECT_TRUE(failed.IsDone() && game.IsFree());
    const engine::Task<> complete = Deletion::ShowCompleteAndQuitPopup();
    game.PressAll({"OK"});
    // The task is over, but the notice keeps its place and its lock, since the program is about to
    // quit.
    EXPECT_TRUE(complete.IsDone() && game.Look().locked && game.Offers("OK"));
}

TEST(AccountDeletionTest, APopupThatLeavesOutOfTurnTakesOnlyItselfOffTheStack) {
    ConsentGame game;
    game.PressAll({"Delete account", "Data", "Subscriptions", "Continue"});
    const auto before = Deletion::CancelablePopups();
    // The middle one of three, with a later popup still above it.
    game.Running().Scene().Root().GetBelow<AccountDeletionConsentPopup>()->Object().Destroy();
    EXPECT_THAT(Deletion::CancelablePopups(), testing::ElementsAre(before[0], before[2]));
}

TEST(SessionExpiredTest, OutlastsScenesAndOtherStepsAndEndsTheProgram) {
    ConsentGame game;
    engine::Task<int> notice = SessionExpiredHelper::Show();
    bool wasOverAtQuit = false;
    // Looks at the task from inside the quit, because the result must be there before the program
    // ends.
    const auto quitting = engine::Application::OnQuit([&](bool&) { wasOverAtQuit = notice.IsDone(); });
    QJConsentHelper::BeginATT(nullptr);
    game.Running().Scene().Loader().Load("MainScene");
    game.Key("Escape");
    EXPECT_TRUE(game.Look().locked);
    game.Press("OK");
    ASSERT_TRUE(wasOverAtQuit);
    EXPECT_EQ(notice.Result(), 999999999);
    EXPECT_FALSE(game.Look().locked);
}

TEST(NoticesTest, AMissingTemplateLeavesTheScreenFree) {
    ConsentGame game;
    // An empty template can't be shown, so the calls must come back at once; the results are read
    // without a Wait.
    for (const char* name : {"AccountDeletionConsent.portrait", "SessionExpiredQuit", "PrivacyPolicyPopup"})
        game.Running().Scene().Assets().templates.Add(name, "{}");
    EXPECT_FALSE(Deletion::Show().Result());
    EXPECT_EQ(SessionExpiredHelper::Show().Result(), -999999999);
    EXPECT_FALSE(PrivacyPolicyPopup::Show(nullptr));
    EXPECT_TRUE(game.IsFree());
}

TEST(PrivacyPolicyPopupTest, GivesOneFinalResultAlsoAboveALock) {
    using enum PrivacyPolicyPopupResult;
    ConsentGame game;
    std::vector<PrivacyPolicyPopupResult> heard;
    const auto hear = [&](PrivacyPolicyPopupResult result) { heard.push_back(result); };
    const PrivacyPolicyPopup* const first = PrivacyPolicyPopup::Show(hear);
    const LockShare lock = ShareScreenLock();
    // Asking again while it is open gives the same popup and no second callback: two presses are
    // heard twice, not four times.
    EXPECT_EQ(PrivacyPolicyPopup::Show(hear), first);
    game.PressAll({"Policy", "Policy", "Accept"});
    // The popup is already gone with Accept, so this adds nothing to the list.
    PrivacyPolicyPopup::Hide(Close);
    PrivacyPolicyPopup::Show(hear);
    game.Key("Escape");
    PrivacyPolicyPopup::Show(hear)->Object().Destroy();
    EXPECT_THAT(heard, testing::ElementsAre(ViewPolicy, ViewPolicy, Accept, Close, None));
}

TEST(PrivacyPolicyPopupTest, GrowsWithItsTextsAndClosesUpAroundAHiddenLine) {
    ConsentGame game;
    const auto heightWith = [](PrivacyPolicyPopupConfig config, const char* name = "Panel") {
        const float height =
            PrivacyPolicyPopup::Show(std::move(config), nullptr)->Object().FindBelow(name)->Rect()->Size().y;
        // Without this the next Show would return the popup that is still open, with the old
        // texts.
        PrivacyPolicyPopup::Hide(PrivacyPolicyPopupResult::None);
        return height;
    };
    // Without its text the line takes its own height out of the panel and 21 more for the space
    // around it.
    EXPECT_FLOAT_EQ(heightWith({.eyebrow = ""}), heightWith({}) - heightWith({}, "Eyebrow") - 21);
    EXPECT_GT(heightWith({.body1 = std::string(200, 'x')}), heightWith({}) + 60);
}

}  // namespace
}  // namespace platform::consent
