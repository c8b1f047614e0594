/*
 * Checks the loggers that gather facts over a stretch of play and send them as one record when it
 * ends: offers, stage attempts, purchases, loading and boot times, and frame rates. Most share two
 * things, the current stage in TillwardStage and the pauses announced by the application. An
 * attempt interrupted by a pause is saved in the preferences, and the next ClearInfoLogger to be
 * built sends it. Expected records list their fields in order, so an empty field still keeps its
 * place.
 */
#include "engine/core/application.h"
#include "platform/analytics/common_log/chance_info_logger.h"
#include "platform/analytics/common_log/clear_info_logger.h"
#include "platform/analytics/common_log/performance_loggers.h"
#include "platform/analytics/common_log/start_loggers.h"
#include "platform/analytics/common_log/tillward_logger.h"
#include "platform/core/application_event_helper.h"
#include "platform/core/platform.h"
#include "support/platform_fixture.h"
#include "support/recording_sender.h"

namespace platform::commonlog {
namespace {

using engine::Application;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

class CommonLogTest : public PlatformTest {
protected:
    CommonLogTest() { Begin(); }
    ~CommonLogTest() override { Application::SetPaused(false); }

    void Begin() {
        // Has to be repeated after every Restart, since the application events, the recorder and
        // the item counter are set up anew for each run. The count of -3 for "debt" lets a test
        // see how a negative stock is reported.
        ApplicationEventHelper::Initialize();
        sent = RecordingSender::AddToHub();
        TillwardLogger::SetItemCounter([](const std::string& item) { return item == "debt" ? -3 : 7; });
    }
    void StartAgain() {
        Restart();
        // Lifted before Begin, so the new recorder hears nothing of this resume.
        Application::SetPaused(false);
        Begin();
    }
    // The hub's own records of a pause are not the loggers'.
    std::vector<std::string> Take() {
        std::erase_if(sent->events, [](const auto& event) { return event.name == "session"; });
        return sent->Take();
    }
    // Moves the clock without running the loop, so time that shows up in a record from here was
    // taken from the clock.
    void Background(int seconds) {
        Application::SetPaused(true);
        time.Advance(std::chrono::seconds(seconds));
        Application::SetPaused(false);
    }

