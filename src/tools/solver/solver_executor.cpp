/*
 * Plays a level with a solver's moves and gathers the figures of that play. ExecuteSolver runs
 * passes: each lets Move try for one turn, then gives the board a frame, until the game ends, no
 * move is left or a limit is hit. Move ranks the offered moves with GetAvailableChoices, deepens
 * their scores in CalculateExtraScores, lets the solver pick and feeds the chosen tiles to the
 * board. Meanwhile the executor counts shuffles and cascades, which WriteResult copies into the
 * result once the play has stopped. MoveOne is the shorter path for a single move, with a fixed
 * look ahead of two steps.
 */
#include "tools/solver/solver_executor.h"

#include "board/model/controller/headless_play.h"
#include "board/model/rules/interaction_strategy.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/colored_debug.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <chrono>
#include <span>

#include <fmt/format.h>

namespace tools {

using namespace board;
using foundation::ColoredDebug;
using foundation::DebugColor;

namespace {

// Frames until the board has surely been forgotten by something that holds it.
constexpr int longestTurn = 10000;

class Stopwatch {
public:
    double Seconds() const {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    }

private:
    // Starts with construction. The steady clock does not jump when the system time is changed, so
    // the move limit measures elapsed time.
    std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
};

std::vector<int> ConvertTilesToIndexes(std::span<Tile* const> tiles) {
    std::vector<int> indexes;
    for (const Tile* tile : tiles)
        indexes.push_back(tile->Index());
    return indexes;
}

// Choices, move events and results carry indexes instead of tile pointers, which belong to one
// board. Here they become tiles of the board that is to be played.
std::vector<Tile*> ConvertIndexesToTiles(const PlayGameController& controller,
                                         const std::vector<int>& indexes) {
    std::vector<Tile*> tiles;
    for (const int index : indexes)
        tiles.push_back(controller.GetTile(index));
    return tiles;
}

bool IsFinished(const PlayGameController& controller, const engine::CancellationToken& token) {
    return SolverUtility::IsGameEnd(controller) || token.IsCancelled() || !controller.CanPlay();
}

// A board that can no longer be played counts as settled, otherwise the closing loop of
// ExecuteSolver could go on waiting for it.
bool IsAtRest(PlayGameController& controller) {
    return !controller.CanPlay() || HeadlessPlay(controller).IsAtRest();
}

// With a view the game goes on by itself.
engine::Task<> PassFrame(PlayGameController& controller, engine::CancellationToken token) {
    if (controller.View()) {
        co_await engine::NextFrame(token);
    } else {
        // Here nothing else moves the board on, so each call pushes it by hand. The token has no
        // effect on this branch.
        HeadlessPlay(controller).Advance();
    }
}

// Hears of the play as long as it lives.
class Listening {
public:
    // Ties the subscription to a scope, so the executor is taken off the subjects on each way out
    // of ExecuteSolver, also when ThrowIfCancelled throws. Both references must outlive this
    // object.
    Listening(PlayGameController& controller, SolverExecutor& executor)
        : controller(controller), executor(executor) {
        controller.SubjectManager().SubscribeSubjects(executor);
    }
    // A copy would unsubscribe the executor on its own death, while the first object still relied
    // on the subscription.
    Listening(const Listening&) = delete;
    ~Listening() { controller.SubjectManager().UnsubscribeSubjects(executor); }

private:
    PlayGameController& controller;
    SolverExecutor& executor;
};

// The moves that the board offers, in board order, up to the first that clears the level.
template <typename Score>
std::vector<SolverChoice> ScoreMoves(PlayGameController& controller, int clearScore, Score score) {
    std::vector<SolverChoice> choices;
    // The answer tells the strategy whether to go on offering. The move that reaches the clear
    // score is still added before the listing stops.
    const auto add = [&](const InteractionPtr& offered) {
        ScoredMove move = score(*offered);
        // Only the board is moved out of the scored move, so its score can still be read for the
        // answer below.
        choices.push_back({ConvertTilesToIndexes(offered->InputTiles()), move.score, std::move(move.after)});
        return move.score < clearScore;
    };
    controller.Initializer().InteractionStrategy().CreateInteractionInfos(
        controller, controller.CreateCurrentCameraBoardArea(), add);
    return choices;
}

void LogWildRun(PlayGameController& controller) {
    const auto locked = std::ranges::count_if(controller.PlayingTiles(), &Tile::IsLocked);
    ColoredDebug::Log(fmt::format("It's wrong!!! | State: {}", Name(controller.GetCurrentStateIndex())),
                      DebugColor::Cyan);
    ColoredDebug::Log(fmt::format("It's wrong!!! | Lock Tiles: {}", locked), DebugColor::Cyan);
    foundation::Debugger::Error("It's wrong!!!");
}

// Tallies by kind in the order of first sight: kinds 7, 3, 7 give (7, 2), (3, 1).
SolverResult::EntityCounts GetLeftEntities(PlayGameController& controller) {
    SolverResult::EntityCounts counts;
    for (const Tile* tile : controller.PlayingTiles()) {
        for (const Entity* entity : tile->Entities()) {
            const auto known =
                std::ranges::find(counts, entity->Index(), [](const auto& pair) { return pair.first; });
            if (known == counts.end()) {
                counts.emplace_back(entity->Index(), 1);
            } else {
                ++known->second;
            }
        }
    }
    return counts;
}

// Skips empty mission slots and missions already fulfilled. A mission without an entity is listed
// under NONE, and two missions for the same kind stay two entries.
SolverResult::EntityCounts GetLeftMissions(const PlayGameController& controller) {
    SolverResult::EntityCounts left;
    for (const Mission* mission : controller.Missions()) {
        const int count = mission ? mission->GetRemainCount(controller) : 0;
        if (count <= 0) continue;
        const Entity* const counted = mission->MissionEntity();
        left.emplace_back(counted ? counted->Index() : EntityIndex::NONE, count);
    }
    return left;
}

}  // namespace

// -- one game

engine::Task<SolverResult> SolverExecutor::Start(PlayGameController& controller, ISolver& solver,
                                                 engine::CancellationToken token) {
    // A new executor for each game lets the counters begin at zero. It lives in this coroutine, so
    // the inner task has to be awaited here and not merely handed on.
    SolverExecutor executor;
    const SolverSettings settings = SolverUtility::Instance().settings;
    co_return co_await executor.ExecuteSolver(controller, solver, token, settings);
}

engine::Task<SolverResult> SolverExecutor::ExecuteSolver(PlayGameController& controller, ISolver& solver,
                                                         engine::CancellationToken token,
                                                         SolverSettings settings) {
    constexpr int longestWait = 1000;
    // Built before the first move, because it notes the moves allowed at the start.
    SolverResult result(controller);
    const Listening listening(controller, *this);
    // Nobody cancels this token, so the wait between passes is not cut short. A cancel of the
    // caller's token is noticed by IsFinished before the next pass.
    const engine::CancellationToken untilNextPass;
    bool isInvalid = false;
    int passesSinceMove = 0;
    while (!isInvalid && !IsFinished(controller, token)) {
        const Pass pass = Move(controller, solver, settings, result);
        if (pass == Pass::NoMoveLeft) break;
        if (pass == Pass::Moved) passesSinceMove = 0;
        isInvalid = pass == Pass::GoneWild;
        co_await PassFrame(controller, untilNextPass);
        // A pass that moved leaves the counter at 1, so the 1000th pass in a row without a move
        // after it reaches 1001 and ends the game as invalid.
        if (++passesSinceMove <= longestWait) continue;
        foundation::Debugger::Error("Infinity Loop!!!");
        isInvalid = true;
    }
    // With a view, a cancelled game ends here without a result. Without one, it goes on to
    // WriteResult with what was reached so far.
    if (controller.View()) token.ThrowIfCancelled();
    // What the last move started belongs to the game.
    for (int frame = 0; !isInvalid && !token.IsCancelled() && !IsAtRest(controller); ++frame) {
        // After 10000 frames without coming to rest the play is marked invalid; one more frame
        // passes and the loop ends.
        isInvalid = frame == longestTurn;
        co_await PassFrame(controller, token);
    }
    WriteResult(controller, isInvalid, result);
    co_return result;
}

SolverExecutor::Pass SolverExecutor::Move(PlayGameController& controller, ISolver& solver,
                                          const SolverSettings& settings, SolverResult& result) const {
    // Waited covers two cases: the solver does not want to move yet, or the board refuses the
    // input below. Neither records a move, so the pass counter in ExecuteSolver keeps growing.
    if (!solver.MoveStrategyStrategy().MoveWhen(controller)) return Pass::Waited;
    std::vector<SolverChoice> choices =
        GetAvailableChoices(controller, solver.ScoreStrategy(), solver.WeightStrategy());
    if (choices.empty()) return Pass::NoMoveLeft;
    CalculateExtraScores(solver, settings, choices);

    const std::vector<int> inputs = solver.PickStrategyStrategy().Pick(choices);
    if (!controller.HandleUserInput(ConvertIndexesToTiles(controller, inputs))) return Pass::Waited;
    result.moveInfos.insert(result.moveInfos.end(), inputs.begin(), inputs.end());
    for (ISolverMoveEvent& subscriber :
         SolverUtility::Instance().SubjectManager().GetSubject<ISolverMoveEvent>()) {
        subscriber.Move(inputs, controller);
    }
    // The list holds tiles, not moves, so a move with two inputs counts twice. With 20 moves
    // allowed at the start, 200 entries still pass and the 201st ends the game as invalid.
    if (std::ssize(result.moveInfos) <= 10 * controller.InitialAllowedMove()) return Pass::Moved;
    LogWildRun(controller);
    return Pass::GoneWild;
}

// Scores with GetScoreByTwoDepth and leaves the choices in board order, unsorted, for the picker.
// Even when the move is not played, it waits until the solver would move again, the game has ended
// or 100 frames have passed.
engine::Task<std::vector<int>> SolverExecutor::MoveOne(PlayGameController& controller, ISolver& solver,
                                                       bool withMove) {
    constexpr int longestTurnOfOne = 100;
    const engine::CancellationToken untilNextPass;
    std::vector<SolverChoice> choices =
        ScoreMoves(controller, solver.ScoreStrategy().ClearScore(), [&](const IInteraction& interaction) {
            return solver.ScoreStrategy().GetScoreByTwoDepth(interaction, controller,
                                                             solver.WeightStrategy());
        });
    if (choices.empty()) co_return std::vector<int>();
    const std::vector<int> inputs = solver.PickStrategyStrategy().Pick(choices);
    if (withMove) controller.HandleUserInput(ConvertIndexesToTiles(controller, inputs));
    for (int frame = 0; !solver.MoveStrategyStrategy().MoveWhen(controller); ++frame) {
        if (SolverUtility::IsGameEnd(controller)) break;
        if (frame == longestTurnOfOne) {
            SolverUtility::LogEndlessLoop();
            break;
        }
        co_await PassFrame(controller, untilNextPass);
    }
    co_return inputs;
}

void SolverExecutor::WriteResult(PlayGameController& controller, bool isInvalid, SolverResult& result) const {
    result.isCleared = controller.IsMissionCompleted();
    if (!result.isCleared) {
        // The first reason that fits wins: an invalid run is reported as such even if a shuffle
        // failed or a bomb went off during it.
        result.failReason = isInvalid                          ? FailReason::InvalidSolver
                            : didShuffleFail                   ? FailReason::ShuffleFailed
                            : controller.DidTimeBombExploded() ? FailReason::TimeBombExploded
                                                               : FailReason::OutOfMoves;
    }
    // Starting with 25 moves and ending with 7 gives 18 used.
    result.usedMoveCount = result.initialMoveCount - controller.AllowedMove();
    result.leftEntities = GetLeftEntities(controller);
    result.leftMissions = GetLeftMissions(controller);
    result.shuffleCount = shuffleCount;
    result.cascadeCount = cascadeCount;
    result.maxCascadeCount = maxCascadeCount;
}

void SolverExecutor::OnCascade(int count) {
    // Reports of 3 and then 2 give a total of 5 and a maximum of 3.
    cascadeCount += count;
    maxCascadeCount = std::max(maxCascadeCount, count);
}

// -- choosing a move

std::vector<SolverChoice> SolverExecutor::GetAvailableChoices(PlayGameController& controller,
                                                              IScoreStrategy& scores,
                                                              IWeightStrategy& weights) {
    std::vector<SolverChoice> choices = ScoreMoves(
        controller, scores.ClearScore(),
        [&](const IInteraction& interaction) { return scores.GetScore(interaction, controller, weights); });
    // Best first; the stable sort keeps moves of equal score in board order, so the outcome is
    // repeatable for equal scores.
    std::ranges::stable_sort(choices, std::greater(), &SolverChoice::score);
    return choices;
}

// Follows each choice along its best continuation, one step per depth, and adds that step's
// weighted score. The list keeps its order from the first step although the scores change.
void SolverExecutor::CalculateExtraScores(ISolver& solver, const SolverSettings& settings,
                                          std::vector<SolverChoice>& choices) {
    const Stopwatch stopwatch;
    IScoreStrategy& scores = solver.ScoreStrategy();
    const auto isClearing = [&](const SolverChoice& choice) { return choice.score >= scores.ClearScore(); };
    // A move that clears the level needs no look ahead.
    if (std::ranges::any_of(choices, isClearing)) return;
    for (int depth = 2; depth <= scores.Dimension(); ++depth) {
        for (SolverChoice& choice : choices) {
            // Checked before each choice, so a step already begun is finished. On a timeout the
            // choices reached so far keep their extra score and the rest keep the score they had.
            if (stopwatch.Seconds() > settings.moveLimitSeconds) {
                if (settings.enableLog) {
                    ColoredDebug::Log(
                        fmt::format("Time out! Stopped {}", static_cast<int>(stopwatch.Seconds())),
                        DebugColor::Cyan);
                }
                scores.SetCurrentDimension(1);
                return;
            }
            scores.SetCurrentDimension(depth);
            // Needs the board left behind by the choice's last step. The simulation strategy keeps
            // it from dimension 2 on, the same bound at which this loop starts to run.
            std::vector<SolverChoice> next =
                GetAvailableChoices(*choice.controller, scores, solver.WeightStrategy());
            if (next.empty()) continue;
            SolverChoice& best = next.front();
            // With a multiple of 0.5, a choice at 120 whose best next move scores 81 gains 40, the
            // fraction being cut, and stands at 160. Deeper steps use the same multiple.
            choice.score += static_cast<int>(static_cast<float>(best.score) * settings.simulationMultiple);
            if (settings.enableLog) {
                ColoredDebug::Log(
                    fmt::format("[{}], BestStep2 [{}], score: {}, result: {}", choice.GetInputIndexString(),
                                best.GetInputIndexString(), best.score, choice.score),
                    DebugColor::Purple);
            }
            // The next depth goes on from the board after the best move. It must be taken before
            // the list that owns it goes out of scope.
            choice.controller = std::move(best.controller);
        }
    }
    scores.SetCurrentDimension(1);
}

}  // namespace tools
