/*
 * Plays small boards through whole turns and checks moves, score, pictures and endings. A board is
 * drawn as rows of text with the top row first, while y counts up from the bottom row. The fixture
 * loads the picture, the start brings the board to READY, a tap sets off hits and falls, and the
 * steps from makeSteps run before the next tap. Hooks on the shared game, such as makeSteps and
 * makeStates, are set before the board is loaded. Later tests compare a clone with its source.
 */
#include "board/model/controller/play_game_controller.h"

#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"
#include "board/abilities/fly_away/fly_away_attack_data.h"
#include "board/model/controller/end_game_states.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/play_game_events.h"
#include "board/model/controller/play_game_state.h"
#include "board/model/controller/ready_game_state.h"
#include "board/model/grid/tile_lock.h"
#include "board/model/rules/editor_logger.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "support/plain_game.h"
#include "support/slow_view.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// Notes how each play ended, so that a test can also see that it ended just once. A win is noted
// as won whatever isForced says.
class EndView : public SlowView {
public:
    void OnGameEnd(bool isWin, int, bool isForced) override {
        ends.push_back(isWin ? "won" : isForced ? "forced to lose" : "lost");
    }
    std::vector<std::string> ends;
};

class PlayTest : public testing::Test {
protected:
    PlayTest() {
        // Refills come out as 9, which no picture loaded in this file uses, so a 9 on the board is
        // a piece that was dropped in.
        game->makeColorStrategy = [](PlayGameController&) { return std::make_unique<AlwaysNine>(); };
    }
    void Load(const std::vector<std::string_view>& picture, int moves = 10, int goal = 1000) {
        board = LoadBoard(game, picture, {.moves = moves, .goal = goal, .view = &view});
    }
    void LoadAndStart(const std::vector<std::string_view>& picture, int moves = 10, int goal = 1000) {
        view.BeInstant();
        Load(picture, moves, goal);
        ASSERT_TRUE(HeadlessPlay(*board).Start());
    }
    bool Tap(int x, int y) { return HeadlessPlay(*board).Tap(*board->GetTile(x, y)); }

    std::shared_ptr<PlainGame> game = std::make_shared<PlainGame>();
    EndView view;
    std::unique_ptr<PlayGameController> board;
};

TEST_F(PlayTest, AGroupGoesAndItsColumnsFall) {
    LoadAndStart({"CCC", "012", "334", "335"});
    // Four 3s touch each other, so they go for 10 points each. In column 0 the 0 falls from row 2
    // to row 0 and two 9s follow it; column 2 loses nothing and stays.
    ASSERT_TRUE(Tap(1, 0));
    EXPECT_THAT(Picture(*board), ElementsAre("CCC", "992", "994", "015"));
    EXPECT_EQ(board->AllowedMove(), 9);
    EXPECT_EQ(board->UsedMove(), 1);
    EXPECT_EQ(board->Score(), 40);
}

TEST_F(PlayTest, TellsItsCourseOnlyWhenAskedTo) {
    std::vector<std::string> lines;
    const engine::Subscription listening = engine::Console::Listen(
        [&](engine::ConsoleEntry, std::string_view line) { lines.emplace_back(line); });
    LoadAndStart({"CC", "00", "11"});
    Tap(0, 0);
    EXPECT_THAT(lines, testing::IsEmpty());

    // The filter is shared by the whole program, so the old value is put back before the checks.
    const LogType standing = std::exchange(EditorLogger::Filter, LogType::Log);
    Tap(0, 0);
    board->ShowCurrentStates();
    EditorLogger::Filter = standing;
    for (const char* line : {"PushState: PLAY", "UnlockDrop: [TILE(1,0)", "PopState: 2, AFTER_PLAY",
                             "ActivateStep END: ", "    State: READY"}) {
        EXPECT_THAT(lines, testing::Contains(testing::HasSubstr(line)));
    }
}

