/*
 * Runs the consent and privacy flows on a simulated phone. Start boots the game in a given
 * country, a flow begins as a task, and the test then presses a button on the form or awaits the
 * end that a fault brings. What the phone has stored survives another Start, which lets the tests
 * tell a remembered answer from a new one.
 */
#include "platform/ump/ump_helper.h"

#include "platform/age/controllers.h"
#include "platform/tasks/task_runner.h"
#include "platform/ump/ad_mob_ump_consent.h"
#include "platform/ump/cmp_data_access.h"
#include "platform/ump/facebook_initializer.h"
#include "platform/ump/us_opt_out_logger.h"
#include "support/platform_fixture.h"
#include "support/recording_sender.h"

namespace platform {
namespace {

using testing::ElementsAre;
using enum UmpStatusType;

class UmpTest : public PlatformTest {
protected:
    // The country is set before Restart so that the new run finds it. The recorder joins before
    // the logger starts, so it misses nothing, and the age check is finished before a test asks
    // for consent.
    void Start(const std::string& country) {
        phone.device.facts.country = country;
        Restart();
        TaskRunner::Instance();
        analytics = RecordingSender::AddToHub();
        UmpHelper::SetUmpConsent(std::make_shared<AdMobUmpConsent>());
        AdMobUmpConsent::Load();
        UsOptOutLogger::AfterSceneLoad();
        age_signals::Controllers::AutoStart();
        Await(age_signals::Controllers::CheckAgeAsync());
    }
    // The player takes his time.
    UmpStatusType Answer(engine::Task<UmpResult> asking, const char* button) {
        // An open form has no short time limit: after 30 seconds it must still be there and take
        // the answer.
        loop.RunFor(30);
        EXPECT_TRUE(phone.screens.Press(button));
        return Await(std::move(asking)).status;
    }

    std::shared_ptr<RecordingSender> analytics;
};

TEST_F(UmpTest, ARefusalGetsPastAFailingListenerAndCanBeReversedOnAnIPhoneToo) {
    phone.device.facts.platform = engine::RuntimePlatform::IPhone;
    Start("DE");
    const auto failing =
        UmpHelper::OnChangeConsent().Add([](const UmpResult&) { throw std::runtime_error("no"); });
    EXPECT_EQ(Answer(UmpHelper::ShowConsent(), "Do not consent"), Rejected);
    EXPECT_FALSE(UmpHelper::IsUsPrivacyOptionsRequired());
    Start("DE");
    // Obtained says that an answer exists, not that it was a yes: the refusal is remembered and no
    // button is pressed. ShowConsentAgain does bring the form back.
    EXPECT_EQ(Await(UmpHelper::ShowConsent()).status, Obtained);
    EXPECT_EQ(Answer(UmpHelper::ShowConsentAgain(), "Consent"), Agreed);
    EXPECT_TRUE(CMPDataAccess::IsAgreed());
}

TEST_F(UmpTest, EachFailureEndsWithItsStatus) {
    // After the fault come the status of the first request and that of the repeated one. The
    // silent cases must end by themselves. A form that fails to load is a LoadError at first, but
    // a ShowError when asked for again.
    const std::tuple<const char*, UmpStatusType, UmpStatusType> cases[] = {
        {"consent.Update", UpdateError, UpdateError}, {"consent.Update:silent", UpdateError, UpdateError},
        {"consent.LoadForm", LoadError, ShowError},   {"consent.LoadForm:silent", UpdateError, UpdateError},
        {"consent.ShowForm", ShowError, ShowError},   {"consent.ShowForm:silent", ShowError, ShowError}};
    for (const auto& [fault, atStart, again] : cases) {
        phone.SetFault(fault);
        Start("DE");
        EXPECT_EQ(Await(UmpHelper::ShowConsent()).status, atStart) << fault;
        EXPECT_EQ(Await(UmpHelper::ShowConsentAgain()).status, again) << fault;
    }
}

TEST_F(UmpTest, EachChangeOfTheOptOutIsLoggedOnceOnEitherSystem) {
    for (const auto system : {engine::RuntimePlatform::Android, engine::RuntimePlatform::IPhone}) {
        phone.device.facts.platform = system;
        engine::Preferences::Current().DeleteAll();
        Start("US");
        EXPECT_EQ(Await(UmpHelper::ShowConsent()).status, NotRequired);
        // Three presses make two changes, as the second "Opt out" alters nothing. After the second
        // Start the state is remembered and not logged anew.
        for (const char* button : {"Opt out", "Opt out", "Allow"})
            Answer(UmpHelper::ShowPrivacyOptionsAsync(), button);
        EXPECT_THAT(analytics->Take(),
                    ElementsAre("qorvi_us_optout|opted_out", "qorvi_us_optout|not_opted_out"));
        Start("US");
        EXPECT_EQ(UmpPrivacySignal::UsOptOut(), UsOptOutState::NotOptedOut);
        EXPECT_THAT(analytics->Take(), ElementsAre());
    }
}

TEST_F(UmpTest, AHandlerThatComesDuringAPublicationHearsItOnce) {
    int heard = 0;
    // It lives outside the handler, so the subscription made in there outlasts the call. The same
    // state published twice is heard once, although the first handler throws.
    engine::Subscription second;
    const auto first = UmpPrivacySignal::OnUsOptOutChanged([&](UsOptOutState) {
        second = UmpPrivacySignal::OnUsOptOutChanged([&](UsOptOutState) { ++heard; });
        throw std::runtime_error("no");
    });
    UmpPrivacySignal::Publish(UsOptOutState::OptedOut);
    UmpPrivacySignal::Publish(UsOptOutState::OptedOut);
    EXPECT_EQ(heard, 1);
}

TEST_F(UmpTest, WhatCannotBeReadIsNamedAndIsNoConsent) {
    EXPECT_THAT(CMPDataAccess::GetHumanReadableTCString(),
                testing::HasSubstr("gdprApplies: -1\nIABTCF_PublisherCC: AA\n"));
    // The consents are stored as a number where text belongs, and the GPP text can't be read. Both
    // count as no answer, and each is named once in the log.
    phone.sharedPreferences.Put("IABTCF_PurposeConsents", 1);
    phone.sharedPreferences.Put("IABGPP_HDR_GppString", "DBABL~BVQqAAAAAgx");
    Start("US");
    EXPECT_FALSE(CMPDataAccess::IsAgreedReadFromPurposeConsent());
    EXPECT_EQ(UmpPrivacySignal::UsOptOut(), UsOptOutState::Unknown);
    EXPECT_EQ(TimesLogged("IABTCF_PurposeConsents: "), 1);
    EXPECT_EQ(TimesLogged("UnknownGpp=[DBABL~BVQqAAAAAgx]"), 1);
}

TEST_F(UmpTest, LimitedDataUseIsSetOnceWhenTheSdkIsReady) {
    for (int run = 0; run < 2; ++run) {
        Restart();
        FacebookInitializer::BeforeSceneLoad();
        loop.RunFor(1);
        FacebookInitializer::Initialize();
        loop.RunFrame();
    }
    // One list covers both runs: Init and the options appear once, and just ActivateApp is
    // repeated after the restart.
    EXPECT_THAT(phone.socialSdk.TakeCalls(),
                ElementsAre("Init", "ActivateApp", "SetDataProcessingOptions [LDU] [0 0]", "ActivateApp"));
}

}  // namespace
}  // namespace platform
