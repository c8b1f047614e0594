/*
 * Checks the solver from its parts up to whole games: first the score of a single move, then the
 * choice among scored moves, then plays from start to end. SolverExecutor tries each move out and
 * lists the choices with their scores, a pick strategy takes one of them, and a solver repeats
 * this until the game ends or it gives up. The small boards are drawn as text, where tiles count
 * from the left of the bottom row upwards and the row of C at the top holds creators but no cubes.
 */
#include "board/entities/dummy_piece.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "board/model/rules/interaction_strategy.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "support/folders.h"
#include "support/plain_game.h"
#include "tools/play/solve.h"
#include "tools/solver/basic_solvers.h"
#include "tools/solver/solver_executor.h"
#include "tools/solver/solver_simulation.h"
#include "tools/solver/solver_strategies.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace tools {
namespace {

using testing::ElementsAre;
using testing::Pair;

// A board of the game that is drawn as text, see board::FillBoard. Without a view unless it is given one.
class DrawnBoard {
public:
    // The view and the seed are needed when the controller is made, while FillBoard gets all the
    // options. Start comes last, since it has to find the drawn pieces in place.
    explicit DrawnBoard(const std::vector<std::string_view>& picture, board::BoardOptions options = {})
        : controller(std::make_shared<game::CustomGameInitializer>(),
                     {.view = options.view, .seed = options.seed}) {
        board::FillBoard(controller, picture, options);
        board::HeadlessPlay(controller).Start();
    }