TEST_F(PlayTest, PiecesFallThroughHolesOnlyToWhereTheyAreOwed) {
    LoadAndStart({"CC", "01", "||", "22", "34"});
    // The two holes at y = 2 keep no piece: once the 2s are gone, 0 and 1 pass them from y = 3 and
    // rest at y = 1.
    ASSERT_TRUE(Tap(0, 1));
    EXPECT_THAT(Picture(*board), ElementsAre("CC", "99", "||", "01", "34"));
}

TEST_F(PlayTest, LargeEntitiesFallAsOne) {
    view.BeInstant();
    Load({"...", "...", "...", "22.", "0#1"});
    // The crate is two tiles wide and lies over the 2s. Once they are gone it has to come down in
    // both columns together, and both tiles then hold the same pointer.
    board->GetTile(0, 2)->SetEntity(*board->Arena().Make<Crate>(2, 1));
    ASSERT_TRUE(HeadlessPlay(*board).Start());
    ASSERT_TRUE(Tap(0, 1));
    const Entity* const crate = board->GetTile(0, 1)->Piece();
    ASSERT_TRUE(crate);
    EXPECT_EQ(crate->Index(), EntityIndex::TREASURE_PIECE);
    EXPECT_EQ(board->GetTile(1, 1)->Piece(), crate);
    EXPECT_EQ(board->GetTile(0, 2)->Piece(), nullptr);
}

TEST_F(PlayTest, ATapThatMakesNothingCostsNothing) {
    LoadAndStart({"01", "10", "22"});
    // The 1 at (0, 1) has no equal neighbour, since the other 1 is only diagonal to it. The tap is
    // accepted, yet no move is taken.
    ASSERT_TRUE(Tap(0, 1));
    EXPECT_EQ(board->AllowedMove(), 10);
    EXPECT_THAT(Picture(*board), ElementsAre("01", "10", "22"));
}

TEST_F(PlayTest, TheLastMoveCanStillWin) {
    LoadAndStart({"00", "12"}, 1, 2);
    // One move and a goal of two: the tap uses the last move and clears both 0s, and the win has
    // to count before the lack of moves does.
    ASSERT_TRUE(Tap(0, 1));
    EXPECT_THAT(view.ends, ElementsAre("won"));
    EXPECT_FALSE(Tap(0, 0)) << "nothing is left to do";
}

TEST_F(PlayTest, APlayWithoutMovesIsLostUntilItIsContinued) {
    LoadAndStart({"CC", "00", "12", "11"}, 1);
    ASSERT_TRUE(Tap(0, 2));
    EXPECT_THAT(view.ends, ElementsAre("lost"));
    board->ContinueGame(5);
    ASSERT_TRUE(HeadlessPlay(*board).Settle());
    EXPECT_EQ(board->AllowedMove(), 5);
    EXPECT_TRUE(Tap(0, 0));
    EXPECT_EQ(board->AllowedMove(), 4);
}

// Gives back a prepared result, once it may.
class ResultStep final : public AfterMatchStep {
public:
    explicit ResultStep(std::function<engine::Task<StepResult>()> run) : run(std::move(run)) {}
    engine::Task<StepResult> Activate(PlayGameController&, bool) override { return run(); }

private:
    std::function<engine::Task<StepResult>()> run;
};

// Takes the result by value, so the coroutine keeps its own copy. The lambdas that call it are
// plain functions and hold nothing that the task would need after they return.
engine::Task<StepResult> Answer(StepResult result) {
    co_return result;
}
// The co_return that is never reached still makes this a coroutine, so the exception goes into the
// task rather than out of the call.
engine::Task<StepResult> Break() {
    throw std::runtime_error("the step broke");
    co_return StepResult::FINISHED;
}

