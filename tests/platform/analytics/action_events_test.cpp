/*
 * Checks how running totals turn into analytics events. Values go into the event manager or a
 * single event, which sends a record when a threshold is reached and remembers it in the
 * preferences, so that a restart does not send it again. Two recorders listen: own also sees the
 * running totals of the catalogue's events, while attribution gets the threshold records. Time is
 * moved by hand, because day limits and play time depend on the clock.
 */
#include "engine/core/application.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/action_events/play_time_events.h"
#include "platform/profile/profile.h"
#include "support/platform_fixture.h"
#include "support/recording_sender.h"

namespace platform {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

class ActionEventsTest : public PlatformTest {
protected:
    ActionEventsTest() { Begin(); }
    // The pause flag is static and would otherwise leak from a test that ended while paused into
    // the next one.
    ~ActionEventsTest() override { engine::Application::SetPaused(false); }

    void Begin() {
        ApplicationEventHelper::Initialize();
        own = RecordingSender::AddToHub(ANALYTICS_TYPE::QUIVEL);
        attribution = RecordingSender::AddToHub(ANALYTICS_TYPE::APPSFLYER);
    }
    static void StartCatalogue() {
        RegisterActionEvents();
        ActionEventManager::BeforeSceneLoad();
    }
    // Simulates a new launch of the same install: preferences stay, while the recorders are new
    // and hold nothing from the run before.
    void StartAgain() {
        Restart();
        Begin();
        StartCatalogue();
    }
    // Without running all its frames.
    void Play(engine::TimeSpan span) {
        // The clock jumps by the whole span at once; the short run of the loop afterwards lets the
        // code under test notice it.
        time.Advance(span);
        loop.RunFor(1.1);
    }

