/*
 * Follows events through the analytics hub to recorders that stand in for three kinds of sender.
 * The hub tidies the name, applies the consent rule and the mask, and hands a copy to each chosen
 * sender. Events from other threads wait for a resume, and those logged while an iPhone quits are
 * stored and sent at the next start. Start has to run first in each test's session, since it binds
 * the hub and starts the platform.
 */
#include "platform/analytics/analytics_helper.h"

#include "engine/core/application.h"
#include "platform/analytics/backup_handler.h"
#include "platform/core/platform.h"
#include "platform/profile/profile.h"
#include "support/platform_fixture.h"
#include "support/recording_sender.h"

#include <thread>

namespace platform {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

class AnalyticsHubTest : public PlatformTest {
protected:
    ~AnalyticsHubTest() override { engine::Application::SetPaused(false); }

    void Start() {
        // A count of zero from TimesLogged would prove nothing if the local log were off.
        Profile::KeepLocalLogOn();
        attribution = RecordingSender::AddToHub(ANALYTICS_TYPE::APPSFLYER);
        own = RecordingSender::AddToHub(ANALYTICS_TYPE::QUIVEL);
        sdk = RecordingSender::AddToHub(ANALYTICS_TYPE::FIREBASE);
        AnalyticsHelper::BindEvents();
        StartPlatform();
        // Records made by the start itself are set aside here, so a later Take shows only what the
        // test caused.
        atStart = own->Take();
        sdk->Take();
    }