TEST_F(PlayTest, AStepCanEndThePlay) {
    int laterSteps = 0;
    game->makeSteps = [&] {
        std::vector<std::unique_ptr<AfterMatchStep>> steps;
        steps.push_back(std::make_unique<ResultStep>([] { return Answer(StepResult::GAME_OVER); }));
        steps.push_back(std::make_unique<ResultStep>([&] {
            ++laterSteps;
            return Answer(StepResult::FINISHED);
        }));
        return steps;
    };
    LoadAndStart({"00"});
    EXPECT_THAT(view.ends, ElementsAre("forced to lose"));
    EXPECT_EQ(laterSteps, 0);
}

TEST_F(PlayTest, ABrokenStepDoesNotStopThePlay) {
    game->makeSteps = [] {
        std::vector<std::unique_ptr<AfterMatchStep>> steps;
        steps.push_back(std::make_unique<ResultStep>([] { return Break(); }));
        steps.push_back(std::make_unique<ResultStep>([] { return Answer(StepResult::WAIT_UPDATE); }));
        return steps;
    };
    LoadAndStart({"00", "11"});
    EXPECT_EQ(board->GetCurrentStateIndex(), GameStateIndex::READY);
    EXPECT_TRUE(Tap(0, 0));
}

engine::Task<StepResult> Linger(StepResult result) {
    co_await engine::Delay(1.0);
    co_return result;
}

TEST_F(PlayTest, AStepMayTakeItsTimeWithoutAScreen) {
    engine::FrameLoop frames(engine::MakeVirtualClock(0.25));
    game->makeSteps = [] {
        std::vector<std::unique_ptr<AfterMatchStep>> steps;
        steps.push_back(std::make_unique<ResultStep>([] { return Linger(StepResult::FINISHED); }));
        return steps;
    };
    LoadAndStart({"00", "11"});
    EXPECT_EQ(board->GetCurrentStateIndex(), GameStateIndex::READY);
    // The loop is local while the board belongs to the fixture, so the board is dropped here,
    // before the loop that its delays run on.
    board.reset();
}

TEST_F(PlayTest, TheStepsLookAgainOnlyAtABoardThatMayHaveChanged) {
    class Look final : public AfterMatchStep {
    public:
        explicit Look(int& looks) : looks(looks) {}
        engine::Task<StepResult> Activate(PlayGameController&, bool) override {
            ++looks;
            return Answer(StepResult::UNCHANGED);
        }
        // Marks the step as one that reads the board and does not change it, which lets the turn
        // skip it when nothing has changed since the last look.
        bool OnlyLooks() const override { return true; }

    private:
        int& looks;
    };
    const auto countLooks = [&](const std::function<engine::Task<StepResult>()>& between) {
        engine::FrameLoop frames(engine::MakeVirtualClock(0.25));
        int looks = 0;
        // Captures locals by reference, so each call sets it afresh and drops the board before
        // those locals go.
        game->makeSteps = [&] {
            std::vector<std::unique_ptr<AfterMatchStep>> steps;
            steps.push_back(std::make_unique<Look>(looks));
            steps.push_back(std::make_unique<ResultStep>(between));
            steps.push_back(std::make_unique<Look>(looks));
            return steps;
        };
        LoadAndStart({"CC", "00", "11"});
        // Starting has already run the steps; just the looks of the tap are to count.
        looks = 0;
        EXPECT_TRUE(Tap(0, 1));
        board.reset();
        return looks;
    };
    EXPECT_EQ(countLooks([] { return Answer(StepResult::UNCHANGED); }), 1);
    EXPECT_EQ(countLooks([] { return Answer(StepResult::FINISHED); }), 2);
    EXPECT_EQ(countLooks([] { return Linger(StepResult::UNCHANGED); }), 2)
        << "something else may have happened while the step waited";
}