    std::shared_ptr<RecordingSender> own, attribution;
};

// With thresholds 1, 5 and 10, the value 7 sends both 1 and 5 under Interpolation, only the
// nearest lower one, 5, under FitToAllowedPostfix, and nothing under Exact. Plain sends its bare
// key for 7, 10 and 12; the repeated 7 and the lower 3 are no growth and send nothing.
TEST_F(ActionEventsTest, EachRuleChoosesItsThresholds) {
    const std::pair<SendRule, std::vector<std::string>> cases[] = {
        {SendRule::Interpolation, {"K1_1|1", "K1_5|1", "K1_10|1"}},
        {SendRule::FitToAllowedPostfix, {"K2_5|1", "K2_10|1"}},
        {SendRule::Exact, {"K3_10|1"}},
        {SendRule::Plain, {"K0|1", "K0|1", "K0|1"}}};
    for (const auto& [rule, sent] : cases) {
        // The rule's number is part of the key, which keeps the stored progress of the four events
        // apart.
        ActionEventBase event({.key = "K" + std::to_string(static_cast<int>(rule)),
                               .sendRule = rule,
                               .allowedPostfixes = {1, 5, 10}});
        for (const int value : {7, 7, 3, 10, 12})
            event.SetValue(value);
        EXPECT_THAT(attribution->Take(), ElementsAreArray(sent));
    }
}

TEST_F(ActionEventsTest, AThresholdIsSentOncePerInstall) {
    StartCatalogue();
    ActionEventManager::AddValue("AEO_CONT", 2);
    // A negative amount is ignored and so is an unknown key: the total stays 2, and adding 1 after
    // the restart gives 3.
    ActionEventManager::AddValue("AEO_CONT", -1);
    ActionEventManager::AddValue("AEO_NOTHING", 1);
    EXPECT_THAT(own->Take(), ElementsAre("AEO_CONT_CV30|1", "AEO_CONT|2", "AEO_CONT_1|1", "AEO_CONT_2|1"));

    StartAgain();
    ActionEventManager::AddValue("AEO_CONT", 1);
    EXPECT_THAT(own->Take(), ElementsAre("AEO_CONT|3", "AEO_CONT_3|1"));
}

TEST_F(ActionEventsTest, AfterTheFirstDayNoBoundaryFiresAndLevelsGoOnFromTheStoredThreshold) {
    StartCatalogue();
    // Written straight to the preferences and picked up after StartAgain. Going from 160 to 246
    // then sends only the 200 threshold and none of the lower ones.
    preferences.SetInt("AEO_LEVEL_SendValue", 160);
    // A full day after the install the CV30 record is no longer sent, though the ordinary
    // threshold still is.
    time.Advance(24h);
    ActionEventManager::AddValue("AEO_INADS", 1);
    EXPECT_THAT(attribution->Take(), ElementsAre("AEO_INADS_1|1"));

    StartAgain();
    ActionEventManager::SetValue("AEO_LEVEL", 246);
    Play(5min);
    EXPECT_THAT(attribution->Take(), ElementsAre("AEO_LEVEL_200|1"));
}

TEST_F(ActionEventsTest, PricesCountInHundredths) {
    StartCatalogue();
    auto& gains = *ActionEventManager::GetActionEvent<CoinPriceEvent>("AEO_GETC");
    // 4.999 is cut to 499 hundredths; rounding to 500 would reach the 500 threshold one price too
    // early. NaN adds nothing, and 0.5 then brings the total to 549.
    gains.AddPrice(4.999F);
    gains.AddPrice(std::numeric_limits<float>::quiet_NaN());
    gains.AddPrice(0.5F);
    ActionEventManager::GetActionEvent<PurchaseEvent>("AEO_PURCHASE")->AddPrice(0.99F);
    EXPECT_THAT(own->Take(), ElementsAre("AEO_GETC|499", "AEO_GETC_CV30|1", "AEO_GETC|549", "AEO_GETC_500|1",
                                         "AEO_PURCHASE_CV30|1", "AEO_PURCHASE|99", "AEO_PURCHASE_99|1"));
}

TEST_F(ActionEventsTest, ASourceMayAnswerFromInsideItsInit) {
    struct AtOnce : ActionEventConfigHelper {
        // Answers before Init has returned, so the manager has to be listening before it calls
        // Init or the configuration is lost. Level 1 lies below the configured 5, so no CV30
        // record goes out.
        void Init() override { OnFetchComplete().Call(*this); }
        const std::vector<ActionEventConfig>& Configs() const override { return configs; }
        std::vector<ActionEventConfig> configs{{"AEO_LEVEL_CV30", 5}};
    };
    StartCatalogue();
    ActionEventManager::SetActionEventConfigHelper(std::make_shared<AtOnce>());
    ActionEventManager::SetValue("AEO_LEVEL", 1);
    EXPECT_THAT(attribution->Take(), ElementsAre("AEO_LEVEL_1|1"));
}

TEST_F(ActionEventsTest, DaysAreLocal) {
    time.SetTimeZone("Asia/Seoul");  // 21:00
    Profile::InstallTimeUtc();
    ActionEventManager::SetActionEvent(
        std::make_unique<ActionEventBase>(ActionEventRules{.key = "TODAY", .type = ActionEventType::DAILY}));
    const ActionEventBase week({.key = "WEEK", .type = ActionEventType::D7});
    ActionEventManager::BeforeSceneLoad();
    const ActionEventBase& today = *ActionEventManager::GetActionEvent("TODAY");
    ActionEventManager::SetValue("TODAY", 4);
    // Stops at 23:59 in Seoul, so the daily value must still stand. One minute later the local
    // date changes and the value falls to 0, although it is only 15:00 UTC.
    time.Advance(3h - 1min);
    loop.RunFor(11);
    EXPECT_EQ(today.Value(), 4);
    time.Advance(1min);
    loop.RunFor(11);
    EXPECT_EQ(today.Value(), 0);
    EXPECT_EQ(preferences.GetString("PC_1_0_0_From"), "2025-03-02 00:00:00");

    // The install day counts as the first of the seven, even though it had just three hours left.
    // From the start of 2 March, six more days end at midnight before 8 March, and the event times
    // out exactly there.
    time.Advance(6 * 24h - 1min);
    EXPECT_FALSE(week.IsTimeout());
    time.Advance(1min);
    EXPECT_TRUE(week.IsTimeout());
}

// The function takes seconds. Up to 12 minutes each minute is worth one point, then steps get
// longer: 13 minutes still give 12, and 1538 give 62. The highest conversion value, 63, comes at
// 1539.
TEST_F(ActionEventsTest, TheConversionValueGrowsEverMoreSlowly) {
    for (const auto& [minutes, value] : {std::pair{0, 0},
                                         {10, 10},
                                         {11, 11},
                                         {12, 12},
                                         {13, 12},
                                         {14, 13},
                                         {20, 17},
                                         {60, 28},
                                         {600, 53},
                                         {1440, 62},
                                         {1538, 62},
                                         {1539, 63}})
        EXPECT_EQ(GetPlayConversionValue(60.F * static_cast<float>(minutes)), value) << minutes;
}

TEST_F(ActionEventsTest, AFirstDayOfPlayCountsTheForegroundOnce) {
    StartCatalogue();
    const auto valueOf = [](const char* key) { return ActionEventManager::GetActionEvent(key)->Value(); };
    Play(6min);
    engine::Application::SetPaused(true);
    // These two hours pass in the background and are left out: 6 minutes before and 1 after make
    // 7.
    Play(2h);
    engine::Application::SetPaused(false);
    Play(1min);
    EXPECT_EQ(valueOf("AEO_SKAN"), 7);
    // Pausing and resuming at once must not add the same minutes twice; the next run continues
    // from 7, and 3 more minutes make 10.
    engine::Application::SetPaused(true);
    engine::Application::SetPaused(false);

    StartAgain();
    Play(3min);
    EXPECT_THAT(attribution->Take(), ElementsAre("AEO_SKAN_8|1", "AEO_SKAN_9|1", "AEO_SKAN_10|1",
                                                 "AEO_PTIME_CV30|1", "AEO_PTIME_10|1"));
    Play(590min);
    // By now the first day is over, so the conversion value stays at the 53 earned by 600 minutes,
    // while the play time still grows by 1200 to 1800.
    Play(20h);
    EXPECT_EQ(valueOf("AEO_SKAN"), 53);
    EXPECT_EQ(valueOf("AEO_PTIME"), 1800);
}

TEST_F(ActionEventsTest, SkanBeginsWithZeroAndCatchesUp) {
    Skan::Begin();
    Play(2min);
    engine::Application::SetPaused(true);
    engine::Application::SetPaused(false);
    EXPECT_THAT(attribution->Take(), ElementsAre("AEO_SKAN_0|1", "AEO_SKAN_1|1", "AEO_SKAN_2|1"));

    Restart();
    Begin();
    // The zero is sent once per install, so this second begin goes on with 3.
    Skan::Begin();
    Play(1min);
    EXPECT_THAT(attribution->Take(), ElementsAre("AEO_SKAN_3|1"));
    Play(24h);
    EXPECT_THAT(attribution->Take(), IsEmpty());
}

}  // namespace
}  // namespace platform
