/*
 * Starts Firebase against a simulated phone and checks what happens to calls, consent, tokens and
 * messages before, during and after the start. Tests first set the phone, the store and the
 * preferences, then call Launch, which subscribes to tokens and runs the start to its end. Calls
 * made earlier wait in a bounded queue until the start has succeeded. Restart stands for a new run
 * of the app, and preferences carry over, which is how the once-a-day and once-per-install rules
 * can be tested.
 */
#include "platform/mobile_sdk/firebase_initializer.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/profile/profile.h"
#include "support/platform_fixture.h"

#include <thread>

namespace platform {
namespace {

using engine::ConsentStatus;
using engine::PhoneFault;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using Sdk = FirebaseInitializer;

constexpr const char* notifications = "android.permission.POST_NOTIFICATIONS";

class FirebaseInitializerTest : public PlatformTest {
protected:
    // Permission is granted beforehand so that no dialog opens in tests about other things.
    FirebaseInitializerTest() { phone.permissions.Set(notifications, engine::PermissionState::Granted); }

    void Launch() {
        // Clearing and subscribing come before BeforeSceneLoad, so tokens that arrive during the
        // start are counted, and only those of this run.
        tokens.clear();
        hearingTokens =
            Sdk::OnTokenReceived().Add([this](const std::string& token) { tokens.push_back(token); });
        Sdk::BeforeSceneLoad();
        StartPlatform();
        loop.RunFor(1);
    }
    static void BuildFor(StoreType store) {
        // Changes a copy and sets it as a whole; the other settings stay as they were.
        ConfigurationTable table = *PlatformContext::ConfigurationTable();
        table.storeType = store;
        PlatformContext::SetConfigurationTable(table);
    }
    // The name is captured by value because the function may run long after the caller's string is
    // gone.
    std::function<void()> Noting(std::string name) {
        return [this, name] { calls.push_back(name); };
    }

