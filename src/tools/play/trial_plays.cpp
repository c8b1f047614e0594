#include "tools/play/trial_plays.h"

#include "board/level/binary/record_serialization_manager.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"
#include "tools/play/solve.h"

#include <algorithm>
#include <limits>

#include <fmt/format.h>

namespace tools {

namespace {

constexpr int quickPlays = 10;
constexpr int thoroughPlays = 2;
constexpr int plays = quickPlays + thoroughPlays;
constexpr int movesOfAPlay = 300;
// A play by hints needs up to so many times the moves that a hard level has.
constexpr int patience = 3;

// Nearly every level that can be won is won by the first play. A solver that tries its moves out takes thirty
// times as long, but also finds what no hint leads to: without it no level is refused.
constexpr Skill SkillOf(int play) {
    if (play >= quickPlays) return Skill::Best;
    return play % 2 ? Skill::Random : Skill::Hint;
}

}  // namespace

board::LevelVerifyResult TryToWin(board::GameController& level) {
    const LevelSource source = LevelSource::OfRecord(board::RecordSerializationManager::Save(level), 0);
    // The editor's own loop is in the middle of a frame.
    engine::FrameLoop frames(engine::MakeVirtualClock());
    // What a play logs means nothing to a designer who sees no play.
    const engine::ScopeExit restoreLog(
        [wasOn = engine::Console::IsEnabled()] { engine::Console::SetEnabled(wasOn); });
    engine::Console::SetEnabled(false);
    // Of each goal, what the play that came closest to it left.
    std::vector<int> leastLeft(level.Missions().size(), std::numeric_limits<int>::max());
    std::vector<std::string> labels(leastLeft.size());
    int playsWithoutMoves = 0;
    int fewestMoves = std::numeric_limits<int>::max();
    for (int play = 0; play < plays; ++play) {
        const auto trial = source.NewPlay(play + 1);
        trial->board.SetAllowedMove(movesOfAPlay);
        trial->board.SetInitialAllowedMove(movesOfAPlay);
        const SolverResult result = Solve(*trial, *MakeSolver(SkillOf(play)));
        if (result.isCleared) {
            fewestMoves = std::min(fewestMoves, result.usedMoveCount);
            if (fewestMoves <= patience * level.AllowedMove()) return {};
            continue;
        }
        playsWithoutMoves += result.failReason == FailReason::ShuffleFailed;
        for (size_t slot = 0; slot < labels.size(); ++slot) {
            const board::Mission* const goal = trial->board.Missions()[slot];
            leastLeft[slot] = std::min(leastLeft[slot], goal ? goal->GetRemainCount(trial->board) : 0);
            if (goal) labels[slot] = GoalLabel(level, *goal);
        }
    }

    board::LevelVerifyResult found;
    if (fewestMoves <= movesOfAPlay) {
        found.AddWarning(
            fmt::format("far too few moves: the level has {}, and no play was won in fewer than {}",
                        level.AllowedMove(), fewestMoves));
        return found;
    }
    for (size_t slot = 0; slot < labels.size(); ++slot) {
        if (leastLeft[slot] < 1) continue;
        found.AddError(fmt::format("the goal \"{}\" is out of reach: {} plays of {} moves left at least {}",
                                   labels[slot], plays, movesOfAPlay, leastLeft[slot]));
    }
    if (found.errorMessages.empty())
        found.AddError("each goal can be reached, but not all of them in one play");
    if (playsWithoutMoves > 0) {
        found.errorMessages.back() +=
            fmt::format("; {} of the plays ended because no move was possible", playsWithoutMoves);
    }
    return found;
}

std::string GoalLabel(const board::GameController& level, const board::Mission& goal) {
    const auto& menu = level.Initializer().Missions();
    const auto named = std::ranges::find_if(
        menu, [&](const auto& offered) { return offered.value && offered.value->Equals(&goal); });
    return named == menu.end() ? goal.ToString() : named->name;
}

}  // namespace tools