    std::shared_ptr<RecordingSender> sent;
};

TEST_F(CommonLogTest, AnOfferCountsTheBackgroundOnlyAfterTheChoice) {
    phone.device.facts.decimalSeparator = ',';
    TillwardStage::SetStageName("L4");
    const std::pair<Classification, const char*> cases[] = {
        {Classification::REWARD, "Chanceinfo|reward|success|icon_touch|shop|watch|2,00||31,00|L4|mine"},
        {Classification::IAP, "Chanceinfo|iap|success|icon_touch|shop|watch|2,00|success|31,00|L4|mine"},
        {Classification::INTERSTITIAL, "Chanceinfo|interstitial|success|||||success|31,00|L4|mine"}};
    for (const auto& [choice, record] : cases) {
        ChanceInfoLogger logger("shop", How::ICON_TOUCH, Exposure::Repeat);
        logger.SetCustomContent("mine");
        loop.RunFor(2);
        // These 100 seconds come before the choice and are left out, which gives 2,00. After the
        // choice the background counts, so 30 seconds and 1 more give 31,00. The comma comes from
        // the phone's decimal separator.
        Background(100);
        logger.ChanceClassfication(choice, "watch");
        Background(30);
        loop.RunFor(1);
        logger.EndProcessWith("success");
        // A logger that has ended sends no second record.
        logger.EndProcessWith("again");
        EXPECT_THAT(Take(), ElementsAre(record));
    }
}

TEST_F(CommonLogTest, AnOfferThatIsJustClosedIsSentUnlessItIsARepeat) {
    ChanceInfoLogger("shop", How::NONE, Exposure::Repeat).EndProcessWith("");
    // No choice was made, so the record says fail even though "success" was passed in. The
    // repeated offer above, closed the same way, sends nothing.
    ChanceInfoLogger("shop", How::LACK_OF_COIN).EndProcessWith("success");
    EXPECT_THAT(Take(), ElementsAre("Chanceinfo|chance|fail|lack_of_coin|shop||0.00||||"));
}

TEST_F(CommonLogTest, AnAttemptThatIsResumedIsSentOnceAndSharesItsSession) {
    TillwardStage::SetStageName("L4");
    ClearInfoLogger logger;
    logger.StartProcessWith(2, false, 20, {{"red", 10}, {"box", 4}});
    // Read after the attempt has started, because the session in the expected records is the one
    // that belongs to it.
    const std::string stage = "L4&" + TillwardStage::Session();
    TillwardLogger::InventoryLog(TillwardStatus::USE, "Play", "bomb", 1);
    // Used items are listed as often as they are added, bomb/bomb, while an inventory item appears
    // once with its count, coin_7.
    for (int twice = 0; twice < 2; ++twice) {
        logger.AddUsedItem("bomb");
        logger.AddInventoryItem("coin");
    }
    // The record's 20_5_21_4 reads as 20 moves at the start, 5 earned, 21 used and 4 left; the 21
    // is derived as 20 + 5 - 4.
    logger.OnEarnMoveCount(5);
    logger.OnContinue();
    loop.RunFor(3);
    Background(60);
    // 0.125 lies exactly halfway between two printed values and must become 0.13; rounding half to
    // even would print 0.12.
    logger.SendNarrowness(WinInfo::WIN, 0.125F);
    logger.FinishProcessWith(WinInfo::WIN, 3, 4, {{"red", 0}, {"box", 0}}, 900);
    // Built to show that a finished attempt leaves nothing saved; otherwise this logger would send
    // it a second time.
    const ClearInfoLogger next;

    EXPECT_THAT(Take(), ElementsAre(EndsWith("|Use|play|" + stage + "|bomb|1|0.00|7|0"),
                                    "Clearinfo_Narrowness|1|1|" + stage + "|0.13",
                                    "Clearinfo|1|3.00|" + stage +
                                        "|2_3|0.13|20_5_21_4|red_10_0/box_4_0|1||900|||bomb/bomb|coin_7|"));
    // The session is dropped from the stage name once the attempt is finished.
    EXPECT_EQ(TillwardStage::StageName(), "L4");
}

TEST_F(CommonLogTest, AnAttemptThatWasKilledInTheBackgroundIsSentByTheNextOne) {
    TillwardStage::SetStageName("L4");
    auto logger = std::make_unique<ClearInfoLogger>();
    logger->StartProcessWith(0, true, 20, {{"red", 10}});
    const std::string stage = TillwardStage::StageName();
    loop.RunFor(2);
    logger->PauseProcessWith(1, 15, {{"red", 6}}, 40);
    // The pause must come while the logger is alive, as that is when the attempt is saved.
    // Destroying it afterwards plays the part of the system ending the app.
    Application::SetPaused(true);
    logger.reset();
    StartAgain();

    TillwardStage::SetStageName("L5");
    // The first logger sends the saved attempt under its old stage, not L5, and the second finds
    // nothing left. With 15 of 20 moves left and none earned, 5 were used.
    const ClearInfoLogger next, afterNext;
    EXPECT_THAT(Take(), ElementsAre("Clearinfo|-1|2.00|" + stage + "|-1_1||20_0_5_15|red_10_6|0||40|||||"));
}

TEST_F(CommonLogTest, ALoggerThatIsGoneHearsOfNoPause) {
    // The logger is destroyed at the end of this statement, before the pause, so it must have
    // stopped listening by then and nothing is saved.
    std::make_unique<ClearInfoLogger>()->StartProcessWith(0, true, 20, {});
    Application::SetPaused(true);
    EXPECT_FALSE(ClearInfoDataSerializer::HasSavedLog());
}

TEST_F(CommonLogTest, ASavedAttemptMayLackPartsButADamagedOneIsDropped) {
    // An empty object is still a valid attempt: each missing part gets its default and the record
    // is sent.
    preferences.SetString(ClearInfoDataSerializer::SaveKey, "{}");
    const ClearInfoLogger first;
    EXPECT_THAT(Take(), ElementsAre("Clearinfo|-1|0.00||-1_-1||0_0_0_0|NULL|0||0|||||"));

    preferences.SetString(ClearInfoDataSerializer::SaveKey, "{}");
    // This text breaks off after the colon. One damaged half spoils the whole attempt: nothing is
    // sent, the log names the key once, and both halves are gone afterwards.
    preferences.SetString(ClearInfoDataSerializer::SaveEndLogKey, "{\"leftMove\":");
    const ClearInfoLogger second;
    EXPECT_THAT(Take(), IsEmpty());
    EXPECT_EQ(TimesLogged("LoadSavedLog: Exception: ClearInfoMaker_SaveEndLogKey"), 1);
    EXPECT_FALSE(ClearInfoDataSerializer::HasSavedLog());
}

TEST_F(CommonLogTest, LongItemListsFollowTheRecord) {
    ClearInfoLogger logger;
    // One character too long for a single piece, so it is split into 99 and 1. The main record
    // then says "next" for both lists, and the inventory record follows even though it is empty.
    logger.AddUsedItem(std::string(100, 'x'));
    logger.FinishProcessWith(WinInfo::FAIL, 0, 0, {}, 0);
    EXPECT_THAT(Take(),
                ElementsAre(EndsWith("|next|next|"), "Clearinfo_usedItems||" + std::string(99, 'x') + "|x",
                            "Clearinfo_inventoryItems|"));
}

TEST_F(CommonLogTest, TheRecordsOfAPurchaseShareItsIdAndCount) {
    TillwardLogger::SetValue("coin", 0.01F);
    TillwardLogger::SetAlias("debt", "owed");
    // The three records share one id and purchase count. The price loses its spaces and plus sign,
    // 250 coins at 0.01 are worth 2.50, the alias replaces the item's name, and the stock of -3 is
    // reported as 0.
    TillwardLogger::SendIapLog("Shop", {"pack", " +1.99 ", {{"coin", 250}, {"debt", 1}}});
    const std::string head = "Tillward|" + sent->events.at(0).parameters.GetString("v1");
    EXPECT_THAT(Take(),
                ElementsAre(head + "|Buy|shop||pack|1|1.99|0|1", head + "|Earn_iap|shop||coin|250|2.50|7|1",
                            head + "|Earn_iap|shop||owed|1|0.00|0|1"));

    // With a comma in the price no Buy record is sent, but the items are still recorded and the
    // purchase count rises to 2.
    TillwardLogger::SendIapLog("Shop", {"pack", "1,99", {{"coin", 1}}});
    // An exchange makes two records, one for what is spent and one for what is gained, and both
    // carry a purchase count of 0.
    TillwardLogger::ExchangeLog("Ready", "coin", 100, "bomb", 3);
    EXPECT_THAT(Take(), ElementsAre(EndsWith("|Earn_iap|shop||coin|1|0.01|7|2"),
                                    EndsWith("|Use|ready||coin|100|1.00|7|0"),
                                    EndsWith("|Earn|ready||bomb|3|0.00|7|0")));
}

TEST_F(CommonLogTest, TheLoadingTimeIsSentOnceAndNeverAfterAPause) {
    {
        LoadingTimeLogger paused;
        // A pause would stretch the measured time, so this logger sends nothing. Its run is still
        // counted, which is why the next record has a total of 2 but only 1 for the new day.
        Background(1);
        paused.SendLog();
    }
    time.Advance(std::chrono::days(1));
    LoadingTimeLogger logger;
    logger.SendLog();
    logger.SendLog();
    EXPECT_THAT(Take(), ElementsAre(StartsWith("Loadingtime|2|1|")));

    // Both counters start at the largest 32-bit int, where adding one more must not wrap to a
    // negative number.
    for (const char* key : {"LOADING_TIME_LOGGER_TOTAL_RUN_COUNT", "LOADING_TIME_LOGGER_DAILY_RUN_COUNT"})
        engine::Preferences::Current().SetInt(key, 2147483647);
    LoadingTimeLogger().SendLog();
    EXPECT_THAT(Take(), ElementsAre(Not(HasSubstr("-")))) << "a count has gone below zero";
}

TEST_F(CommonLogTest, TheBootTimeNeedsTheTermsAgreedAtTheStart) {
    engine::Listeners<> entered;
    const auto subscribe = [&](std::function<void()> listener) { return entered.Add(std::move(listener)); };
    // The terms are looked at when registering, so agreeing afterwards does not bring this boot
    // time back.
    BootTimeLogger::RegisterEvent(subscribe);
    Platform::SetTOSAgreed(true);
    entered.Call();
    EXPECT_THAT(Take(), IsEmpty());

    BootTimeLogger::RegisterEvent(subscribe);
    loop.RunFor(2);
    entered.Call();
    // Entering again sends no second record.
    entered.Call();
    EXPECT_THAT(Take(), ElementsAre(StartsWith("BootTime|2|")));
    EXPECT_FLOAT_EQ(preferences.GetFloat("boottime"), 2);
}

TEST_F(CommonLogTest, FrameRatesOfAPlaceAndOfAPlay) {
    PerformanceInfoLogger::Initialize();
    PerformanceInfoLogger place("home");
    PerformanceInfoPlayLogger play;
    play.AddMoveCount(3);
    // A play reports every 10 seconds, so 25 seconds give records at 10 and 20. After Finish the
    // next 15 seconds add none.
    loop.RunFor(25);
    play.Finish(PerformanceInfoPlayLogger::FinishReason::CLEAR);
    loop.RunFor(15);
    place.Leave();
    // Leaving twice sends one record; its 40.00 is the 25 and 15 seconds spent in the place.
    place.Leave();
    EXPECT_THAT(Take(), ElementsAre("Performanceinfo|movement|1|1|Enter|home||",
                                    "Performanceinfo|performance|1|10||3|60.00|0",
                                    "Performanceinfo|performance|1|20||3|60.00|0",
                                    "Performanceinfo|movement|1|1|Leave|home|40.00|60.00"));
}

}  // namespace
}  // namespace platform::commonlog