TEST_F(PlayTest, TheTurnGoesOnAfterItsComboThoughItCouldNotBeShown) {
    class BrokenCombo : public InstantView {
    public:
        engine::Task<> OnShowCombo(int combo) override {
            shown.push_back(combo);
            throw std::runtime_error("the combo broke");
            co_return;
        }
        std::vector<int> shown;
    } broken;
    game->showComboCount = 1;
    // The old function is copied into the capture before makeStates is replaced; calling
    // game->makeStates inside would call this lambda again without end.
    game->makeStates = [usual = game->makeStates] {
        std::vector<std::unique_ptr<GameState>> states = usual();
        states.push_back(std::make_unique<ShowComboGameState>());
        return states;
    };
    const auto play = LoadBoard(game, {"00", "11"}, {.view = &broken});
    ASSERT_TRUE(HeadlessPlay(*play).Start());
    EXPECT_TRUE(HeadlessPlay(*play).Tap(*play->GetTile(0)));
    EXPECT_THAT(broken.shown, ElementsAre(1));
}

TEST_F(PlayTest, FallingPiecesHoldTheTurn) {
    LoadAndStart({"CC", "01", "22", "34"});
    EndView slow;
    board = LoadBoard(game, {"CC", "01", "22", "34"}, {.view = &slow});
    board->StartGame();
    while (board->GetCurrentStateIndex() != GameStateIndex::READY)
        board->Update();
    ASSERT_TRUE(board->HandleUserInput(board->GetTile(0, 1)->AsSpan()));
    // Frames alone do not finish the view's animations, so twenty updates leave the turn where it
    // is. After the Finish() calls the fall begins and keeps its target tile locked.
    for (int frame = 0; frame < 20; ++frame)
        board->Update();
    EXPECT_EQ(board->GetCurrentStateIndex(), GameStateIndex::PLAY) << "the hits are still shown";
    slow.Finish();
    slow.Finish();
    for (int frame = 0; frame < 20; ++frame)
        board->Update();
    EXPECT_TRUE(board->GetTile(0, 1)->IsLocked()) << "a piece falls into it";
    slow.Fail();
    EXPECT_FALSE(board->GetTile(0, 1)->IsLocked()) << "a broken fall must not freeze the board";
    slow.BeInstant();
    EXPECT_TRUE(HeadlessPlay(*board).Settle());
    EXPECT_THAT(Picture(*board), ElementsAre("CC", "99", "01", "34"));
}

TEST_F(PlayTest, TapsDuringAPlayRaiseTheCombo) {
    LoadAndStart({"00", "11", "22"});
    // Both taps count: the 0s and then the 2s go, and the 1s fall from y = 1 to y = 0. Without a C
    // in the picture nothing is refilled.
    board->HandleUserInput(board->GetTile(0, 2)->AsSpan());
    board->Update();
    board->HandleUserInput(board->GetTile(0, 0)->AsSpan());
    EXPECT_TRUE(HeadlessPlay(*board).Settle());
    EXPECT_EQ(board->UsedMove(), 2);
    EXPECT_THAT(Picture(*board), ElementsAre("..", "..", "11"));
}

// The first tap breaks.
class BrokenPlay final : public PlayGameController {
public:
    using PlayGameController::PlayGameController;
    engine::Task<std::optional<Interactions>> Interact(std::span<Tile* const> touched) override {
        // The exchange hands back true the first time, so the first call throws; after that the
        // calls go on to the base class.
        if (!std::exchange(isBroken, false)) co_return co_await PlayGameController::Interact(touched);
        throw std::runtime_error("the tap broke");
    }

private:
    bool isBroken = true;
};

TEST_F(PlayTest, ABrokenTapLeavesTheBoardOpen) {
    BrokenPlay play(game, {.view = &view, .seed = 1});
    play.InitializeBeforeLoad();
    play.SetWidth(2);
    play.SetHeight(1);
    for (int x = 0; x < 2; ++x) {
        Tile& tile = *play.CreateTile(x, 0);
        tile.AddOrUpdateEntity(*play.Arena().Make<NormalPiece>(ColorIndex(1)));
        play.Tiles().push_back(&tile);
    }
    play.SetAllowedMove(3);
    DestroyEntityMission& mission = *play.Arena().Make<DestroyEntityMission>(play.GetTile(0)->Piece());
    // Nine is more than the two pieces can give, so the second tap does not win the play.
    mission.SetGoal(9);
    play.Missions() = {&mission};
    play.InitializeAfterLoad();
    view.BeInstant();
    HeadlessPlay headless(play);
    ASSERT_TRUE(headless.Start());
    headless.Tap(*play.GetTile(0));
    EXPECT_EQ(play.AllowedMove(), 3);
    headless.Tap(*play.GetTile(0));
    EXPECT_EQ(play.AllowedMove(), 2);
}

