/*
 * Plays a level in a driven game up to the moment when no moves are left, and checks what the
 * offer to go on costs and brings. The fixture's helpers force the fail state and get videos
 * ready; the tests press buttons by name, let time pass, and read the outcome from the coins, the
 * moves, the counters and the open popups. Tests with videos call StartVideos() before the play
 * fails. Others skip the popup and call ContinueHelper directly, whose counts are static state
 * that a test sets itself where they matter.
 */
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/play/continues/continue_helper.h"
#include "platform/ads/mediation/ads_start.h"
#include "platform/age/controllers.h"
#include "platform/ump/ump_helper.h"
#include "program/support/driven_game.h"
#include "support/coins.h"
#include "ui/popup/popup_manager.h"

#include <limits>

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ContinueTest : public testing::Test {
protected:
    // The first level with videos.
    static constexpr int levelIndex = 18;

    // The members are built before this body runs, so the game declared at the end of the class
    // already exists here.
    ContinueTest() { game.Wait(2); }

    // Dereferences without a check, so it needs a play in progress; after
    // SetGameController(nullptr) it must not be called.
    static board::PlayGameController& Play() { return *PlayerInfo::TryToGetGameController(); }
    // The moves are set to 0 first, so AllowedMove() afterwards is exactly what the offer added.
    void RunOutOfMoves() {
        Play().SetAllowedMove(0);
        Play().PushState(board::GameStateIndex::FAIL);
        game.AwaitPopup("ContinuePopup");
    }
    // The age check and the consent come one after the other before the ads are touched. The
    // manager is reached through a static instance, so it is initialized and run only if that has
    // not happened yet.
    static engine::Task<> RunVideosAfterConsent() {
        co_await platform::age_signals::Controllers::CheckAgeAsync();
        co_await platform::UmpHelper::ShowConsent();
        auto& manager = platform::promotion::AdsStart::Instance().manager;
        if (!platform::promotion::AdManager::Instance()) manager.Initialize();
        if (!manager.Running()) manager.Run(platform::promotion::AdManagerMode::Video);
    }
    // ASSERT_TRUE returns from the function it stands in, which is why this helper returns void.
    void StartVideos() {
        foundation::ApplicationScope().Run(RunVideosAfterConsent());
        ASSERT_TRUE(game.WaitUntil(ContinueHelper::CanShowAdButton, 10));
    }
    // The first wait must last until the video has its Close button, or the second press finds
    // nothing.
    void WatchVideo() {
        game.PressAndWait("WatchAd", 9);
        game.PressAndWait("Close", 2.5);
    }

    // The index counts from 0 and the option from 1, so index 18 starts level 19.
    program::DrivenGame game{{"--level", std::to_string(levelIndex + 1)}};
};

