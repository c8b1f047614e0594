/*
 * Runs the ad manager against a scripted ad SDK: loading and showing ads, the daily count, consent
 * and age settings, and the reporting of revenue. Start brings up the platform, updates the
 * consent state and awaits the age check before it calls Run, because no ad may be requested
 * earlier. Watch and ReturnBringsInterstitial then play the user, letting loop time pass before
 * they press "Close". What a test puts into phone.ads.script applies to what the SDK does from
 * then on, so its place between the steps matters.
 */
#include "backend/services/remote_config_service.h"
#include "engine/audio/audio_pause.h"
#include "engine/core/console.h"
#include "platform/ads/mediation/ad_mob_mediation_helper.h"
#include "platform/ads/mediation/ads_start.h"
#include "platform/ads/mediation/network_adapters.h"
#include "platform/ads/promotion_log.h"
#include "platform/age/controllers.h"
#include "platform/core/platform.h"
#include "platform/time/server_time.h"
#include "platform/ump/ump_privacy_signal.h"
#include "support/platform_fixture.h"
#include "support/recording_sender.h"

namespace platform::promotion {
namespace {

using Moment = engine::AdReportTime::Moment;
using testing::Contains, testing::ElementsAre;
using enum Video::Result;

struct FlagLock final : IScreenLock {
    void Lock(const std::string&) override { isLocked = true; }
    void Unlock() override { isLocked = false; }

    bool isLocked = false;
};

class AdManagerTest : public PlatformTest {
protected:
    static AdManager& Ads() { return AdsStart::Instance().manager; }

    void Start(int mode = AdManagerMode::Video) {
        AdManager::SetScreenLock(lock);
        phone.ads.requests.clear();
        StartPlatform();
        phone.userMessaging.Update({}, [](const auto&) {});
        Ads().Initialize();
        loop.RunFor(1);
        // Initialize alone must not request ads while the age is unknown. After an earlier start a
        // result may already be there, and the check no longer applies.
        if (!age_signals::Controllers::LastResult()) EXPECT_TRUE(phone.ads.requests.empty());
        Await(age_signals::Controllers::CheckAgeAsync());
        Ads().Run(mode);
        loop.RunFor(3);
    }
    std::vector<Video::Result> Watch(double seconds) {
        results.clear();
        Ads().ShowVideo("life", [this](Video::Result result) { results.push_back(result); });
        loop.RunFor(seconds);
        phone.screens.Press("Close");
        // Leaves time for reports that come after the close. All results are collected, so
        // comparing with a single value also catches a callback that fires twice.
        loop.RunFor(5);
        // However the video ended, the screen lock and the audio pause must be released by now, or
        // the game would stay blocked or mute.
        EXPECT_FALSE(lock->isLocked || engine::AudioPause::IsSet());
        return results;
    }
    bool ReturnBringsInterstitial() {
        phone.ToggleBackground();
        phone.ToggleBackground();
        loop.RunFor(2);
        const bool isShown = phone.screens.Press("Close");
        loop.RunFor(3);
        return isShown;
    }