    // Declared before the controller, so that the loop is there first and goes away last.
    engine::FrameLoop loop{engine::MakeVirtualClock()};
    game::CustomPlayGameController controller;
};

// Pairs the first tile of each choice with its score, in the order in which the executor offers
// them.
std::vector<std::pair<int, int>> ScoresByTile(board::PlayGameController& controller) {
    GetScoreBySimulationStrategy scores;
    DefaultWeightStrategy weights;
    std::vector<std::pair<int, int>> found;
    for (const SolverChoice& choice : SolverExecutor::GetAvailableChoices(controller, scores, weights))
        found.emplace_back(choice.inputs.front(), choice.score);
    return found;
}

// -- what a move is worth

TEST(SolverSimulation, CountsHitsMissionsAndNewSpecialPieces) {
    DrawnBoard drawn({"CCCCC",  //
                      "11111",  //
                      "23200",  //
                      "32323"},
                     {.goal = 50, .wanted = board::ColorIndex(0)});
    const uint64_t before = Checksum(drawn.controller);
    // Two wanted cubes, and five others that leave a special piece.
    const std::vector<std::pair<int, int>> scores = ScoresByTile(drawn.controller);
    // Rows of five put the two 0s at tiles 8 and 9. Each wanted cube is worth 10000, which makes
    // 20000.
    EXPECT_THAT(scores, testing::Contains(Pair(8, 20000)));
    // Tile 10 begins the row of 1s: five hits at 10 each, and 1000 for the special piece they
    // leave, which makes 1050.
    EXPECT_THAT(scores, testing::Contains(Pair(10, 5 * 10 + 1000)));
    EXPECT_EQ(Checksum(drawn.controller), before) << "trying out changed the board";
}

TEST(SolverSimulation, KnowsTheMoveThatWinsEvenWhenItIsTheLast) {
    // V is at tile 4 and clears its column down to the 2 at tile 0. The two 0s at tiles 10 and 11
    // could be tapped as well, yet the list is expected to hold nothing but the winning move.
    DrawnBoard drawn({"CCCC",  //
                      "1200",  //
                      "V121",  //
                      "2010"},
                     {.moves = 1, .goal = 1, .wanted = board::ColorIndex(2)});
    // The line piece takes the only wanted cube some frames after the tap.
    EXPECT_THAT(ScoresByTile(drawn.controller),
                ElementsAre(Pair(4, GetScoreBySimulationStrategy().ClearScore())));
}

TEST(SolverSimulation, DropsPlaceholdersThatNeverMatch) {
    DrawnBoard drawn({"CC",  //
                      "00",  //
                      "00",  //
                      "12"});
    DefaultWeightStrategy weights;
    GetScoreBySimulationStrategy scores(2);
    auto choices = SolverExecutor::GetAvailableChoices(drawn.controller, scores, weights);
    // The block of 0s is the only group that matches, and it is offered as four choices.
    ASSERT_EQ(choices.size(), 4u);
    board::PlayGameController& after = *choices.front().controller;
    // The four emptied cells are filled with placeholders. With the single 1 and 2 below them
    // nothing matches any more, so a second look finds no choice.
    EXPECT_EQ(after.GetEntityCount(board::EntityIndex::DUMMY), 4);
    EXPECT_TRUE(SolverExecutor::GetAvailableChoices(after, scores, weights).empty());
}

TEST(SolverWeights, MakeTimeBombsUrgent) {
    DefaultWeightStrategy weights;
    // The values fit 120000 less 20000 for each turn left, but at least 10000: five turns give
    // 20000, while six would give 0 and get 10000 instead.
    const std::pair<int, float> cases[]{{0, 120000}, {1, 100000}, {5, 20000}, {6, 10000}, {30, 10000}};
    for (const auto& [turns, worth] : cases)
        EXPECT_EQ(weights.GetTimeBombScore(turns), worth) << turns;
}

TEST(SolverWeights, OfAFileGrowByTheKindsThatItLacks) {
    FileWeightStrategy weights;
    EXPECT_EQ(weights.GetMissionWeight(), 20);
    // Asking for a kind that has no weight yet answers 1 and also enters it, so this call has to
    // come before the look into the table.
    EXPECT_EQ(weights.GetEntityWeight(board::DummyPiece()), 1);
    EXPECT_THAT(weights.Weights().entityWeight, testing::Contains(Pair(board::EntityIndex::DUMMY, 1)));
}

// -- which move is made

TEST(SolverPick, FollowsTheSkill) {
    std::vector<SolverChoice> choices;
    // The input is the same number as the score, so what Pick returns tells which score was
    // chosen.
    for (const int score : {30, 10, 40, 20})
        choices.push_back({{score}, score, nullptr});
    EXPECT_THAT(PickOnlyBestStrategy().Pick(choices), ElementsAre(40));
    // The mean runs from the worst choice at 0 to the best at 1, and values outside count as the
    // nearer end. With a spread of 0 there is no chance in it: 0.5 lies between 20 and 30 and
    // takes 30.
    const std::pair<float, int> cases[]{{1, 40}, {7, 40}, {0, 10}, {-1, 10}, {0.5, 30}};
    for (const auto& [mean, picked] : cases)
        EXPECT_THAT(PickStandardTableStrategy(mean, 0).Pick(choices), ElementsAre(picked)) << mean;

    std::map<int, int> picks;
    for (int pick = 0; pick < 1000; ++pick)
        ++picks[PickMostlyBestStrategy().Pick(choices).front()];
    // The map is sorted by key and must hold just these two, so 10 and 20 may not be picked even
    // once in 1000 tries. The limits are wide because the picks are random.
    EXPECT_THAT(picks, ElementsAre(Pair(30, testing::AllOf(testing::Gt(80), testing::Lt(220))),
                                   Pair(40, testing::Gt(780))));
}

TEST(SolverPick, LooksAheadAsFarAsItMay) {
    // The two in the middle are worth little, but let the wanted cubes meet.
    DrawnBoard drawn({"CC",  //
                      "02",  //
                      "11",  //
                      "03"},
                     {.goal = 50, .wanted = board::ColorIndex(0)});
    // Scores the first move with a solver that looks the given number of moves ahead.
    // GetAvailableChoices gives the worth of the move itself, and CalculateExtraScores then adds
    // what the moves after it can bring.
    const auto scoreWith = [&](int dimension, SolverSettings settings) {
        BasicSolver solver(std::make_unique<GetScoreBySimulationStrategy>(dimension),
                           std::make_unique<MoveReadyStateStrategy>(),
                           std::make_unique<PickOnlyBestStrategy>());
        auto choices = SolverExecutor::GetAvailableChoices(drawn.controller, solver.ScoreStrategy(),
                                                           solver.WeightStrategy());
        SolverExecutor::CalculateExtraScores(solver, settings, choices);
        return choices.at(0).score;
    };
    EXPECT_EQ(scoreWith(1, {}), 20);
    // Two 1s give 20. Once they are gone, the upper 0 falls onto the lower one and the pair is
    // worth 20000, of which half counts by default because it comes one move later.
    EXPECT_EQ(scoreWith(2, {}), 20 + 20000 / 2);
    // A multiple of 1 counts the later move in full. Looking three moves ahead adds nothing more.
    EXPECT_EQ(scoreWith(3, {.simulationMultiple = 1}), 20 + 20000) << "no third move is left";
    // A limit below zero has run out before the first look ahead, so the move keeps its own score.
    EXPECT_EQ(scoreWith(2, {.moveLimitSeconds = -1}), 20) << "out of time";
}

TEST(SolverPick, MakesASingleMoveOrOnlyNamesIt) {
    // The pair at the bottom is offered first, but only the other one leads to a win.
    DrawnBoard drawn({"CCCC",  //
                      "0234",  //
                      "1145",  //
                      "0322"},
                     {.moves = 5, .goal = 2, .wanted = board::ColorIndex(0)});
    const auto solver = MakeSolver(Skill::Best);
    SolverExecutor executor;
    // Tiles 4 and 5 hold the two 1s. Taking them lets the 0 at tile 8 fall onto the one at tile 0,
    // and that pair meets the goal of 2. The 2s at tiles 2 and 3 open no such way.
    EXPECT_THAT(executor.MoveOne(drawn.controller, *solver, false).Result(), ElementsAre(4));
    // With false the move is named but not made, so all five are left; with true the same move is
    // made and costs one.
    EXPECT_EQ(drawn.controller.AllowedMove(), 5);
    EXPECT_THAT(executor.MoveOne(drawn.controller, *solver, true).Result(), ElementsAre(4));
    EXPECT_EQ(drawn.controller.AllowedMove(), 4);
}

// -- whole games

TEST(Solver, WinsWithTheLastMoveWithAndWithoutAView) {
    const std::vector<std::string_view> picture{"CCCC",  //
                                                "1200",  //
                                                "V121",  //
                                                "2010"};
    const auto solver = MakeSolver(Skill::Best);
    DrawnBoard drawn(picture, {.moves = 1, .goal = 1, .wanted = board::ColorIndex(2)});
    auto task = solver->StartSolver(drawn.controller, {});
    // Without a view nothing waits for a frame: the whole game is played within StartSolver.
    ASSERT_TRUE(task.IsDone());
    const std::optional<SolverResult> result = task.Result();
    EXPECT_TRUE(result->isCleared);
    EXPECT_EQ(result->usedMoveCount, 1);
    EXPECT_THAT(result->moveInfos, ElementsAre(4));
    EXPECT_TRUE(result->leftMissions.empty());

    // This play starts from the same picture but runs through Solve. The loop inside drawn serves
    // it too, so drawn has to stay alive until the end.
    LevelPlay watched(std::make_shared<game::CustomGameInitializer>(), 0, 1);
    board::FillBoard(watched.board, picture, {.moves = 1, .goal = 1, .wanted = board::ColorIndex(2)});
    EXPECT_TRUE(Solve(watched, *solver).isCleared);
}

TEST(Solver, TellsWhatIsLeftOfALostGame) {
    DrawnBoard drawn({"CCC",  //
                      "001",  //
                      "122",  //
                      "2#1"},
                     {.moves = 1, .goal = 50});
    auto task = MakeSolver(Skill::Hint)->StartSolver(drawn.controller, {});
    const std::optional<SolverResult> result = task.Result();
    EXPECT_FALSE(result->isCleared);
    EXPECT_EQ(result->failReason, FailReason::OutOfMoves);
    // The one move takes two cubes of the 50.
    EXPECT_THAT(result->leftMissions, ElementsAre(Pair(board::EntityIndex::NORMAL_PIECE, 48)));
    // Nine cells without the hole at # make eight, and they are full again after the move. The
    // creators are counted as a kind of their own.
    EXPECT_THAT(*result->leftEntities, ElementsAre(Pair(board::EntityIndex::NORMAL_PIECE, 8),
                                                   Pair(board::EntityIndex::DEFAULT_CREATOR, 3)));
}

TEST(Solver, GivesUpWhenItNeverGetsToMove) {
    struct Never : IMoveStrategy {
        bool MoveWhen(board::PlayGameController&) override { return false; }
    };
    // The strategy never allows a move, so the solver has to notice by itself that it gets nowhere
    // instead of waiting forever.
    BasicSolver idle(std::make_unique<GetScoreByHintStrategy>(), std::make_unique<Never>(),
                     std::make_unique<PickOnlyBestStrategy>());
    DrawnBoard drawn({"CC", "00"});
    const std::optional<SolverResult> result = idle.StartSolver(drawn.controller, {}).Result();
    EXPECT_EQ(result->failReason, FailReason::InvalidSolver);
    // No number of moves was given, so the board has its 30 and none is used. The pieces left are
    // the two cubes and the two creators of the picture.
    EXPECT_EQ(
        result->ToString(),
        "dd: 2, cl: False, im: 30, um: 0, sh: 0, cc: 0, Mcc: 0\n'NORMAL_PIECE_2','DEFAULT_CREATOR_2'\n\n");
}

TEST(Solver, EndsThoughItTapsWhileTheBoardMoves) {
    BasicSolver hasty(std::make_unique<GetScoreByHintStrategy>(), std::make_unique<MoveAnyTimeStrategy>(),
                      std::make_unique<PickOnlyBestStrategy>());
    const auto level = LevelSource::Read(BuildFolder() / "assets/levels/3.bytes").data;
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto play = level.NewPlay(1);
    const SolverResult result = Solve(*play, hasty);
    // A tap on a moving board may be noted without costing a move, so there can be more taps than
    // used moves but not fewer.
    EXPECT_GE(result.moveInfos.size(), static_cast<size_t>(result.usedMoveCount));
}

TEST(Solver, StopsWhenItIsCancelled) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto play = LevelSource::Blank(9, 10).data.NewPlay(1);
    play->headless.Start();
    engine::CancellationSource source;
    const auto solver = MakeSolver(Skill::Hint);
    auto task = solver->StartSolver(play->board, source.Token());
    source.Cancel();
    // One frame is enough for the waiting solver to see the cancellation. The task then counts as
    // done, but Result throws instead of giving a result.
    loop.RunFrame();
    ASSERT_TRUE(task.IsDone());
    EXPECT_THROW(task.Result(), engine::TaskCancelled);
}

