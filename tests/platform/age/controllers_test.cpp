/*
 * Runs the age check end to end on a simulated phone. A test sets the phone's country and the
 * answer its store will give, calls Start, and then reads the controllers' last result, the model
 * and the recorded analytics. The phone is mostly prepared before Start, so its settings have to
 * survive the Restart inside. Waiting is measured on the test's own loop, which RunFor moves
 * forward.
 */
#include "platform/age/controllers.h"

#include "platform/age/android_native_wait.h"
#include "platform/age/model.h"
#include "platform/core/platform_context.h"
#include "platform/tasks/task_runner.h"
#include "support/platform_fixture.h"
#include "support/recording_sender.h"

namespace platform::age_signals {
namespace {

using engine::AgeAnswer;
using testing::ElementsAre;
using Change = SignificantChangeStatus;

class AgeCheckTest : public PlatformTest {
protected:
    // Each call puts a new recorder in place of the last one, so Take returns only records made
    // since the latest Start. The recorder joins the hub before AutoStart and therefore also hears
    // what the controllers report while starting.
    void Start() {
        Restart();
        TaskRunner::Instance();
        analytics = RecordingSender::AddToHub();
        Controllers::AutoStart();
    }
    // How long it took.
    double Check() {
        const double before = loop.Time();
        Await(Controllers::CheckAgeAsync());
        return loop.Time() - before;
    }
    void BeIPhone() { phone.device.facts.platform = engine::RuntimePlatform::IPhone; }