    std::shared_ptr<RecordingSender> attribution, own, sdk;
    std::vector<std::string> atStart;
};

TEST_F(AnalyticsHubTest, TheMaskChoosesTheSendersAndNoValueIsLogged) {
    Start();
    // Each type has room for one sender; the recorder added by Start already holds this one.
    EXPECT_FALSE(AnalyticsHelper::AddSender(std::make_shared<RecordingSender>(ANALYTICS_TYPE::QUIVEL)));

    // The space becomes an underscore. Without a mask the event goes to own and sdk but not to
    // attribution, which has to be named.
    EXPECT_TRUE(AnalyticsHelper::LogEvent("device token", {"a-secret"}));
    EXPECT_TRUE(AnalyticsHelper::LogEvent("install", ANALYTICS_TYPE::APPSFLYER, TextMap{{"k", "v"}}));
    // Reaching no sender at all still counts as success.
    EXPECT_TRUE(AnalyticsHelper::LogEvent("nobody", ANALYTICS_TYPE::NONE, EventValues{}));

    EXPECT_THAT(own->Take(), ElementsAre("device_token|a-secret"));
    EXPECT_THAT(sdk->Take(), ElementsAre("device_token|a-secret"));
    EXPECT_THAT(attribution->Take(), ElementsAre("install|v"));
    EXPECT_EQ(TimesLogged("a-secret") + TimesLogged(Profile::VID()), 0);
}

TEST_F(AnalyticsHubTest, ASenderThatFailsLosesOnlyItsOwnCopy) {
    struct Failing : RecordingSender {
        using RecordingSender::RecordingSender;
        int SendLog(const std::string&, EventParameters, ANALYTICS_TYPE) override {
            throw std::runtime_error("broken");
        }
    };
    // Added before Start so that it takes the APPSFLYER place; the recorder which Start offers for
    // that type is then refused.
    AnalyticsHelper::AddSender(std::make_shared<Failing>(ANALYTICS_TYPE::APPSFLYER));
    Start();
    EXPECT_TRUE(AnalyticsHelper::LogEvent("won", ANALYTICS_TYPE::ALL, EventValues{}));
    EXPECT_THAT(own->Take(), ElementsAre("won"));
    EXPECT_EQ(TimesLogged("sender.APPSFLYER failed. broken"), 1);
}

TEST_F(AnalyticsHubTest, NothingPassesBeforeConsentAndNothingIsMadeUpFor) {
    phone.device.facts.country = "DE";
    Start();
    EXPECT_FALSE(AnalyticsHelper::LogEvent("early"));
    // Refused at once on another thread too, not queued until consent is given.
    std::thread([] { EXPECT_FALSE(AnalyticsHelper::LogEvent("early_elsewhere")); }).join();
    // The property is kept locally under its tidied name, yet after the agreement the sender is
    // given only agreed_tos.
    AnalyticsHelper::SetUserProperty("best-level", "3");
    EXPECT_EQ(AnalyticsHelper::GetUserProperty("best_level"), "3");
    EXPECT_THAT(atStart, IsEmpty());

    Platform::SetTOSAgreed(true);
    EXPECT_THAT(own->Take(), ElementsAre("TOS_Agreed|1"));
    EXPECT_EQ(sdk->properties, (TextMap{{"agreed_tos", "True"}}));
}

TEST_F(AnalyticsHubTest, TheStartSetsPropertiesAndReportsASilentPlugin) {
    phone.device.SetFault(engine::PhoneFault::Error);
    Start();
    // A prefix set after the start must still reach the senders as part of the version.
    Profile::SetPrefix("B");
    EXPECT_THAT(atStart, ElementsAre("TOS_Agreed|0", "TS_AsycTaskNotExist||"));
    EXPECT_EQ(sdk->properties.at("vid"), Profile::VID());
    EXPECT_EQ(sdk->properties.at("v"), "1.0.0B");
}

TEST_F(AnalyticsHubTest, EventsOfOtherThreadsWaitForAResumeAndASessionEndsOnce) {
    Start();
    std::thread([] {
        AnalyticsHelper::LogEvent("first");
        AnalyticsHelper::LogEvent("second");
    }).join();
    // Running the loop does not release the two waiting events, and neither does the pause; they
    // come out in order on the resume.
    loop.RunFor(1);
    engine::Application::SetPaused(true);
    EXPECT_THAT(own->Take(), ElementsAre(StartsWith("session|")));
    engine::Application::SetPaused(false);
    EXPECT_THAT(own->Take(), ElementsAre("first", "second"));

    engine::Application::SetPaused(true);
    // The pause has already ended the second session, so quitting must not count a third.
    engine::Application::Quit();
    EXPECT_EQ(Profile::DailySessionCount(), 2);
}

TEST_F(AnalyticsHubTest, StagesAndItems) {
    Start();
    EXPECT_FALSE(AnalyticsHelper::EndStageEvent(true, 3, 0, 3));
    EXPECT_TRUE(AnalyticsHelper::StartStageEvent("Three", 3));
    AnalyticsHelper::LogItemUse("coin", 5, 20, "shop", 0.01F);
    // The third record after the start, behind enter_level3 and level_start; the count has to
    // arrive as a double.
    EXPECT_EQ(*sdk->events[2].parameters.GetDict().at("value").GetIf<double>(), 5);
    EXPECT_TRUE(AnalyticsHelper::EndStageEvent(true, 3, 0, 3));
    EXPECT_THAT(sdk->Take(),
                ElementsAre("enter_level3|1", "level_start|Three", "spend_virtual_currency|coin|5",
                            "Tillward_Use|coin|5|20|Three|shop|0.01", "cleared_level3|1", "level_end|Three"));

    EXPECT_TRUE(AnalyticsHelper::StartStageEvent("Six", 6));
    // Starting a stage while another is open is refused, but its name is still remembered. Ending
    // stage 6 afterwards is refused as well.
    EXPECT_FALSE(AnalyticsHelper::StartStageEvent("Seven", 7));
    EXPECT_FALSE(AnalyticsHelper::EndStageEvent(true, 3, 0, 6));
    EXPECT_EQ(Profile::LastStageName(), "Seven");
    EXPECT_THAT(sdk->Take(), ElementsAre("level_start|Six"));
}

TEST_F(AnalyticsHubTest, AnAccountsDeletionHasThreeParts) {
    Start();
    AnalyticsHelper::LogAccountDeleteFailed("");
    // Of the 300 characters, three parts of 64 are sent, 192 in all, and the rest is dropped. An
    // empty reason still fills three empty parts.
    AnalyticsHelper::LogAccountDeleteSucceed(std::string(300, 'x'));
    const std::string part = "|" + std::string(64, 'x');
    EXPECT_THAT(sdk->Take(),
                ElementsAre("account_deletion|fail|||", "account_deletion|success" + part + part + part));
}

TEST_F(AnalyticsHubTest, WhatIsLoggedWhileAnIPhoneQuitsIsSentAtTheNextStart) {
    phone.device.facts.platform = engine::RuntimePlatform::IPhone;
    Start();
    engine::Application::Quit();
    // The return value is false because nothing is sent now. Named parameters, plain values and
    // the mask must all survive storage, and 0.1F must come back as 0.1.
    EXPECT_FALSE(AnalyticsHelper::LogEvent("last", ANALYTICS_TYPE::ALL,
                                           EventParameters().Add("n", 2).SetValues(EventValues{0.1F})));
    EXPECT_THAT(own->Take(), IsEmpty());

    Restart();
    Start();
    BackupHandler::AfterSceneLoad();
    // The second call finds the backup already used up, so nothing is sent twice.
    BackupHandler::AfterSceneLoad();
    EXPECT_THAT(own->Take(), ElementsAre(StartsWith("session|"), "last|2|0.1"));
    EXPECT_THAT(attribution->Take(), ElementsAre("last|2|0.1"));
}

TEST_F(AnalyticsHubTest, ADamagedBackupIsNamedAndDropped) {
    Start();
    // The name is an array where text is expected. The log gives the path to the bad part, and the
    // key is removed so that the next start does not fail on it again.
    preferences.SetString(BackupHandler::BACKUP_LOGS_OBJECT_KEY, R"([{"eventName":[]}])");
    BackupHandler::AfterSceneLoad();
    EXPECT_EQ(TimesLogged("LoadBackupLogs Failed [0].eventName"), 1);
    EXPECT_FALSE(preferences.HasKey(BackupHandler::BACKUP_LOGS_OBJECT_KEY));
}

}  // namespace
}  // namespace platform
