/*
 * Takes the starting figures of a play from its board and turns the record into text for logs.
 */
#include "tools/solver/solver_result.h"

#include "board/model/controller/play_game_controller.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace tools {

const char* Name(FailReason reason) {
    switch (reason) {
        case FailReason::OutOfMoves:
            return "OutOfMoves";
        case FailReason::TimeBombExploded:
            return "TimeBombExploded";
        case FailReason::ShuffleFailed:
            return "ShuffleFailed";
        // InvalidSolver shares the default, so a value outside the enumeration reads the same.
        default:
            return "InvalidSolver";
    }
}

// Has to run before the first move: the used moves are later this initial count minus what the
// board still allows.
SolverResult::SolverResult(const board::PlayGameController& controller)
    : dynamicDifficulty(controller.CurrentDynamicDifficulty().Value()),
      initialMoveCount(controller.AllowedMove()) {}

std::string SolverResult::ToString() const {
    std::string text = fmt::format("dd: {}, cl: {}, im: {}, um: {}, sh: {}, cc: {}, Mcc: {}\n",
                                   dynamicDifficulty, isCleared ? "True" : "False", initialMoveCount,
                                   usedMoveCount, shuffleCount, cascadeCount, maxCascadeCount);
    // A list that is set but empty still prints a blank line; an unset one leaves the line out.
    if (leftEntities) {
        std::vector<std::string> entities;
        for (const auto& [kind, count] : *leftEntities)
            entities.push_back(fmt::format("'{}_{}'", board::Name(kind), count));
        text += fmt::format("{}\n", fmt::join(entities, ","));
    }
    std::vector<std::string> moves;
    for (const int tile : moveInfos)
        moves.push_back(fmt::format("({})", tile));
    // Tiles 4 and 12 end the text as (4),(12).
    return text + fmt::format("{}\n", fmt::join(moves, ","));
}

}  // namespace tools