    std::shared_ptr<FlagLock> lock = std::make_shared<FlagLock>();
    std::vector<Video::Result> results;
};

TEST_F(AdManagerTest, EveryVideoIsAnsweredOnceAndCountedOnlyWhenWatched) {
    // seconds is the time before "Close" is pressed: an ordinary video counts after 6 and is
    // cancelled after 1. A reward reported 0.3 seconds after the close still counts, one reported
    // a full second after it comes too late. A close that is reported twice or not at all must
    // still give one answer.
    const struct {
        engine::AdScript script;
        double seconds;
        Video::Result result;
    } cases[]{{{}, 9, COMPLETE_SHOW},
              {{}, 6, COMPLETE_SHOW},
              {{.failsToShow = true}, 1, SHOW_FAILED},
              {{.closeReports = 0}, 1, COMPLETE_SHOW},
              {{.closeReports = 2}, 9, COMPLETE_SHOW},
              {{.closeDelay = 3}, 9, COMPLETE_SHOW},
              {{.reward = {Moment::AfterClose, 0.3}}, 1, COMPLETE_SHOW},
              {{.paid = {Moment::AfterClose, 0.3}}, 1, COMPLETE_SHOW},
              {{.reward = {Moment::AfterClose, 1}}, 1, USER_CANCELED},
              {{}, 1, USER_CANCELED}};
    Start();
    int watched = 0;
    for (const auto& [script, seconds, result] : cases) {
        phone.ads.script = script;
        EXPECT_THAT(Watch(seconds), ElementsAre(result)) << watched;
        watched += result == COMPLETE_SHOW;
        EXPECT_EQ(VideoLimitManager::TodayVideoExposureCount(), watched);
    }
    EXPECT_EQ(Platform::IAARewardImp(), 4);
    EXPECT_NEAR(Platform::LTV(), 0.05, 1e-6);
}

TEST_F(AdManagerTest, ThreeVideosAreReadyAndAFailedLoadIsRepeated) {
    const auto sender = RecordingSender::AddToHub();
    Start();
    EXPECT_THAT(sender->Take(),
                Contains(testing::ContainsRegex("VideoLoadResult.*\\|00:00:0[0-9]\\.[0-9]{7}")));
    // New loads now take 40 seconds and bring nothing, so the three videos in stock are used up
    // without replacement and the fourth attempt finds none.
    phone.ads.script = {.loadTime = 40, .hasFill = false};
    for (int i = 0; i < 3; ++i)
        EXPECT_THAT(Watch(6), ElementsAre(COMPLETE_SHOW));
    EXPECT_THAT(Watch(1), ElementsAre(NOT_POSSIBLE_TO_SHOW));
    // Three times Watch(6) take 11 seconds each and Watch(1) takes 6, so with these 20 it is 59
    // seconds since the script changed. A load begun after the first video has failed by then, and
    // its repetition meets the good script.
    loop.RunFor(20);
    phone.ads.script = {};
    loop.RunFor(40);
    EXPECT_TRUE(Ads().IsPossibleToShowVideo());
}

TEST_F(AdManagerTest, VideosThatHaveLainForAnHourAreReplacedAtTheReturnAndDuringALongPlay) {
    Start();
    phone.ToggleBackground();
    time.Sleep(std::chrono::hours(2));
    phone.ToggleBackground();
    loop.RunFor(3);
    // Four videos are one more than the stock of three, so the replaced stock must also be
    // refilled while it is used.
    for (int i = 0; i < 4; ++i)
        EXPECT_THAT(Watch(6), ElementsAre(COMPLETE_SHOW));
    time.Advance(std::chrono::hours(1));
    // Nobody leaves the game here, so the outdated videos have to be noticed during play and
    // loaded anew within these 63 seconds.
    loop.RunFor(63);
    EXPECT_THAT(Watch(6), ElementsAre(COMPLETE_SHOW));
}

TEST_F(AdManagerTest, ASmallDeviceOfAMinorLoadsOneChildDirectedVideo) {
    phone.device.memory.total = 1536;
    phone.device.facts.country = "BR";
    phone.ageSignals.answer = engine::AgeAnswer::Minor;
    Start();
    // One video instead of three, and the light one, because of the small memory. The age answer
    // decides the child-directed setting separately.
    ASSERT_EQ(phone.ads.requests.size(), 1u);
    EXPECT_EQ(phone.ads.requests[0].key, "video-light");
    EXPECT_EQ(phone.ads.configuration.childDirectedTreatment, true);
    UmpPrivacySignal::Publish(UsOptOutState::OptedOut);
    // An opt-out published after the start must still reach the networks. They word it in opposite
    // ways: DoNotSell becomes true while consent becomes false.
    EXPECT_TRUE(phone.ads.switches.at("Mintegral.CoppaStatus") && phone.ads.switches.at("Moloco.DoNotSell"));
    EXPECT_FALSE(phone.ads.switches.at("EngineAds.privacy.consent"));
}

TEST_F(AdManagerTest, WithoutConsentNothingIsRequestedOrPersonalised) {
    phone.device.facts.country = "DE";
    Start(AdManagerMode::All);
    // Germany requires consent and none was given, so even the mode with all kinds of ads requests
    // nothing. A request built nevertheless carries npa "1", which asks for ads that are not
    // personalised.
    EXPECT_TRUE(phone.ads.requests.empty());
    EXPECT_EQ(AdMobAdRequestFactory::Create().extras.at("npa"), "1");
}

TEST_F(AdManagerTest, ARestrictedVideoLoadsWhenAskedForAndWaitsThreeSeconds) {
    phone.ads.script.hasFill = false;
    AdManager::SetAdAllowedStatus(AdManager::AdAllowedType::RESTRICTED);
    Start();
    EXPECT_THAT(Watch(1), ElementsAre(LOAD_TIMEOUT));
    phone.ads.script = {};
    // Nothing was loaded ahead, so the 11 seconds have to cover loading on demand as well as
    // watching.
    EXPECT_THAT(Watch(11), ElementsAre(COMPLETE_SHOW));
}

TEST_F(AdManagerTest, AReturnBringsAnInterstitialOnlyInItsTime) {
    Start(AdManagerMode::All);
    EXPECT_TRUE(phone.ads.Banner());
    EXPECT_TRUE(ReturnBringsInterstitial());
    // The second return comes too soon after the first interstitial. A minute later that pause is
    // over, but SkipInterstitial(10) holds the next one back for ten more seconds.
    EXPECT_FALSE(ReturnBringsInterstitial());
    loop.RunFor(60);
    Ads().SkipInterstitial(10);
    EXPECT_FALSE(ReturnBringsInterstitial());
    loop.RunFor(10);
    EXPECT_TRUE(ReturnBringsInterstitial());
    Ads().HideBanner();
    EXPECT_FALSE(phone.ads.Banner() || lock->isLocked || engine::AudioPause::IsSet());
    Ads().BannerReload();
    loop.RunFor(60);
    EXPECT_TRUE(phone.ads.Banner());
    Watch(9);
    EXPECT_FALSE(phone.screens.Top());
}

TEST_F(AdManagerTest, RemoteSettingsOutlastARestartWithoutNetwork) {
    servers.Get<backend::RemoteConfigService>().SetValue(
        "all", "promotion",
        R"({"rewardDailyLimit": 3, "interstitialBlockedCountries": ["US"],
            "interstitialZones": [{"Name": "shop", "When": 2, "Interval": 5}]})");
    Start(AdManagerMode::All);
    Restart();
    // Offline, the settings can come only from what the first run has stored.
    phone.device.SetOnline(false);
    Start(AdManagerMode::All);
    EXPECT_EQ(Ads().RewardDailyLimit(), 3);
    EXPECT_TRUE(Ads().IsDeviceCountryBlockedInterstitial());
    EXPECT_TRUE(AdManager::Config()->IsMatchCondition("shop", false));
}

TEST_F(AdManagerTest, TheDailyCountOutlastsARestartAndEndsWithTheServersDay) {
    Start();
    EXPECT_THAT(Watch(6), ElementsAre(COMPLETE_SHOW));
    VideoLimitManager::SetTodayVideoExposureCount(10);
    Restart();
    Start();
    // Without a valid server time there would be only the device's clock to go by, and the next
    // step moves that clock.
    ASSERT_TRUE(loop.RunUntil([] { return ServerTime::Instance().IsValidServerTime(); }));
    // Setting the device's clock two days ahead must not clear the count. The twelve hours slept
    // afterwards really pass, and they carry the server's clock into its next day.
    time.SetUtcNow(engine::Clock::UtcNow() + std::chrono::days(2));
    EXPECT_TRUE(VideoLimitManager::IsAdExposureLimitReached());
    time.Sleep(std::chrono::hours(12));
    EXPECT_FALSE(VideoLimitManager::IsAdExposureLimitReached());
}

TEST_F(AdManagerTest, APaidEventReachesAttributionAndTheEventLog) {
    const auto sender = RecordingSender::AddToHub();
    Start();
    // Drops the calls made during the start, so that what is counted below belongs to the video.
    phone.attribution.TakeCalls();
    Watch(9);
    EXPECT_THAT(sender->Take(), testing::Contains(testing::StartsWith("ILRD_ADMOB|ilrd|")).Times(1));
    EXPECT_THAT(phone.attribution.TakeCalls(),
                testing::Contains(testing::StartsWith("LogAdRevenue")).Times(1));
}

TEST_F(AdManagerTest, LimitedDataUseIsTriedAgainAfterAFailure) {
    phone.socialAdSdk.SetFault(engine::PhoneFault::Error);
    AdSettingSender::Send();
    phone.socialAdSdk.SetFault(engine::PhoneFault::None);
    AdSettingSender::Send();
    AdSettingSender::Send();
    // Three sends make two calls: the first fails, the second repeats it, and after that success
    // the third has nothing left to send.
    EXPECT_EQ(phone.socialAdSdk.TakeCalls().size(), 2u);
}

TEST_F(AdManagerTest, ADamagedConfigurationIsNamedWithItsPlace) {
    EXPECT_FALSE(Configuration::LoadFromJson(
        R"({"order": [{"adNetwork": "a", "adType": "video", "placementID": [], "primaryKey": "k"}]})"));
    // The log has to give the full path with the index in the array, so that the faulty entry can
    // be found in a long configuration.
    EXPECT_EQ(TimesLogged("adconfig.order[0].adType"), 1);
}

TEST_F(AdManagerTest, AnErrorOfTheAdsReachesItsHookButNoCrashReport) {
    std::vector<std::string> hooked;
    std::vector<engine::ConsoleEntry> kinds;
    PromotionLog::Instance().LogErrorAction = [&](const std::string& message) { hooked.push_back(message); };
    const auto listening =
        engine::Console::Listen([&](auto kind, std::string_view) { kinds.push_back(kind); });
    PromotionLog::Warning("slow");
    PromotionLog::Error("no fill");
    EXPECT_THAT(hooked, ElementsAre("no fill"));
    // The error too reaches the console as a warning, because an error entry there would lead to a
    // crash report. The hook still tells the two apart and receives the error alone.
    EXPECT_THAT(kinds, ElementsAre(engine::ConsoleEntry::Warning, engine::ConsoleEntry::Warning));
}

}  // namespace

}  // namespace platform::promotion
