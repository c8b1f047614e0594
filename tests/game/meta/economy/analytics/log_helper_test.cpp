/*
 * Checks the records that the economy's logging sends, by playing short attempts, purchases and
 * restarts and reading back what two recorders caught. One takes the event log, the other what
 * goes to the APPSFLYER type. Sent filters the event log by name, and Transactions makes the
 * Tillward records comparable by numbering their ids. Reading empties the recorder, events of
 * other names included, so the order of the reads matters. AttemptLogTest adds a loaded level,
 * with which attempts can be started and ended.
 */
#include "game/meta/economy/analytics/log_helper.h"

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/model/global_settings.h"
#include "engine/core/encoding/utf8.h"
#include "game/board/progress/game_end_result.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/economy/analytics/loading_time_recorder.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/play/level_data_loader.h"
#include "game/play/play_page.h"
#include "platform/analytics/common_log/tillward_logger.h"
#include "services/team/team_db_controller.h"
#include "support/economy_fixture.h"
#include "support/recording_sender.h"

#include <fmt/format.h>

namespace game {
namespace {

using platform::ANALYTICS_TYPE;
using platform::RecordingSender;
using platform::commonlog::TillwardStage;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using testing::MatchesRegex;
using testing::StartsWith;

class LogHelperTest : public EconomyTest {
protected:
    LogHelperTest() { Listen(); }

    void Listen() {
        eventLog = RecordingSender::AddToHub();
        attribution = RecordingSender::AddToHub(ANALYTICS_TYPE::APPSFLYER);
    }
    void KillAndListen() {
        Kill();
        Listen();
    }
    // The values of the events of that name since the last call, each "a|b|c".
    std::vector<std::string> Sent(const std::string& name) {
        std::vector<std::string> values;
        for (const std::string& line : eventLog->Take()) {
            // The bar belongs to the prefix, or Sent("Clearinfo") would also return the
            // "Clearinfo_usedItems" events.
            if (line.starts_with(name + "|")) values.push_back(line.substr(name.size() + 1));
        }
        return values;
    }
    // With "#1", "#2" in place of the transactions' ids.
    std::vector<std::string> Transactions() {
        std::vector<std::string> records = Sent("Tillward");
        std::map<std::string, size_t> numbers;
        for (std::string& record : records) {
            const std::string id = record.substr(0, record.find('|'));
            // emplace leaves a known id alone and returns its old entry, so records of one
            // transaction share a number, and a new id gets the next one.
            record.replace(0, id.size(),
                           fmt::format("#{}", numbers.emplace(id, numbers.size() + 1).first->second));
        }
        return records;
    }

    std::shared_ptr<RecordingSender> eventLog, attribution;
};

class AttemptLogTest : public LogHelperTest {
protected:
    AttemptLogTest() {
        const std::string bytes = LevelDataLoader::LoadBinaryAsset(0).value();
        EXPECT_FALSE(board::RecordSerializationManager::Load(level, bytes).HasError());
        level.SetAuthor("ann");
    }

    GameEndResult ResultOf(GameEndReason reason, int levelIndex = 0) const {
        const auto* const scores =
            level.GetGlobalSetting<board::ScoreGlobalSetting>(board::GlobalSettingIndex::SCORE);
        return {levelIndex, 120, scores, {}, reason, false, 2};
    }
    void End(GameEndReason reason, int levelIndex = 0) {
        LogHelper::OnEndGame(ResultOf(reason, levelIndex), level);
    }