    std::vector<std::string> calls, tokens;
    engine::Subscription hearingTokens;
};

// The expected order shows the rules of the queue. The level reads "7" although it was set after
// the call that reads it, since user properties go first. The exception costs only its own call.
// "inner" comes before "last" because a call made while the queue is being emptied runs at once.
TEST_F(FirebaseInitializerTest, EarlyCallsRunInOrderAfterTheUserPropertiesWhateverOneOfThemDoes) {
    Profile::KeepLocalLogOn();
    Sdk::InvokeWithInitSafety([this] { calls.push_back(phone.sdkAnalytics.userProperties["level"]); });
    Sdk::InvokeWithInitSafety([] { throw std::runtime_error("broken call"); });
    Sdk::InvokeWithInitSafety([this] { Sdk::InvokeWithInitSafety(Noting("inner")); });
    Sdk::InvokeWithInitSafety(Noting("last"));
    Sdk::SetUserPropertyWithInitSafety("level", "7");
    // SafeInvoke doesn't wait: before the start the call is dropped, so "too early" never shows
    // up.
    Sdk::SafeInvoke(Noting("too early"));
    Launch();
    Sdk::InvokeWithInitSafety(Noting("later"));

    EXPECT_THAT(calls, ElementsAre("7", "inner", "last", "later"));
    EXPECT_EQ(TimesLogged("broken call"), 1);
    EXPECT_EQ(phone.sdkAnalytics.userId, Profile::VID());
}

// On Google's store both the dependency status and the start itself must be good. On Apple's the
// status isn't decisive, as Unavailable is still usable. The Windows store never starts Firebase,
// even with everything available.
TEST_F(FirebaseInitializerTest, TheStoreAndTheCheckDecideWhetherAnyCallRuns) {
    using enum engine::DependencyStatus;
    const struct {
        StoreType store;
        engine::DependencyStatus status;
        PhoneFault fault;
        bool isUsable;
    } cases[] = {{StoreType::AmazonStore, Available, PhoneFault::None, true},
                 {StoreType::GoogleStore, UpdateRequired, PhoneFault::None, false},
                 {StoreType::GoogleStore, Available, PhoneFault::Error, false},
                 {StoreType::AppleStore, Unavailable, PhoneFault::None, true},
                 {StoreType::WindowsStore, Available, PhoneFault::None, false}};
    for (const auto& [store, status, fault, isUsable] : cases) {
        SCOPED_TRACE(static_cast<int>(store));
        // The phone and store are set up between Restart and Launch, so that each case begins as a
        // fresh run and the start sees its values.
        Restart();
        calls.clear();
        BuildFor(store);
        phone.sdk.status = status;
        phone.sdk.SetFault(fault);
        Sdk::InvokeWithInitSafety(Noting("before"));
        Launch();
        Sdk::InvokeWithInitSafety(Noting("after"));
        // A check that ends badly is finished all the same; whoever waits for it must not wait
        // forever.
        EXPECT_TRUE(Sdk::FinishedCheckFirebase());
        EXPECT_EQ(Sdk::CheckAndFixedFirebase(), isUsable);
        // If usable, the queued and the direct call both run. If not, the queued one is discarded
        // and the later one is ignored.
        EXPECT_THAT(calls, SizeIs(isUsable ? 2 : 0));
    }
}

TEST_F(FirebaseInitializerTest, OnlySoManyCallsWaitForTheStart) {
    // The 50 calls beyond the limit are the ones dropped: "0" is still first. The warning comes
    // once, not 50 times.
    for (size_t i = 0; i < Sdk::mostWaitingCalls + 50; ++i)
        Sdk::InvokeWithInitSafety(Noting(std::to_string(i)));
    Launch();
    ASSERT_THAT(calls, SizeIs(Sdk::mostWaitingCalls));
    EXPECT_EQ(calls.front(), "0");
    EXPECT_EQ(TimesLogged("too many calls wait"), 1);
}

TEST_F(FirebaseInitializerTest, TheConsentFormsResultSetsAllFourModesEvenAfterAFailedStart) {
    const auto all = [](ConsentStatus status) {
        return testing::AllOf(SizeIs(4), testing::Each(testing::Pair(testing::_, status)));
    };
    // The start fails in this test, yet consent must still reach the SDK once it has been tried.
    // Before Launch an answer has no effect on the phone.
    phone.sdk.SetFault(PhoneFault::Error);
    Sdk::OnChangeConsent({UmpStatusType::Agreed});
    EXPECT_THAT(phone.sdkAnalytics.consent, IsEmpty());
    Launch();
    Sdk::OnChangeConsent({UmpStatusType::Obtained});
    EXPECT_THAT(phone.sdkAnalytics.consent, all(ConsentStatus::Granted));
    // A form that couldn't be loaded counts as a refusal, and it overrides the consent given just
    // before.
    Sdk::OnChangeConsent({UmpStatusType::LoadError});
    EXPECT_THAT(phone.sdkAnalytics.consent, all(ConsentStatus::Denied));
}

TEST_F(FirebaseInitializerTest, WhereConsentIsNeededCollectionFollowsTheLatestAnswer) {
    // Germany is a country where consent is needed, so collection begins switched off.
    phone.device.facts.country = "DE";
    const auto state = [this] {
        // The default of -1 tells a preference that was never written from a stored 0. Both values
        // are compared together because they must change in the same step.
        return std::pair(phone.sdkAnalytics.isCollecting,
                         preferences.GetInt("firebase_early_init_allowed", -1));
    };
    Launch();
    EXPECT_EQ(state(), std::pair(false, 0));
    Platform::SetTOSAgreed(true);
    EXPECT_EQ(state(), std::pair(true, 1));
    // Withdrawing consent for targeted ads stops collection even though the terms remain accepted.
    Platform::SetTargetingAdsAgreed(false);
    EXPECT_EQ(state(), std::pair(false, 0));
}

TEST_F(FirebaseInitializerTest, TheNotificationPermissionIsAskedForOncePerInstallFromLevel33) {
    phone.permissions.Set(notifications, engine::PermissionState::MayAsk);
    // Android asks for this permission at run time only from API level 33. The launch on 32 shows
    // no dialog and must not use up the one question either.
    phone.device.facts.apiLevel = 32;
    Launch();
    EXPECT_FALSE(phone.screens.Top());

    Restart();
    phone.device.facts.apiLevel = 33;
    Launch();
    ASSERT_TRUE(phone.screens.Top());
    phone.screens.Press("Don't allow");
    loop.RunFor(1);

    Restart();
    Launch();
    // The earlier refusal came in another run, so the fact that the question was asked has to be
    // stored.
    EXPECT_FALSE(phone.screens.Top());
}

TEST_F(FirebaseInitializerTest, TheTokenIsAskedForOnceADayAndNeverLogged) {
    Profile::KeepLocalLogOn();
    Launch();
    // The first run hears two tokens: one from the registration and one from the daily request,
    // which is due because no date is stored.
    ASSERT_THAT(tokens, SizeIs(2));
    EXPECT_EQ(Sdk::FirebaseDeviceToken(), tokens[0]);
    EXPECT_EQ(TimesLogged("OnFIRTokenReceived::devicetoken:"), 1);
    // Sixteen characters are enough to notice a token that is logged in part; the log line itself
    // still appears.
    EXPECT_EQ(TimesLogged(tokens[0].substr(0, 16)), 0);
    EXPECT_EQ(preferences.GetString("firebase_devicetoken_senddate"), "2025-03-01 00:00:00");

    // What counts is whether the stored day differs from today, 1 March. A date in the future
    // therefore also leads to a request, so a clock once set wrong doesn't block it for long. Text
    // that is no date does the same.
    for (const auto& [sent, asks] : {std::pair("2025-03-01 00:00:00", false),
                                     {"2025-02-28 00:00:00", true},
                                     {"2025-03-03 00:00:00", true},
                                     {"never", true}}) {
        Restart();
        preferences.SetString("firebase_devicetoken_senddate", sent);
        Launch();
        EXPECT_THAT(tokens, SizeIs(asks ? 2 : 1)) << sent;
    }
}

TEST_F(FirebaseInitializerTest, AFailedRegistrationIsMadeUpForAtTheNextStart) {
    Profile::KeepLocalLogOn();
    phone.sdkMessaging.SetFault(PhoneFault::Error);
    Launch();
    // Messaging can fail while Firebase as a whole remains usable.
    EXPECT_TRUE(Sdk::CheckAndFixedFirebase());
    EXPECT_THAT(tokens, IsEmpty());
    EXPECT_EQ(TimesLogged("SendDeviceTokenDaily.GetTokenAsync failed"), 1);

    Restart();
    phone.sdkMessaging.SetFault(PhoneFault::None);
    Launch();
    // Two tokens mean that the daily request ran too. Had the failed attempt stored today's date,
    // only one would arrive.
    EXPECT_THAT(tokens, SizeIs(2));
}

TEST_F(FirebaseInitializerTest, EachMessageArrivesOnceAndOnTheMainThread) {
    const auto mainThread = std::this_thread::get_id();
    const auto hearing = Sdk::OnMessageReceived().Add([&](const FirebaseMessageArgs& message) {
        EXPECT_EQ(std::this_thread::get_id(), mainThread);
        calls.push_back(message.NotificationTitle + "/" + message.Data.at("id"));
    });
    // Delivered before the start, this message has to be kept until messaging is set up.
    phone.sdkMessaging.Deliver({{{"At launch", "body"}}, {{"id", "1"}}});
    // With the automatic question off, messages wait until ShowPushPermission is called; Launch
    // alone brings none.
    Platform::SetAutoPushPermission(false);
    Launch();
    EXPECT_THAT(calls, IsEmpty());

    Platform::ShowPushPermission();
    // The second call must not subscribe again, or the messages would arrive twice.
    Platform::ShowPushPermission();
    loop.RunFor(0.1);
    // The message comes in on another thread, which has ended before the loop runs. The handler
    // can thus only be called from the loop, on the main thread. Without a notification the title
    // is empty, hence "/2".
    std::thread([this] { phone.sdkMessaging.Deliver({.data = {{"id", "2"}}}); }).join();
    loop.RunFor(0.1);
    EXPECT_THAT(calls, ElementsAre("At launch/1", "/2"));
}

TEST_F(FirebaseInitializerTest, ATextIsCutIntoPiecesOfWhichTheLastMayBeEmpty) {
    // Six characters in pieces of three leave nothing over, and that rest is still returned as an
    // empty piece. With five the rest is "de".
    EXPECT_THAT(AnalyticsHelper::SplitStrByPartLen("abcdef", 3), ElementsAre("abc", "def", ""));
    EXPECT_THAT(AnalyticsHelper::SplitStrByPartLen("abcde", 3), ElementsAre("abc", "de"));
}

}  // namespace
}  // namespace platform