TEST_F(PlayTest, ACopySharesNothingThatChanges) {
    LoadAndStart({"CCC", "012", "334", "335"});
    board->GetTile(0, 0)->SetDropDirections({Direction::RIGHT});
    board->GetTile(0, 0)->Piece()->SetIsMoving(true);

    const std::unique_ptr<PlayGameController> copy = board->Clone();
    EXPECT_EQ(Checksum(*copy), Checksum(*board));
    EXPECT_EQ(copy->View(), nullptr);
    EXPECT_THAT(copy->GetTile(0, 0)->DropDirections(), ElementsAre(Direction::RIGHT));

    const std::vector<std::string> before = Picture(*board);
    // The 3 at (1, 1) becomes a 7 in the copy, so the tap there clears three pieces while the
    // source keeps its four 3s.
    copy->GetTile(1, 1)->Piece()->As<IColor>()->SetColor(ColorIndex(7));
    ASSERT_TRUE(HeadlessPlay(*copy).Tap(*copy->GetTile(0, 0)));
    EXPECT_NE(Picture(*copy), before);
    EXPECT_EQ(Picture(*board), before);
    EXPECT_EQ(board->Missions()[0]->GetRemainCount(*board), 1000);
    EXPECT_LT(copy->Missions()[0]->GetRemainCount(*copy), 1000);

    // Used again, it plays on its new tiles.
    copy->CloneTilesFrom(*board);
    EXPECT_EQ(Picture(*copy), before);
    ASSERT_TRUE(HeadlessPlay(*copy).Tap(*copy->GetTile(0, 0)));
    EXPECT_THAT(Picture(*copy), testing::Each(testing::Not(testing::HasSubstr("."))));
}

TEST_F(PlayTest, ACopyWaitsForNoFlightOfItsSource) {
    LoadAndStart({"00", "11"});
    DynamicFlyAwayAbility ability(1, nullptr, nullptr);
    FlyAwayAttackData flight(ability, nullptr, {board->GetTile(0), board->GetTile(0)->Piece()});
    // BeginApproach() makes the source unstable until EndApproach() is called. The clone takes
    // over no count of the flight, as no EndApproach() would ever reach it.
    flight.BeginApproach(*board);
    ASSERT_FALSE(board->IsBoardStable());
    const std::unique_ptr<PlayGameController> copy = board->Clone();
    EXPECT_EQ(copy->GetTile(0)->FlyAwayCount(), 0);
    EXPECT_TRUE(HeadlessPlay(*copy).Tap(*copy->GetTile(0, 1)));
    flight.EndApproach(*board);
}

// Hands out one of its gifts after each turn, for points.
class GiftStep final : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool) override {
        controller.AddScore(gifts--);
        co_return StepResult::FINISHED;
    }
    // Gives a copy's step the count of its source, so both go on from the same number. The cast
    // relies on other being a GiftStep as well.
    void TakeOver(const AfterMatchStep& other) override { gifts = static_cast<const GiftStep&>(other).gifts; }

private:
    int gifts = 3;
};