TEST(Solver, PlaysCopiesToRegulateTheWeights) {
    // Notes how many moves each practice game used and leaves the weights as they are. It writes
    // into the vector of the test, which therefore has to outlive the solvers.
    struct Regulator : IScoreWeightRegulator {
        explicit Regulator(std::vector<int>& moves) : moves(moves) {}
        void Regulate(const SolverResult& result, FileWeightStrategy&) override {
            moves.push_back(result.usedMoveCount);
        }
        std::vector<int>& moves;
    };
    std::vector<int> moves;
    const auto make = [&](int repeats) {
        return BasicSolverWithWeight(
            std::make_unique<GetScoreBySimulationStrategy>(), std::make_unique<MoveReadyStateStrategy>(),
            std::make_unique<Regulator>(moves), repeats, std::make_unique<PickOnlyBestStrategy>());
    };
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto play = LevelSource::Blank(5, 6).data.NewPlay(1);
    const uint64_t before = Checksum(play->board);
    BasicSolverWithWeight twice = make(2);
    EXPECT_TRUE(twice.StartSolver(play->board, {}).Result().has_value());
    // Two repeats give two practice games, and each uses all 30 moves.
    EXPECT_THAT(moves, ElementsAre(30, 30));
    BasicSolverWithWeight never = make(0);
    // Without a practice game there is no result to return.
    EXPECT_FALSE(never.StartSolver(play->board, {}).Result().has_value());
    // The practice games ran on copies, so the board itself is as it was.
    EXPECT_EQ(Checksum(play->board), before);
}