TEST_F(ContinueTest, EachContinueOfAPlayCostsMoreAndBringsMore) {
    struct Step {
        int cost, pieces, moves;
    };
    // The last row repeats the one before it, to show that price and gain stop growing. The six
    // prices add up to 19,400, so the 20,000 coins last for the whole loop.
    const Step steps[]{{900, 0, 5}, {1900, 1, 5}, {2900, 2, 5}, {3900, 3, 5}, {4900, 4, 10}, {4900, 4, 10}};
    SetCoins(20'000);
    for (const Step& step : steps) {
        const int before = Coins();
        RunOutOfMoves();
        game.Wait(0.5);
        game.SaveScreen(fmt::format("continue_{}", ContinueHelper::ContinueStep()));
        // The rewards hold one entry besides the pieces, so the first step has 1 and the last ones
        // have 5.
        EXPECT_EQ(std::ssize(ContinueHelper::CurrentRewardInfo()), 1 + step.pieces);
        game.PressAndWait("PlayOn", 3);
        EXPECT_EQ(before - Coins(), step.cost);
        EXPECT_EQ(Play().AllowedMove(), step.moves);
    }
    // A play that was continued six times has still not been counted as failed.
    EXPECT_EQ(FailCount::Get(levelIndex), 0);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(ContinueTest, TooFewCoinsBuyNothingAndGivingUpShowsTheLifeFirst) {
    // One coin below the first price of 900, the closest amount that must be refused.
    SetCoins(899);
    // With a count of 9 the offer is 20 moves, as the table in the last test has it, hence the
    // "+20" below.
    ContinueHelper::SetTotalContinueCount(9);
    RunOutOfMoves();
    game.Wait(1.5);
    EXPECT_TRUE(game.Look().Shows("+20"));
    game.PressAndWait("PlayOn");
    game.AwaitPopup("ShopPopup");
    game.PressAndWait("Close", 1.5);
    // Neither this tap nor Escape may end the play: the popup stays and no fail is counted. The
    // Close further down gives up, which takes the count from 9 to 10 and leaves the coins alone.
    game.Tap({0, -600});
    EXPECT_THAT(game.Look().popups, ElementsAre("ContinuePopup"));
    game.Key("Escape");
    game.Wait(0.5);
    game.SaveScreen("continue_losses");
    EXPECT_THAT(game.Look().popups, ElementsAre("ContinuePopup"));
    EXPECT_EQ(FailCount::Get(levelIndex), 0);
    game.PressAndWait("Close", 2);
    EXPECT_EQ(Coins(), 899);
    EXPECT_EQ(ContinueHelper::TotalContinueCount(), 10);
}

TEST_F(ContinueTest, ThreeVideosGiveFiveMoves) {
    // Comes first so that the ad button is already allowed when the popup opens.
    StartVideos();
    RunOutOfMoves();
    game.Wait(0.5);
    game.SaveScreen("continue_with_video");
    WatchVideo();
    WatchVideo();
    // Escape between two videos must not throw away the two already watched; the third still
    // completes the 5 moves.
    game.Key("Escape");
    game.SaveScreen("continue_between_videos");
    WatchVideo();
    EXPECT_TRUE(game.Look().Shows("+1")) << "the badges fly to the moves";
    game.SaveScreen("continue_badges");
    game.Wait(3);
    EXPECT_FALSE(game.Look().Shows("+1"));
    EXPECT_THAT(game.Look().popups, IsEmpty());
    EXPECT_EQ(Play().AllowedMove(), 5);
    EXPECT_FALSE(game.Look().locked);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(ContinueTest, AFailedSecondVideoKeepsWhatTheFirstEarned) {
    StartVideos();
    RunOutOfMoves();
    WatchVideo();
    // After this key the next press on WatchAd ends in the connection popup instead of a video.
    game.Key("End");
    game.PressAndWait("WatchAd");
    EXPECT_EQ(game.Look().popups.back(), "InternetConnectionPopup");
    game.PressAndWait("OK", 2);
    EXPECT_THAT(game.Look().popups, IsEmpty());
    // One video is worth 2 moves. The popup closes with them, and the count of watched videos
    // starts again from 0.
    EXPECT_EQ(Play().AllowedMove(), 2);
    EXPECT_EQ(ContinueHelper::WatchAdCount(), 0);
}

TEST_F(ContinueTest, AVideoBringsALifeForTheNextTry) {
    StartVideos();
    HeartManager& lives = HeartManager::Instance();
    // Leaves exactly one life, which the fail then takes, so that trying again needs the store.
    // The video brings the count from 0 to 1.
    lives.UseHeart(lives.GetHeart() - 1, "test");
    // ForcedEnd leads straight to FailPopup, without the offer to continue.
    Play().PushState(board::GameStateIndex::FAIL, board::ForcedEnd{});
    game.AwaitPopup("FailPopup");
    game.PressAndWait("Try again", 1.5);
    game.AwaitPopup("HeartStorePopup");
    game.SaveScreen("life_for_video");
    WatchVideo();
    EXPECT_EQ(lives.GetHeart(), 1);
    EXPECT_FALSE(game.Look().locked);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(ContinueTest, TheRibbonGivesTheSpeedBackHoweverItGoes) {
    ui::PopupManager::Show("ContinueRibbonPopup");
    game.Wait(0.8);
    game.SaveScreen("continue_ribbon");
    game.Tap({0, -300});
    EXPECT_EQ(engine::FrameLoop::Current().TimeScale(), 2);
    game.Wait(0.45);
    EXPECT_THAT(game.Look().popups, IsEmpty());
    EXPECT_EQ(engine::FrameLoop::Current().TimeScale(), 1);

    ui::PopupManager::Show("ContinueRibbonPopup");
    game.Wait(0.1);
    game.Key("Escape");
    // Here the ribbon is torn down instead of running out, and the time scale must be back at 1
    // without any further frame.
    ui::PopupManager::CloseAllImmediate();
    EXPECT_EQ(engine::FrameLoop::Current().TimeScale(), 1);
}

TEST_F(ContinueTest, NoCoinsAreTakenWithoutAPlayOrForHalfAPrice) {
    ContinueHelper::OnEnterContinuePopup();
    ContinueHelper::OnLeaveContinuePopup();
    SetCoins(899);
    EXPECT_FALSE(ContinueHelper::ContinueGame(ContinueResult::UseWithCoin));
    EXPECT_EQ(Coins(), 899);
    SetCoins(900);
    // The coins now cover the price exactly, so a refusal can only come from the lack of a play,
    // and it must come before anything is paid.
    PlayerInfo::SetGameController(nullptr);
    EXPECT_FALSE(ContinueHelper::ContinueGame(ContinueResult::UseWithCoin));
    EXPECT_EQ(Coins(), 900);
}

TEST_F(ContinueTest, TheMovesGrowWithTheOffersSinceTheLastClear) {
    // The counts sit on both sides of a step, such as 4 and 5 or 16 and 17, and beyond the
    // sensible range at both ends: a negative count gives the smallest gain, the largest int the
    // biggest.
    const std::pair<int, int> movesByCount[]{
        {-3, 5}, {4, 5}, {5, 10}, {9, 20}, {16, 35}, {17, 55}, {std::numeric_limits<int>::max(), 55}};
    for (const auto& [count, moves] : movesByCount) {
        ContinueHelper::SetTotalContinueCount(count);
        EXPECT_EQ(ContinueHelper::CurrentAddMove(), moves) << count;
        ContinueHelper::OnLeaveContinuePopup();
    }
    ContinueHelper::OnClearThisLevel();
    EXPECT_EQ(ContinueHelper::TotalContinueCount(), 1);
}

}  // namespace
}  // namespace game
