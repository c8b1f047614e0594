#include "board/level/model/global_settings.h"
#include "board/level/model/score_variable_manager.h"
#include "board/model/controller/play_game_events.h"
#include "foundation/diagnostics/constants.h"
#include "game/board/progress/game_end_result.h"
#include "game/board/setup/bonus_time_event.h"
#include "game/board/setup/game_parameters_manager.h"
#include "support/game_play.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

using board::GameStateIndex;
using testing::ElementsAre;

using End = NotingView::End;

// Counts what the player is paid, and lets the coins fly for a while.
class Wallet : public IBonusTimeEvent {
public:
    explicit Wallet(GamePlay& game) : game(game) { game.board->SubjectManager().SubscribeSubjects(*this); }
    ~Wallet() override { game.board->SubjectManager().UnsubscribeSubjects(*this); }

    engine::Task<> OnDestroyBonusPiece(board::Tile&, int) override { co_await engine::Delay(1); }
    void OnStartBonusTimeHitBooster() override { movesWhenFiring = game.board->AllowedMove(); }
    void OnEndBonusTime(int clearReward) override { payments.push_back(clearReward); }

    std::vector<int> payments;
    int movesWhenFiring = -1;

private:
    GamePlay& game;
};

// Won with the tap on (0, 0): three moves and two special pieces are left.
const std::vector<std::string_view> nearlyWon{"1212121", "2121212", "12B2121", "212121F", "0012121"};
constexpr board::BoardOptions withMovesLeft{.moves = 4, .goal = 2, .wanted = board::ColorIndex(0)};
constexpr int fullReward = 20 + 2 * (3 + 2);

void RunUntilBonusTimeEnds(GamePlay& game) {
    for (int frame = 0; frame < 10000 && game.board->GetCurrentStateIndex() == GameStateIndex::BONUS;
         ++frame) {
        game.loop.RunFrame();
        game.board->Update();
    }
}

}  // namespace

TEST(LevelEndTest, LastMoveWinsOrLoses) {
    for (const int goal : {2, 3}) {
        SCOPED_TRACE(goal);
        GamePlay game({"1212", "0012"}, {.moves = 1, .goal = goal, .wanted = board::ColorIndex(0)});

        ASSERT_TRUE(game.Tap(0, 0));

        EXPECT_THAT(game.view.ends, ElementsAre(End{.isWin = goal == 2, .isForced = false}));
        EXPECT_FALSE(game.Tap(0, 1));
    }
}

TEST(LevelEndTest, BoardWithoutMovesIsShuffledOrLost) {
    GamePlay shuffled({"121", "212", "121"});
    EXPECT_EQ(shuffled.board->ShuffleCount(), 1);
    EXPECT_TRUE(shuffled.board->GetBestInteraction());

    GamePlay lost({"0#1", "###"});
    EXPECT_THAT(lost.view.ends, ElementsAre(End{.isWin = false, .isForced = true}));
}

TEST(LevelEndTest, TapBetweenTurnsIsPlayedInTheNext) {
    // Taps every cube as soon as it is drawn between two turns, the upper right one last.
    class EagerView final : public board::InstantView {
    public:
        void OnUpdateEntity(board::Tile& tile, board::Entity*) override {
            auto& play = static_cast<board::PlayGameController&>(tile.Controller());
            if (play.GetCurrentStateIndex() != GameStateIndex::AFTER_PLAY || play.UsedMove() > 0) return;
            play.HandleUserInput(tile.AsSpan());
            EXPECT_EQ(play.UsedMove(), 0);
        }
    };
    EagerView view;
    const GamePlay game({"211", "002"}, {.view = &view});

    EXPECT_EQ(game.Picture(), (std::vector<std::string>{"2..", "002"}));
    EXPECT_EQ(game.board->UsedMove(), 1);
}

TEST(LevelEndTest, ContinuedPlayForgetsTheTapThatWasHeld) {
    class Player final : public board::IPlayGameShuffleEvent {
    public:
        explicit Player(GamePlay& game) : game(game) {}
        void OnShuffle() override { game.board->HandleUserInput(game.board->GetTile(0, 0)->AsSpan()); }

    private:
        GamePlay& game;
    };
    GamePlay game({"00#0.1"});
    Player player(game);
    game.board->SubjectManager().SubscribeSubjects(player);
    ASSERT_TRUE(game.Tap(0, 0));
    ASSERT_TRUE(game.play.HasLost());

    for (const int x : {0, 1}) {
        board::Entity* const cube = game.board->CreateEntity(board::EntityIndex::NORMAL_PIECE);
        cube->As<board::IColor>()->SetColor(board::ColorIndex(0));
        game.board->GetTile(x, 0)->SetEntity(*cube);
    }
    game.board->ContinueGame(5);
    ASSERT_TRUE(game.play.Settle());

    EXPECT_EQ(game.board->GetCurrentStateIndex(), GameStateIndex::READY);
    EXPECT_EQ(game.board->UsedMove(), 1);
    EXPECT_TRUE(game.Tap(0, 0));
}