TEST(Solver, LeavesMovesToTheChanceOfThePlayAlone) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    engine::Random& shared = engine::Random::Shared();
    std::vector<uint64_t> ends;
    for (const uint64_t mood : {1, 2}) {
        shared = engine::Random(mood);
        const auto play = LevelSource::Blank(5, 6).data.NewPlay(7);
        Solve(*play, *MakeSolver(Skill::Random));
        ends.push_back(Checksum(play->board));
        // The next number of the shared generator must be the first of a fresh one with the same
        // seed, which shows that the play drew nothing from it. The play has a seed of its own, 7,
        // so both moods must end alike.
        EXPECT_EQ(shared(), engine::Random(mood)());
    }
    EXPECT_EQ(ends[0], ends[1]);
}

// By hand this goes on for as long as one likes: level_stats --plays 1000 assets/levels/[0-9]*.txt
class SolverBySeed : public testing::TestWithParam<int> {};
// The end of the range is left out: the seeds are 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Plays, SolverBySeed, testing::Range(1, 4));

TEST_P(SolverBySeed, EndsEveryShippedLevel) {
    engine::FrameLoop loop(engine::MakeVirtualClock());
    const auto solver = MakeSolver(Skill::Hint);
    int levels = 0;
    for (const auto& file : std::filesystem::directory_iterator(BuildFolder() / "assets/levels")) {
        ++levels;
        const LevelSource level = LevelSource::Read(file.path()).data;
        const auto play = level.NewPlay(GetParam());
        const SolverResult result = Solve(*play, *solver);
        // Losing is fine as long as the moves ran out. Any other reason means that the solver got
        // stuck or gave up.
        EXPECT_TRUE(result.isCleared || result.failReason == FailReason::OutOfMoves)
            << file.path() << ": " << Name(result.failReason);
        EXPECT_TRUE(play->headless.HasEnded());
    }
    // Without this an empty folder would pass, as the loop would check nothing.
    EXPECT_GE(levels, 120);
}

}  // namespace
}  // namespace tools
