/*
 * Starts the game with a country, system, age or language, presses through the consent steps and
 * compares what the platform then holds as agreed with the answers. The first tests follow the
 * start-up as a whole, with its events, failing services and foreign alerts; the later ones open
 * single forms and look at their ticks, links and size. ConsentGame drives the screen, and IsFree
 * tells whether a step has left anything behind.
 */
#include "platform/consent/qj_consent_helper.h"

#include "consent_game.h"
#include "engine/core/temporary_folder.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "platform/age/controllers.h"
#include "platform/consent/qj_consent_behaviour.h"
#include "platform/core/platform.h"
#include "platform/device/native_interface.h"
#include "support/recording_sender.h"

#include <set>

namespace platform::consent {
namespace {

using testing::Contains;
using testing::ElementsAre;
using Arguments = std::vector<std::string>;

TEST(ConsentStartTest, GermanyIsAskedOnceAndARefusalCanBeReversed) {
    const engine::TemporaryFolder data;
    // Both games use this folder, so the second one finds the answers of the first.
    const Arguments germany{"--country", "DE", "--language", "de", "--data", data.Path().string()};
    {
        ConsentGame game(germany);
        game.PressAll({"Start-up", "Datenschutzrichtlinie"});
        EXPECT_THAT(game.Running().Phone().links.TakeCalls(),
                    Contains("OpenUrl https://www.example.com/privacy"));
        game.Key("Escape");
        // The question must still be there after half a minute.
        game.Wait(30);
        game.PressAll({"OK", "Do not consent"});
        EXPECT_TRUE(game.IsFree());
        EXPECT_TRUE(Platform::IsTOSAgreed());
    }
    ConsentGame game(germany);
    game.PressAll({"Start-up"});
    // A stored refusal counts as an answer, so the start asks nothing.
    EXPECT_TRUE(game.IsFree());
    EXPECT_TRUE(QJConsentBehaviour::IsGdprRejected());
    game.PressAll({"Ads setting", "Consent"});
    EXPECT_FALSE(QJConsentBehaviour::IsGdprRejected());
    EXPECT_TRUE(Platform::IsTargetingAdsAgreed());
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(ConsentStartTest, OnlyANewIPhoneOfAnAdultWhoHasNotRefusedAsksForTracking) {
    // The answers are all the questions that may come: pressing them must leave the page free.
    // Without the tracking question the step still reports not_determined; for a minor it neither
    // asks nor reports.
    const struct {
        Arguments arguments;
        std::vector<const char*> answers;
        Arguments events;
    } cases[] = {
        {{}, {"OK"}, {"qorvi_finish_att|not_determined"}},
        {{"--system", "ios14"}, {"OK"}, {"qorvi_finish_att|not_determined"}},
        {{"--system", "ios"}, {"OK", "Allow"}, {"att_agree|authorized", "qorvi_finish_att|authorized"}},
        {{"--system", "ios", "--country", "DE"},
         {"OK", "Do not consent"},
         {"qorvi_finish_att|not_determined"}},
        {{"--system", "ios", "--country", "DE"},
         {"OK", "Consent", "Ask not to track"},
         {"att_agree|denied", "qorvi_finish_att|denied"}},
        {{"--system", "ios", "--age", "minor"}, {}, {}}};
    for (const auto& [arguments, answers, events] : cases) {
        ConsentGame game(arguments);
        // In place of the game's own sender of that type.
        AnalyticsHelper::RemoveSender(RecordingSender(ANALYTICS_TYPE::QUIVEL));
        const auto analytics = RecordingSender::AddToHub();
        game.PressAll({"Start-up"});
        for (const char* answer : answers)
            game.PressAll({answer});
        EXPECT_TRUE(game.IsFree());
        Arguments sent = analytics->Take();
        // The start may send other events too; only those about tracking are compared, written as
        // name and value.
        std::erase_if(sent, [](const std::string& event) {
            return !event.starts_with("att_") && !event.starts_with("qorvi_finish_att");
        });
        EXPECT_EQ(sent, events);
    }
}

TEST(ConsentStartTest, WhateverFailsTheStepsEndWithoutConsent) {
    for (const std::string how : {"", ":silent"}) {
        ConsentGame game({"--system", "ios", "--country", "DE"});
        for (const char* service : {"age", "dialogs", "consent", "tracking"})
            game.Running().Phone().SetFault(service + how);
        game.Press("Start-up");
        // A service that fails ends its step at once, a silent one only when the wait for it runs
        // out, hence the 36 seconds.
        game.Wait(how.empty() ? 0.5 : 36);
        // Tracking is still asked for once, even though the other services fail as well.
        EXPECT_THAT(game.Running().Phone().tracking.TakeCalls(), ElementsAre("Request"));
        EXPECT_TRUE(game.IsFree());
        EXPECT_FALSE(Platform::IsTOSAgreed() || Platform::IsTargetingAdsAgreed());
    }
}

TEST(ConsentStartTest, TheTermsWaitTheirTurnBehindAnotherAlert) {
    ConsentGame game;
    NativeInterface::ShowAlert("Outage", "No accounts today", "Fine", [](bool) {});
    const engine::Task<bool> terms = QJConsentHelper::BeginAsyncWithSystemAlert();
    // The terms must neither replace the first alert nor give up while it stays open.
    game.Wait(30);
    game.PressAll({"Fine", "OK"});
    EXPECT_TRUE(terms.IsDone() && Platform::IsTOSAgreed());
}

TEST(ConsentFormTest, StartNeedsTheRightTicksAndAnOldCallbackDoesNoHarm) {
    ConsentGame game({"--country", "KR", "--orientation", "PortraitUpsideDown"});
    const engine::Task<> ageCheck = age_signals::Controllers::CheckAgeAsync();
    const engine::Task<> all = QJConsentHelper::BeginAllAsync(true);
    game.PressAll({"Terms", "Ads"});
    // Two ticks aren't enough while Privacy is open.
    EXPECT_FALSE(game.Offers("Start"));
    game.PressAll({"Privacy", "Start"});
    EXPECT_TRUE(Platform::IsTOSAgreed() && Platform::IsTargetingAdsAgreed());
    game.PressAll({"World form", "Terms", "Start"});
    // Finishing the world form leaves the earlier choice about ads alone.
    EXPECT_TRUE(Platform::IsTargetingAdsAgreed());
    game.PressAll({"Ads form", "Ads"});
    // The tick already counts before Save is pressed.
    EXPECT_FALSE(Platform::IsTargetingAdsAgreed());
    game.PressAll({"Save", "EU form", "Ads"});
    // Here Ads alone doesn't do either; the terms are needed.
    EXPECT_FALSE(game.Offers("Start"));
    game.PressAll({"Terms", "Start", "Start-up"});
    EXPECT_TRUE(Platform::IsTargetingAdsAgreed() && all.IsDone() && game.IsFree());
}

TEST(ConsentFormTest, EachLinkOpensItsOwnAddress) {
    ConsentGame game;
    engine::DesktopPhone& phone = game.Running().Phone();
    // Drops the calls made so far, so that only the taps below are counted.
    phone.links.TakeCalls();
    for (const char* form : {"Korean form", "World form"}) {
        game.PressAll({form});
        for (engine::TextLabel* label :
             QJConsentBehaviour::Instance()->Object().AllBelow<engine::TextLabel>()) {
            // -1 marks a character outside any link. Having it in the set from the start skips
            // plain text, and each link is tapped once, at its first character.
            std::set<int> tapped{-1};
            // A copy, because the taps and the back key act on the scene while the loop runs.
            for (const engine::TextCharacter& character : std::vector(label->Layout().characters)) {
                if (!tapped.insert(character.link).second) continue;
                game.Tap(label->Object().ToWorld() * character.cell.Centre());
                game.Key("Escape");
            }
        }
        QJConsentHelper::FinishConsent();
    }
    const std::string open = "OpenUrl https://www.example.com/";
    EXPECT_THAT(phone.links.TakeCalls(), ElementsAre(open + "kr/terms", open + "kr/privacy",
                                                     open + "partners", open + "terms", open + "privacy"));
}

TEST(ConsentFormTest, EveryFormFitsTheScreenInEveryLanguage) {
    for (const std::string orientation : {"Portrait", "LandscapeRight"}) {
        ConsentGame game({"--orientation", orientation});
        std::set<std::string> texts;
        for (const std::string language : {"en", "fr", "de", "ja", "ko", "pt", "es", "zh"}) {
            // Changed while the game runs, so each form must pick its language when it is opened.
            game.Running().Phone().device.facts.language = language;
            for (const std::string form : {"Korean", "EU", "World", "Ads"}) {
                game.Press(form + " form");
                game.SaveScreen("consent/" + form + "_" + orientation + "_" + language);
                engine::SceneObject& panel = *QJConsentBehaviour::Instance()->Object().FindBelow("Panel");
                const engine::Rect screen = game.Running().Scene().Screen().World();
                // The panel may not reach below the screen at all, while its ribbon may stand out
                // at the top by up to 10.
                EXPECT_GE(panel.Rect()->WorldArea().y, screen.y) << form << language;
                EXPECT_LE(panel.Find("Ribbon")->Rect()->WorldArea().Top(), screen.Top() + 10)
                    << form << language;
                if (form == "Ads")
                    texts.insert(panel.FindBelow("PersonalAds")->Get<engine::TextLabel>()->Text());
                QJConsentHelper::FinishConsent();
            }
        }
        // Eight languages must give eight different texts, so none may fall back on another's.
        EXPECT_THAT(texts, testing::AllOf(testing::SizeIs(8), testing::Each(testing::HasSubstr("Vostrel"))));
        EXPECT_EQ(game.Look().warnings, 0);
    }
}

TEST(ConsentFormTest, AMissingTemplateEndsTheStep) {
    for (const char* name : {"ConsentWorld", "QJConsent"}) {
        ConsentGame game;
        // Whichever of the two templates is unusable, the step has to end within the call, as
        // there would be no button to press.
        game.Running().Scene().Assets().templates.Add(name, "{}");
        EXPECT_TRUE(QJConsentHelper::BeginAsync().IsDone());
        EXPECT_TRUE(game.IsFree());
    }
}

}  // namespace
}  // namespace platform::consent
