#pragma once

#include "board/model/grid/entity_index.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace board {
class PlayGameController;
}

namespace tools {

// Why a play was not won.
enum class FailReason { OutOfMoves = 0, TimeBombExploded = 1, ShuffleFailed = 2, InvalidSolver = 3 };

const char* Name(FailReason reason);

// How one play of the solver went.
struct SolverResult {
    using EntityCounts = std::vector<std::pair<board::EntityIndex, int>>;

    SolverResult() = default;
    // At the start of the play.
    explicit SolverResult(const board::PlayGameController& controller);

    // For logs.
    std::string ToString() const;

    int dynamicDifficulty = 0;
    int initialMoveCount = 0;
    bool isCleared = false;
    int usedMoveCount = 0;
    int shuffleCount = 0;
    int cascadeCount = 0;
    int maxCascadeCount = 0;
    FailReason failReason = FailReason::OutOfMoves;  // says nothing about a play that was won
    EntityCounts leftMissions;
    std::optional<EntityCounts> leftEntities;  // none while the play goes on
    std::vector<int> moveInfos;                // the tiles that were tapped, by index
};

}  // namespace tools