TEST_F(PlayTest, TheStepsOfACopyUseUpNothingOfItsSource) {
    game->makeSteps = [] {
        std::vector<std::unique_ptr<AfterMatchStep>> steps;
        steps.push_back(std::make_unique<GiftStep>());
        return steps;
    };
    LoadAndStart({"00", "11"});
    const std::unique_ptr<PlayGameController> copy = board->Clone();
    ASSERT_TRUE(HeadlessPlay(*copy).Tap(*copy->GetTile(0)));
    ASSERT_TRUE(Tap(0, 0));
    // The start gives 3, the two 1s give 20 and the tap's step gives 2. If the copy shared the
    // counter, it would have taken the 2 first and left 1 here, for a total of 24.
    EXPECT_EQ(board->Score(), 3 + 20 + 2);
    EXPECT_EQ(copy->Score(), board->Score());
}

TEST_F(PlayTest, StepsWaitForAFrameThatHasTimeLeft) {
    struct BusyView final : InstantView {
        bool IsFrameUsedUp() const override { return isBusy; }
        bool isBusy = false;
    } busyView;
    game->makeSteps = [] {
        std::vector<std::unique_ptr<AfterMatchStep>> steps;
        steps.push_back(std::make_unique<GiftStep>());
        return steps;
    };
    PlayGameController busy(game, {.view = &busyView});
    FillBoard(busy, {"00", "11"}, {});
    ASSERT_TRUE(HeadlessPlay(busy).Start());
    busyView.isBusy = true;
    // The frame is reported as used up, so the pushed state runs no step yet and the score stays
    // at the 3 from the start.
    busy.PushState(GameStateIndex::AFTER_PLAY);
    EXPECT_EQ(busy.Score(), 3);
    busyView.isBusy = false;
    ASSERT_TRUE(HeadlessPlay(busy).Settle());
    EXPECT_EQ(busy.Score(), 3 + 2);
}

TEST_F(PlayTest, ACopyHoldsALargeEntityOnce) {
    Load({"...", "..."});
    board->GetTile(0, 0)->SetEntity(*board->Arena().Make<Crate>(2, 2));
    const std::unique_ptr<PlayGameController> copy = board->Clone();
    const Entity* const crate = copy->GetTile(0, 0)->Piece();
    ASSERT_TRUE(crate);
    EXPECT_NE(crate, board->GetTile(0, 0)->Piece());
    // Tiles are numbered row by row from the bottom. On this board of width 3 the crate's other
    // tiles (1, 0), (0, 1) and (1, 1) are 1, 3 and 4.
    for (int index : {1, 3, 4})
        EXPECT_EQ(copy->GetTile(index)->Piece(), crate);
}

TEST_F(PlayTest, ACopyTakesNoStrangerForALargeEntityThatWasMoved) {
    Load({".1"});
    board->GetTile(0)->SetEntity(*board->Arena().Make<Crate>(1, 1));
    // The inner MoveEntities() below runs first: it puts the crate on tile 1 and hands back the 1
    // that stood there, which the outer call puts on tile 0.
    const EntityArray crate = board->GetTile(0)->DetachCanMoveEntities();
    // Until the move is reported, the crate still names the tile that it came from.
    board->MoveEntities(*board->GetTile(0), board->MoveEntities(*board->GetTile(1), crate));
    EXPECT_THAT(Picture(*board->Clone()), ElementsAre("1X"));
}

TEST_F(PlayTest, ABoardMayEndWithLocksHeld) {
    Load({"01"});
    board->Arena().Make<TileLock>(*board->GetTile(0));
    board.reset();
}

TEST_F(PlayTest, ClosingThePlayEndsWhatRuns) {
    Load({"CC", "01", "22"});
    board->StartGame();
    while (board->GetCurrentStateIndex() != GameStateIndex::READY)
        board->Update();
    // The view is not instant here, so the hit is still under way after one update and its task is
    // running.
    board->HandleUserInput(board->GetTile(0, 0)->AsSpan());
    board->Update();
    EXPECT_TRUE(board->HasRunningTasks());
    board->DestroySelf();
    EXPECT_FALSE(board->HasRunningTasks());
    EXPECT_FALSE(board->CanPlay());
    // The view ends its animations after the play is closed; that must not wake what DestroySelf()
    // has ended.
    view.Finish();
}

}  // namespace
}  // namespace board