    CustomPlayGameController level{std::make_shared<CustomGameInitializer>(), {}};
};

TEST_F(AttemptLogTest, AnAttemptTellsItsContinuesItsShufflesAndWhyItFailed) {
    // The outcome leads the record: 0 for a failure, -1 for a cancelled attempt, and 1 for the win
    // in the next test.
    for (const auto& [reason, expected] : {std::pair{GameEndReason::MOVE, "0.*MOVE"},
                                           {GameEndReason::TIME_BOMB, "0.*TIME_BOMB"},
                                           {GameEndReason::CANCEL, "-1.*CANCEL"}}) {
        LogHelper::OnStartGame({}, level);
        End(reason);
        EXPECT_THAT(Sent("Clearinfo"), ElementsAre(MatchesRegex(expected + std::string("\\|120\\|.*"))));
    }
    level.SetInitialAllowedMove(20);
    level.SetCurrentDynamicDifficulty(board::DynamicDifficulty::EASY);
    // Index 3 is written as level 4. In 20_5_23_2 the first two numbers are the allowed moves set
    // above and the 5 of the continue, and the four balance: 20 + 5 = 23 + 2.
    LogHelper::OnStartGame({.levelIndex = 3}, level);
    LogHelper::OnContinueGame(5);
    level.CountShuffle();
    End(GameEndReason::MOVE, 3);
    // No attempt is under way any more, so this second end must not add a record.
    End(GameEndReason::MOVE, 3);
    EXPECT_THAT(Sent("Clearinfo"),
                ElementsAre(MatchesRegex(
                    R"(.*/4@ann&.*\|-1_0\|.*\|20_5_23_2\|.*\|1\|MOVE\|.*\|Easy\|next\|next\|1)")));
}

TEST_F(AttemptLogTest, AWinThatEndsInTheBackgroundIsSentAsOneByTheNextAttempt) {
    for (const auto& [reason, expected] :
         {std::pair{GameEndReason::WIN, "1\\|.*next\\|"}, {GameEndReason::CANCEL, "-1\\|.*pause_app.*"}}) {
        LogHelper::OnStartGame({}, level);
        LogHelper::OnApplicationPause(ResultOf(reason), level);
        // The attempt opened here is still open when the second round starts another, and is
        // dropped without a record, or that round would find two.
        LogHelper::OnStartGame({}, level);
        EXPECT_THAT(Sent("Clearinfo"), ElementsAre(MatchesRegex(expected)));
    }
}

TEST_F(AttemptLogTest, TheSolverLeavesNoRecordAndADroppedAttemptIsNotSavedByALaterPause) {
    LogHelper::OnStartGame({.levelIndex = 30, .isSolver = true}, level);
    LogHelper::OnContinueGame(5);
    End(GameEndReason::WIN, 30);
    EXPECT_THAT(eventLog->Take(), IsEmpty());

    // The second start drops the first attempt and the win ends the second, so nothing is left for
    // the background to save.
    LogHelper::OnStartGame({}, level);
    LogHelper::OnStartGame({}, level);
    End(GameEndReason::WIN);
    phone.ToggleBackground();
    loop.RunFrame();
    EXPECT_FALSE(platform::commonlog::ClearInfoDataSerializer::HasSavedLog());
}

TEST_F(AttemptLogTest, SpentBoostersGoIntoTheAttemptThatEndsNext) {
    Wallet::Gain(ItemId::Bomb, 2);
    Wallet::Gain(ItemId::Scoop, 1);
    LogHelper::OnStartGame({}, level);
    // Two bombs are owned and three used: the third use has nothing to spend and must not be
    // counted. The counts have a slot for a kind, while the record names the items in the order of
    // use.
    for (const char* itemId : {ItemId::Bomb, ItemId::Scoop, ItemId::Bomb, ItemId::Bomb})
        BoosterData::UseBoosterItem(itemId);
    EXPECT_EQ(LogHelper::GetUseBoosterLog(), "0_2_0_0_1_0_0_0");
    End(GameEndReason::WIN);
    EXPECT_THAT(Sent("Clearinfo_usedItems"), ElementsAre(EndsWith("|booster_bomb/item_scoop/booster_bomb")));
    EXPECT_EQ(LogHelper::GetUseBoosterLog(), "0_0_0_0_0_0_0_0");
}

TEST_F(AttemptLogTest, WhatIsBoughtBeforeALevelCarriesItsName) {
    TillwardStage::SetStageName("before");
    LogHelper::OnEnterPopupRelatedLevel(8, level);
    EXPECT_EQ(TillwardStage::StageName(), "000_NORMAL/000_NORMAL/9@ann");
    LogHelper::OnLeavePopupRelatedLevel();
    EXPECT_EQ(TillwardStage::StageName(), "before");
    TillwardStage::SetStageName("later");
    LogHelper::OnLeavePopupRelatedLevel();
    EXPECT_EQ(TillwardStage::StageName(), "later") << "a popup without a level has set no name";
}

TEST_F(AttemptLogTest, MilestonesAreSentOncePerInstallAlsoAfterAKill) {
    const auto reachAll = [this] {
        for (const int levelIndex : {30, 31, 30}) {
            LogHelper::OnStartGame({.levelIndex = levelIndex}, level);
            End(GameEndReason::WIN, levelIndex);
        }
        // The seconds add up to 1319.5, 1320.5, 1321.5, 3221.5 and 3421.5. Minute 22 begins at
        // 1320, so the second step sends it and the third, still in that minute, does not repeat
        // it. The fourth ends in minute 53 and the fifth in minute 57, so 55 is not met.
        for (const float seconds : {1319.5f, 1.f, 1.f, 1900.f, 200.f})
            LogHelper::Update(seconds);
        return attribution->Take();
    };
    // The 55th minute is jumped over.
    EXPECT_THAT(reachAll(), ElementsAre("level30_cleared", "playtime_22min|success"));
    KillAndListen();
    EXPECT_THAT(reachAll(), IsEmpty());
}

TEST_F(LogHelperTest, TransactionsTellWorthAndHoldingAndShareAnIdWhenTheyBelongTogether) {
    TillwardStage::SetStageName("s");
    // These calls write records without moving any goods: the coin holding, the last field but
    // one, reads 1000 both after 500 are spent and after 1000 are bought. An unknown offer gives
    // no record, so #4 is followed by the valid purchase as #5.
    LogHelper::SendEarnLog(ItemId::Bomb, 2, "life", Earned::ByAd, ItemUse::Instant);
    LogHelper::SendBuyWithCoins(ItemId::InfiniteRainbow, 60, 500, "shop");
    LogHelper::SendUseLog(ItemId::InfiniteRainbow, 120, "shop");
    LogHelper::SendContinueLog(5, 2, Earned::WithoutAd);
    LogHelper::SendBuyIap("no such offer", "shop");
    LogHelper::SendBuyIap("coin1000", "shop");
    EXPECT_THAT(
        Transactions(),
        ElementsAre("#1|Earn_ad|life|s|inst_booster_bomb|2|1.99|0|0", "#2|Use|shop|s|coin|500|1.00|1000|0",
                    "#2|Earn|shop|s|infinity_rainbow|60|1.26|0|0",
                    "#3|Use|shop|s|infinity_rainbow|120|0.63|0|0",
                    "#4|Earn|continue_2|s|inst_move|5|0.00|0|0", "#4|Use|continue_2|s|inst_move|5|0.00|0|0",
                    "#5|Buy|shop|s|coin1000|1|1.99|0|1", "#5|Earn_iap|shop|s|coin|1000|2.00|1000|1"));
}

TEST_F(LogHelperTest, TheEconomyTellsWhatItGivesAndTakes) {
    HeartManager& hearts = HeartManager::Instance();
    hearts.UseHeart(2, "playscene");
    // Five lives less two leave three. One comes back after 30 minutes, so 31 bring the holding to
    // four, and the refill is logged as an earning.
    StayAway(std::chrono::minutes(31));
    hearts.Refill();
    RewardManager::GiveReward(TillwardStatus::EARN_AD, RewardInfo::Coin(50), "daily_spin");
    BoosterData::CheckAndGiveFirstIngameBooster(BoosterType::HAMMER);
    BoosterData::GiveRandomFreeBooster("fail", Earned::ByAd);
    EXPECT_THAT(
        Transactions(),
        ElementsAre("#1|Use|playscene||heart|2|0.72|3|0", "#2|Earn|mainscene||heart|1|0.36|4|0",
                    "#3|Earn_ad|daily_spin||coin|50|0.10|1050|0", "#4|Earn|initial||item_scoop|3|3.78|3|0",
                    StartsWith("#5|Earn_ad|fail||inst_booster_")));

    TillwardStage::SetStageName("s");
    // Four lives go at once and one more is asked for when none is left; a single Heartzero must
    // come of both.
    hearts.UseHeart(4, "playscene");
    hearts.UseHeart(1, "playscene");
    EXPECT_THAT(Sent("Heartzero"), ElementsAre("s"));
    DailyGiftManager::SetClaim();
    EXPECT_THAT(Sent("daily_reward"), ElementsAre("0|s"));
}

TEST_F(LogHelperTest, AnOfferIsOneRecordFromItsFirstOpening) {
    LogHelper::CreateChanceLoggerIfNotExist("shop", LogHelper::How::ICON_TOUCH);
    // These 2 seconds and 1 in the foreground after the absence make 3.0 up to the choice; the 5
    // minutes away do not count. The 4 seconds from choice to end make 4.0. The second opening
    // leaves "icon_touch" in place, and "life", which was not opened, gives no record.
    loop.RunFor(2);
    LogHelper::CreateChanceLoggerIfNotExist("shop", LogHelper::How::LACK_OF_COIN);
    StayAway(std::chrono::minutes(5));  // and one more second in the foreground
    LogHelper::ChanceClassification("shop", LogHelper::Classification::IAP, "coin1000");
    LogHelper::ChanceClassification("life", LogHelper::Classification::REWARD, "watch");
    loop.RunFor(4);
    LogHelper::EndChanceProcessIfExist("shop", "success");
    LogHelper::RemoveChanceProcessIfExist("shop");
    EXPECT_THAT(
        Sent("Chanceinfo"),
        ElementsAre(MatchesRegex(R"(iap\|success\|icon_touch\|shop\|coin1000\|3\.0.\|success\|4\.0.\|\|)")));
}

TEST_F(LogHelperTest, CountedEventsGoToTheSdksAndCountOnAfterARestart) {
    LogHelper::SendEventLog("retry_clicked");
    StayAway(std::chrono::seconds(1));
    KillAndListen();
    LogHelper::SendEventLog("retry_clicked");
    EXPECT_THAT(attribution->Take(), ElementsAre("retry_clicked|2"));
    EXPECT_THAT(eventLog->Take(), IsEmpty());
}

TEST_F(LogHelperTest, AnAssertionKeepsItsPiecesAndATeamEventItsSummary) {
    // In UTF-8 the "é" fills bytes 100 and 101. It is expected whole in the second piece, so a cut
    // must not split a character; a text that ends at 99 bytes has an empty second piece.
    const std::string piece(99, 'x');
    LogHelper::SendAssertLog("Pass.Save", piece + "é", AlsoAssert::Yes);
    LogHelper::SendAssertLog("Pass.Load", piece, AlsoAssert::No);
    EXPECT_THAT(Sent("custom_assert"),
                ElementsAre("Pass.Save||[\"" + piece + "\",\"é\"]", "Pass.Load||[\"" + piece + "\",\"\"]"));
    // Both names start with "Pass.", so a single hit tells that AlsoAssert::No has left the log
    // alone.
    EXPECT_EQ(TimesLogged("(Pass."), 1);

    auto& teams = services::team::TeamDBController::Instance();
    teams.Initialize(std::make_shared<services::team::Troupel>());
    teams.GetTroupel()->SetMyUserName("Ann");
    services::team::Team team{.Name = "Bakers", .MinLevel = 5, .CurrentMemberCount = 3};
    // The summary adds these up: 3 members, levels 10 + 20 + 30 = 60, helps 1 + 2 + 3 = 6, then
    // the minimum level 5.
    for (const int number : {1, 2, 3})
        team.Members[std::to_string(number)] = {.HelpCount = number, .Level = 10 * number};
    LogHelper::SendTeamLog("Kick", team, "u9");
    EXPECT_THAT(Sent("Teamevent"),
                ElementsAre("Kick|Bakers|3/60/6/5/Open|1|u9|" + teams.MyData().UId + "_Ann"));
}

TEST_F(LogHelperTest, TheFunnelNumbersTheStepsThatItSends) {
    const auto walk = [this] {
        ConnectionStepLogHelper::SendAgree();
        // Indexes 19 and 20 stand for levels 20 and 21. Entering 21 sends nothing and takes no
        // number, so clearing it is step 4, not 5.
        for (const int levelIndex : {19, 20}) {
            ConnectionStepLogHelper::SendEnterLevel(levelIndex);
            ConnectionStepLogHelper::SendClearLevel(levelIndex);
        }
        std::string steps;
        for (const std::string& step : Sent("connection_step"))
            steps += fmt::format("{}={} ", engine::Split(step, '|').at(0), engine::Split(step, '|').at(2));
        return steps;
    };
    EXPECT_EQ(walk(), "TOS_Agreed=1 Enter_level_20=2 Clear_Level_20=3 Clear_Level_21=4 ");
    // After the restart the agreement is not sent again, while the numbers begin at 1 once more.
    stored->Save();
    KillAndListen();
    EXPECT_EQ(walk(), "Enter_level_20=1 Clear_Level_20=2 Clear_Level_21=3 ");
}

TEST_F(LogHelperTest, LoadingPhasesCountOnceFromTheirFirstStartAndLeaveByTens) {
    // An end before the start, a start while running and an end after the phase was recorded give
    // one warning apiece for "all", in the order of the list below.
    LoadingTimeRecorder::EndRecord("all");
    LoadingTimeRecorder::StartRecord("all");
    loop.RunFor(2);
    // The second start of "all" must not reset its beginning, so its 2 seconds remain. With "all"
    // and a to i, ten phases are recorded before "last", which makes a full Loading record of ten
    // and another of one.
    for (const char* phase : {"all", "a", "a", "b", "c", "d", "e", "f", "g", "h", "i"})
        LoadingTimeRecorder::StartRecord(phase);
    for (const char* phase : {"i", "h", "g", "f", "e", "d", "c", "b", "a", "all"})
        LoadingTimeRecorder::EndRecord(phase);
    for (const char* phase : {"all", "last"}) {
        LoadingTimeRecorder::StartRecord(phase);
        LoadingTimeRecorder::EndRecord(phase);
    }
    EXPECT_NEAR(LoadingTimeRecorder::LoadingTimes().at("all"), 2, 0.05);
    for (const char* warning : {"is not registered", "is already registered", "is already added"})
        EXPECT_EQ(TimesLogged(std::string("key all ") + warning), 1) << warning;

    LoadingTimeRecorder::SendLog();
    EXPECT_THAT(eventLog->Take(), ElementsAre(StartsWith("BootTime|"), StartsWith(R"(Loading|["i:0","h:0",)"),
                                              R"(Loading|["last:0"])"));
    EXPECT_THAT(LoadingTimeRecorder::GetLogs(), IsEmpty());
}

}  // namespace
}  // namespace game
