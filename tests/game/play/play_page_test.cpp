/*
 * Plays small boards to their end on the play page and checks what is kept, paid and shown. Moves,
 * goal and rows are chosen so that one tap or a few decide the play. Later tests break in at
 * awkward moments, by a restart, a closed page, a skipped bonus or a tap meant for something else.
 * They compare saved progress, used objects and used moves from before and after.
 */
#include "game/board/progress/level_counts.h"
#include "game/board/progress/level_difficulty_helper.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/play/play_page_event.h"
#include "game/views/play/custom_play_game_view.h"
#include "support/page_stage.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using board::GameStateIndex;
using testing::IsEmpty;

TEST(PlayPageTest, AWinIsKeptAtOnceAndPaidOnceWheneverTheWindowCloses) {
    // Seconds between the end of the play and the closing of the page, from at once to long after
    // the reward has been shown.
    for (const double seconds : {0.0, 1.5, 4.5, 30.0}) {
        SCOPED_TRACE(seconds);
        PageStage stage({"CCC", "012", "110", "201"}, {.moves = 6, .goal = 2});
        ASSERT_TRUE(stage.PlayToTheEnd());
        EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 1);
        // The bonus for the level's difficulty and two coins for each move left. The board has one
        // group, the three 1s, which is more than the goal of 2. One tap wins, and the 6 - 1 = 5
        // moves left give 10 coins.
        const int fullReward = LevelDifficultyHelper::Instance().GetBonusCountByLevelDifficulty(0) +
                               2 * stage.Board().AllowedMove();
        EXPECT_EQ(Wallet::GetItemCount("coin"), 1000 + fullReward) << "a kill would lose them";
        stage.loop.RunFor(seconds);
        stage.page->Object().Destroy();
        // Time for anything that outlived the page to pay again or to leave the screen locked.
        stage.loop.RunFor(3);
        EXPECT_EQ(Wallet::GetItemCount("coin"), 1000 + fullReward);
        EXPECT_FALSE(ui::ScreenMultiLock::IsLock());
    }
}

TEST(PlayPageTest, ABoardWithoutAnyMoveSaysSoAndOffersNoContinue) {
    // Two equal cubes are the whole board. Once they are gone nothing can be tapped, though moves
    // are left and the goal of 9 is far off, so the play fails for want of a move.
    PageStage stage({"00"}, {.moves = 20, .goal = 9});
    engine::SceneObject& toasts = *stage.assets.templates.Create("ToastLayer", stage.scene.Root());
    ASSERT_TRUE(stage.PlayToTheEnd());
    ASSERT_TRUE(stage.loop.RunUntil([&] { return toasts.FindBelow("Text")->IsActive(); }, 5));
    // The toast is up and no popup has come with it. The next one awaited is FailPopup, with no
    // offer to continue in between.
    EXPECT_FALSE(ui::PopupManager::CurrentPopup());
    ASSERT_TRUE(stage.WaitForPopup("FailPopup", 5));
    EXPECT_EQ(PlayerInfo::FailCountInCurrentLevel(), 1);
    EXPECT_EQ(FailCount::Get(0), 1);
}

TEST(PlayPageTest, TheSolverGetsItsMovesAndHearsOfTheEndInPlaceOfPopups) {
    struct Solver : IPlayPageEvent {
        void OnEndGame(GameEndReason reason, board::PlayGameController&) override { end = reason; }
        std::optional<GameEndReason> end;
    } solver;
    // Declared after the solver, so the stage goes first and the subscriber is still there as long
    // as the page may call it.
    PageStage stage({"CCC", "012", "110", "201"}, {.moves = 20, .goal = 2});
    stage.page->Subject().SubscribeSubjects(solver);
    stage.Start(
        {.levelBytes = stage.page->Param().levelBytes, .isSolver = true, .allowedMoveMultiplier = 1.54f});
    // 20 * 1.54 = 30.8, and the fraction is dropped.
    EXPECT_EQ(stage.Board().AllowedMove(), 30);
    ASSERT_TRUE(stage.PlayToTheEnd());
    stage.loop.RunFor(3);
    EXPECT_EQ(solver.end, GameEndReason::WIN);
    EXPECT_FALSE(ui::PopupManager::CurrentPopup());
    // A win by the solver is not kept as the player's progress.
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 0);
}

TEST(PlayPageTest, SkippedBonusTimeEarnsTheWholeReward) {
    PageStage stage(0);
    ASSERT_TRUE(stage.PlayToTheEnd());
    EXPECT_GE(StarCount::Get(0), 1);
    // Brought down to one star, so that the three at the end must come from the bonus time that
    // follows.
    StarCount::Set(0, 1);
    stage.Board().SetAllowedMove(10);
    const auto isSkippable = [&] { return stage.page->Object().Find("TapToSkip")->IsActive(); };
    ASSERT_TRUE(stage.loop.RunUntil(isSkippable));
    // The first time, half of it is to be seen.
    EXPECT_EQ(stage.Board().AllowedMove(), 5);
    stage.TapScreen({0, 0});
    ASSERT_TRUE(stage.WaitForPopup("ClearPopup", 1));
    // At two coins a move the ten moves are worth 20, so the five that were skipped are paid like
    // the five that were seen.
    EXPECT_GE(stage.Board().ClearReward(), 20);
    EXPECT_EQ(StarCount::Get(0), 3) << "its score counts too";
}