    std::shared_ptr<RecordingSender> analytics;
};

TEST_F(AgeCheckTest, OnlyASupervisedMinorUnderALawIsRestricted) {
    const struct {
        const char* country;
        AgeAnswer answer;
        // Zero also stands for an expected "false" in the result's second field: 34 and 61 give
        // true there, 0 gives false. The rows "br" and "BR" both expect 61, so the case of the
        // country code must not matter.
        int restrictions;
        Change change = Change::Ok;
    } cases[] = {{"US", AgeAnswer::Adult, 0},
                 {"US", AgeAnswer::Minor, 34},
                 {"br", AgeAnswer::Minor, 61},
                 {"DE", AgeAnswer::Minor, 0},
                 {"US", AgeAnswer::Unshared, 0},
                 {"US", AgeAnswer::Error, 0},
                 {"US", AgeAnswer::Pending, 34, Change::Pending},
                 {"BR", AgeAnswer::Denied, 61, Change::Denied},
                 {"BR", AgeAnswer::NotGranted, 61, Change::NotGranted}};
    for (const bool isIPhone : {false, true}) {
        if (isIPhone) BeIPhone();
        for (const auto& [country, answer, restrictions, change] : cases) {
            phone.device.facts.country = country;
            phone.ageSignals.answer = answer;
            Start();
            EXPECT_LT(Check(), 0.1);
            // The same answer is judged differently by platform: Pending in the US keeps its 34
            // restrictions on both, but the change status is Pending on Android and Ok on an
            // iPhone.
            const AgeCheckResult expected{true, restrictions != 0, Restrictions(restrictions),
                                          isIPhone ? Change::Ok : change};
            EXPECT_EQ(Controllers::LastResult()->ToString(), expected.ToString()) << country << isIPhone;
        }
    }
    // One record remains from eighteen runs because the recorder is replaced each time; this one
    // belongs to the last row, BR on an iPhone.
    EXPECT_THAT(analytics->Take(), ElementsAre("AgeSignals|OnSupervised|BothTarget|BR"));
}

TEST_F(AgeCheckTest, TheStoreGetsItsTimeAndALateAnswerChangesNoResult) {
    phone.ageSignals.answer = AgeAnswer::Late;
    Start();
    EXPECT_NEAR(Check(), 5, 0.05);
    loop.RunFor(6);
    // The late answer still reaches the model, but the check ended at 5 seconds and its result is
    // not worked out again.
    EXPECT_TRUE(Model::IsSupervised());
    EXPECT_FALSE(Controllers::IsMinor());

    phone.ageSignals.answer = AgeAnswer::Held;
    Start();
    const engine::Task<> checking = Controllers::CheckAgeAsync();
    loop.RunFor(59.9);
    EXPECT_FALSE(checking.IsDone());
    // 59.9 and 0.2 seconds pass the 60 second mark, where the check gives up and settles for the
    // adult result.
    loop.RunFor(0.2);
    EXPECT_EQ(Controllers::LastResult(), AgeCheckResult::Adult());
}

TEST(AndroidNativeWaitTimerTest, LongFramesCountLittleAndAFinishedRequestRenewsTheTime) {
    using enum AndroidNativeWaitTimer::Phase;
    // Taking 0.15 as the limit and 0.1 as the most a frame may add, the first two-second frame
    // leaves 0.1. The second would make 0.2, but the finished count rises from 0 to 1 and the time
    // starts anew at 0.1. The third reaches 0.2 and ends the wait.
    AndroidNativeWaitTimer timer(0, 0.15, 60, 0.1);
    EXPECT_FALSE(timer.Advance(2, Native, 0));
    EXPECT_FALSE(timer.Advance(2, Native, 1));
    EXPECT_TRUE(timer.Advance(2, Native, 1));
}

TEST_F(AgeCheckTest, WithoutThePluginOnlyTargetedAdsAreRestrictedAndListenersHearItOnce) {
    phone.ageSignals.hasMethods = false;
    Start();
    EXPECT_TRUE(Controllers::IsMinor());
    EXPECT_FALSE(Controllers::IsRestricted(Restrictions::Chat));
    int calls = 0;
    const auto failing = Controllers::OnAgeChecked().Add([&](const AgeCheckResult&) {
        ++calls;
        // A listener that throws must not spoil the check: the result is still stored, and the
        // second check does not call it again.
        throw std::runtime_error("no");
    });
    Check();
    Check();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(Controllers::LastResult(), AgeCheckResult::Fallback());
}

TEST_F(AgeCheckTest, TheOtherAndroidStoreIsAskedItsOwnWay) {
    ConfigurationTable table;
    table.storeType = StoreType::AmazonStore;
    Start();
    // Set after AutoStart, so the store may not be chosen before the check itself begins.
    PlatformContext::SetConfigurationTable(table);
    phone.ageSignals.answer = AgeAnswer::Asks;
    const engine::Task<> checking = Controllers::CheckAgeAsync();
    // An open question to the user is not cut short: the screen must still be there after 100
    // seconds, well past the 5 and 60 second limits above.
    loop.RunFor(100);
    ASSERT_TRUE(phone.screens.Press("Share"));
    loop.RunFor(0.1);
    EXPECT_TRUE(Controllers::IsRestricted(Restrictions::AttPrompt));
    EXPECT_THAT(phone.ageSignals.TakeCalls(),
                ElementsAre("checkAgeSignalsAmazon /getUserAgeData amzn_appstore"));
}

TEST_F(AgeCheckTest, AnIPhoneRetriesThreeTimesAndSurvivesBrokenMessages) {
    BeIPhone();
    phone.ageSignals.answer = AgeAnswer::Minor;
    // One request and three retries make four attempts, about a second apart. With 3 busy replies
    // the fourth attempt gets the answer; with 4 none does.
    for (const int busy : {3, 4}) {
        phone.ageSignals.busyRequests = busy;
        Start();
        EXPECT_NEAR(Check(), 3, 0.1);
        EXPECT_EQ(Controllers::IsMinor(), busy == 3);
    }
    for (const char* broken : {"", "{", R"({"lowerBound":[18]})"}) {
        // Without this, the second and third messages could pass on the reason left by the first.
        Model::Verified();
        phone.ageSignals.Send("ResponseAgeRange", broken);
        EXPECT_EQ(Model::UnknownReason(), AgeSignalUnknownReason::Other) << broken;
    }
}

TEST_F(AgeCheckTest, AChangeWaitsForAParentAcrossARestart) {
    BeIPhone();
    const auto report = [&](const char* answer) {
        Controllers::ReportChange("chat", "Teams can chat");
        EXPECT_TRUE(phone.screens.Press(answer));
    };
    Start();
    report("Later");
    Start();
    // The message lacks its closing brace, so it must leave the stored Pending as it is.
    phone.ageSignals.Send("ResponseSignificantChange", R"({"status":"approval")");
    EXPECT_EQ(Controllers::SignificantChange(), Change::Pending);
    report("Decline");
    EXPECT_THAT(analytics->Take(), ElementsAre("AgeSignals|SignificantChangeGated|Denied"));
    ASSERT_TRUE(phone.screens.Press("OK"));
    // Declining a second time shows no further notice, unlike the first time, when "OK" had to be
    // pressed.
    report("Decline");
    EXPECT_FALSE(phone.screens.Top());
    report("Approve");
    Start();
    Controllers::ReportChange("chat", "Teams can chat");
    EXPECT_FALSE(Controllers::RequiresSignificantChangeConsent());

    // A stored "0" does not count as an approval, so consent is asked for again after the restart.
    preferences.SetString("AgeSignals.SignificantChange.Decision", "0");
    Start();
    EXPECT_TRUE(Controllers::RequiresSignificantChangeConsent());
}

}  // namespace
}  // namespace platform::age_signals