TEST(LevelEndTest, BonusTimeFiresWhatIsLeftAndPaysOnce) {
    GamePlay game(nearlyWon, withMovesLeft);
    Wallet wallet(game);
    ASSERT_TRUE(game.Tap(0, 0));
    ASSERT_TRUE(game.play.HasWon());
    const int score = game.board->Score();

    game.board->StartBonusTime();
    RunUntilBonusTimeEnds(game);
    game.board->StartBonusTime();

    EXPECT_EQ(game.board->GetCurrentStateIndex(), GameStateIndex::SUCCESS);
    EXPECT_THAT(wallet.payments, ElementsAre(fullReward));
    EXPECT_EQ(wallet.movesWhenFiring, 0);
    EXPECT_EQ(game.board->AllowedMove(), 0);
    EXPECT_EQ(game.view.CountBroken(board::EntityIndex::LINE_PIECE), 3);
    EXPECT_EQ(game.view.CountBroken(board::EntityIndex::BOMB_PIECE), 1);
    EXPECT_GE(game.board->Score(), score + 3 * GameParametersManager::Instance().bonusScore);
    EXPECT_EQ(game.view.ends.size(), 1u);
}

TEST(LevelEndTest, SkippedBonusTimePaysTheSameOnce) {
    // Before the first piece is placed, between, while they fire, and while only coins still fly.
    for (const double seconds : {0.0, 0.3, 1.2, 2.5, 60.0}) {
        SCOPED_TRACE(seconds);
        GamePlay game(nearlyWon, withMovesLeft);
        Wallet wallet(game);
        ASSERT_TRUE(game.Tap(0, 0));
        const int score = game.board->Score();
        game.board->StartBonusTime();
        const double end = game.loop.Time() + seconds;
        while (game.loop.Time() < end && game.board->GetCurrentStateIndex() == GameStateIndex::BONUS) {
            game.loop.RunFrame();
            game.board->Update();
        }
        engine::Task<> coins = game.board->WaitBonusTimeView();

        game.board->StopBonusTime();

        EXPECT_THAT(wallet.payments, ElementsAre(fullReward));
        EXPECT_GE(game.board->Score(), score + 3 * GameParametersManager::Instance().bonusScore);
        EXPECT_EQ(game.view.ends.size(), 1u);
        EXPECT_TRUE(game.loop.RunUntil([&] { return coins.IsDone(); }));
    }
}

TEST(LevelEndTest, WinnerWhoLeavesBeforeBonusTimeIsPaid) {
    GamePlay game(nearlyWon, withMovesLeft);
    Wallet wallet(game);
    ASSERT_TRUE(game.Tap(0, 0));

    game.board->StopBonusTime();
    game.board->StopBonusTime();

    EXPECT_THAT(wallet.payments, ElementsAre(fullReward));
}

TEST(LevelEndTest, ForcedWinAndUnfinishedPlayPayNothing) {
    for (const bool isForcedWin : {true, false}) {
        GamePlay game(nearlyWon, withMovesLeft);
        Wallet wallet(game);
        if (isForcedWin) game.board->PushState(GameStateIndex::SUCCESS, board::ForcedEnd{});

        game.board->StartBonusTime();
        game.board->StopBonusTime();

        EXPECT_THAT(wallet.payments, testing::IsEmpty());
    }
}

TEST(LevelEndTest, BrokenFlightDoesNotHoldBonusTime) {
    class BrokenView final : public NotingView {
        engine::Task<> OnSendBooster(board::Tile&, double) override {
            co_await engine::NextFrame();
            throw std::runtime_error("no such effect");
        }
    } view;
    board::BoardOptions options = withMovesLeft;
    options.view = &view;
    GamePlay game(nearlyWon, options);
    Wallet wallet(game);
    ASSERT_TRUE(game.Tap(0, 0));

    game.board->StartBonusTime();
    RunUntilBonusTimeEnds(game);

    EXPECT_EQ(game.board->GetCurrentStateIndex(), GameStateIndex::SUCCESS);
    EXPECT_THAT(wallet.payments, ElementsAre(fullReward));
}

TEST(GameEndResultTest, StarsGoByTheLastThresholdReached) {
    const board::ScoreVariableManager variables;
    board::ScoreGlobalSetting setting(3, variables);
    struct Case {
        std::vector<int> thresholds;
        int score, grade;
    };
    const std::vector<Case> cases{{{100, 200, 300}, 99, 0},
                                  {{100, 200, 300}, 100, 1},
                                  {{100, 200, 300}, 300, 3},
                                  {{300, 100, 200}, 150, 2},
                                  {{100, 200}, 500, foundation::QorviConstants::Fail}};
    for (const Case& test : cases) {
        board::ScoreParameter parameter;
        parameter.scores = test.thresholds;
        setting.SetParameter(&parameter);
        GameEndResult result;
        result.score = test.score;
        result.scoreGlobalSetting = &setting;
        EXPECT_EQ(result.CalculateGrade(), test.grade);
    }
}

}  // namespace game