TEST(PlayPageTest, AWinThatIsStillBeingShownCannotBeGivenUp) {
    PageStage stage({"CCC", "012", "110", "201"}, {.goal = 2});
    ASSERT_TRUE(stage.Settle());
    // This tile belongs to the group of three 1s, which meets the goal of 2. The win is settled in
    // the rules while the cubes are still moving, and that is when escape is pressed.
    stage.TapTile(*stage.Board().GetTile(0, 1));
    stage.page->OnEscape();
    EXPECT_FALSE(ui::PopupManager::CurrentPopup());
    ASSERT_TRUE(stage.Settle());
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 1);
    EXPECT_EQ(PlayerInfo::FailCountInCurrentLevel(), 0);
}

// Whatever moves, waits or flies: nothing of it may touch the next play or stay behind.
class AnyMomentTest : public testing::TestWithParam<std::vector<std::string_view>> {};

TEST_P(AnyMomentTest, ALevelMayEndAndStartAgain) {
    PageStage stage(GetParam());
    // A copy, because each Start below gives the page its parameters anew.
    const PlayPageParam level = stage.page->Param();
    ASSERT_TRUE(stage.Settle());
    const size_t used = stage.UsedObjects();
    // The moments lie close together in the first second and further apart later: 1, 8, 15 and so
    // on to 64, then 83, 102 and on to 197 frames, which is about 3.3 seconds.
    for (int frames = 1; frames < 200; frames += frames < 60 ? 7 : 19) {
        SCOPED_TRACE(frames);
        stage.TapTile(*stage.Board().GetTile(1, 1));
        // The tap must have set something going, or the restart would only be tried on a board at
        // rest.
        EXPECT_TRUE(stage.State() == GameStateIndex::PLAY || stage.Board().HasRunningTasks());
        stage.loop.RunFor(frames / 60.0);
        stage.Start(level);
        ASSERT_TRUE(stage.Settle());
        EXPECT_THAT(stage.Differences(), IsEmpty());
        EXPECT_EQ(stage.UsedObjects(), used);
    }
    stage.TapTile(*stage.Board().GetTile(1, 1));
    stage.loop.RunFor(0.2);
    // The page is destroyed in the middle of a turn. A second later nothing may be in use, not
    // even what the board uses at rest.
    stage.page->Object().Destroy();
    stage.loop.RunFor(1);
    EXPECT_EQ(stage.UsedObjects(), 0);
}

// The boards differ in the row of the tapped tile. At (1, 1) stand a 1 in a group, then an a
// beside a B, an F beside an H and an H beside a B.
INSTANTIATE_TEST_SUITE_P(Of, AnyMomentTest,
                         testing::Values(std::vector<std::string_view>{"CCCC", "0123", "1111", "2130"},
                                         std::vector<std::string_view>{"CCCC", "0123", "0aB1", "2130"},
                                         std::vector<std::string_view>{"CCCC", "0123", "0FH1", "2130"},
                                         std::vector<std::string_view>{"CCCC", "0123", "0HB1", "2130"}));

TEST(PlayPageTest, TheSecondTapOnAPopupThatHasGoneIsNoMove) {
    PageStage stage(0);
    ASSERT_TRUE(stage.Settle());
    const board::Tile& tile = *stage.Board().GetBestInteraction()->InputTiles()[0];
    // Taken while the board is free, so that the taps after the popup fall on a tile that makes a
    // move.
    const engine::Vec2 place = stage.page->View().GetTileView(tile)->Object().WorldPosition().Flat();
    ui::PopupManager::Show("QuitPopup");
    ASSERT_TRUE(stage.WaitForPopup("QuitPopup"));
    stage.loop.RunFor(1);
    ui::PopupManager::Close();
    ASSERT_TRUE(stage.loop.RunUntil([] { return !ui::PopupManager::IsChanging(); }));
    // These taps come about 0.1, 0.2 and 0.3 seconds after the popup has gone and are swallowed.
    // The one after them, at about 0.5 seconds, is played.
    for (int tap = 0; tap < 3; ++tap) {
        stage.loop.RunFor(0.1);
        stage.TapScreen(place);
        EXPECT_EQ(stage.Board().UsedMove(), 0);
    }
    stage.loop.RunFor(0.2);
    stage.TapScreen(place);
    stage.loop.RunFor(0.1);
    EXPECT_EQ(stage.Board().UsedMove(), 1) << "a quick player is not kept waiting";
}

TEST(PlayPageTest, TheBoardTakesOnlyItsOwnTaps) {
    PageStage stage(0);
    ASSERT_TRUE(stage.Settle());
    const board::Tile& tile = *stage.Board().GetBestInteraction()->InputTiles()[0];
    const engine::Vec2 place = stage.page->View().GetTileView(tile)->Object().WorldPosition().Flat();

    // A finger that came from elsewhere and lets go over the board taps, one that began on a button doesn't.
    const engine::Vec2 button = stage.page->Object().FindBelow("Gear")->WorldPosition().Flat();
    // The touch is sent in its parts, with a frame after the first two so that each is dealt with
    // by itself. The plain tap at the same place further down does count, so it is the start on
    // the button that makes the difference.
    stage.scene.Input().TouchDown(1, button);
    stage.loop.RunFrame();
    stage.scene.Input().TouchMove(1, place);
    stage.loop.RunFrame();
    stage.scene.Input().TouchUp(1, place);
    stage.loop.RunFor(0.1);
    EXPECT_EQ(stage.Board().UsedMove(), 0);

    stage.TapScreen(place);
    EXPECT_EQ(stage.Board().UsedMove(), 1);
}

}  // namespace
}  // namespace game
