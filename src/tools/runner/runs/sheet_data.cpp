/*
 * Turns results of plays into the text cells of a sheet row. The header and SolverRow list the
 * same columns in the same order, and SolverRow gets its end result through a virtual call, so
 * each kind of result can bring its own reasons. Both Match3 kinds look their reason up in one
 * shared table.
 */
#include "tools/runner/runs/sheet_data.h"

#include "engine/device/device.h"
#include "tools/runner/runs/solver_manager.h"

#include <fmt/format.h>

namespace tools {
namespace {

// The game's reasons are the first four.
constexpr const char* endReasonNames[]{"WIN",    "MOVE",           "TIME_BOMB",
                                       "CANCEL", "SHUFFLE_FAILED", "INVALID_SOLVER"};

template <typename Pairs>
std::string JoinPairs(const Pairs& pairs) {
    // The pairs 3, 4 and 5, 1 become "3:4,5:1" in one cell; no pairs give an empty cell.
    std::string joined;
    for (const auto& [first, second] : pairs)
        joined += fmt::format("{}{}:{}", joined.empty() ? "" : ",", first, second);
    return joined;
}

}  // namespace

IBaseSheetData::Cells Match3SolverHeader::GetValue() const {
    // Place for place the cells of SolverRow::GetValue, 15 in both. A column added to one must be
    // added to the other at the same place.
    return {"RepoId",           "AppVersion",    "LevelIndex",      "TryNumber",    "EndResult",
            "InitialMoveCount", "UsedMoveCount", "ShuffleCount",    "LeftMissions", "LeftEntities",
            "MoveCoordinates",  "CascadeCount",  "MaxCascadeCount", "StarCount",    "DynamicDifficulty"};
}

IBaseSheetData::Cells SolverRow::GetValue() const {
    using std::to_string;
    return {RepoId,
            engine::Device::Facts().version,
            to_string(LevelIndex),
            to_string(SolverManager::Instance().CurrentPlayCount()),
            EndResult(),
            to_string(InitialMoveCount),
            to_string(UsedMoveCount),
            to_string(ShuffleCount),
            JoinPairs(LeftMissions),
            JoinPairs(LeftEntities),
            JoinPairs(MoveCoordinates),
            to_string(CascadeCount),
            to_string(MaxCascadeCount),
            to_string(StarCount),
            to_string(DynamicDifficulty)};
}

std::string CustomSolverResult::EndResult() const {
    // The value of the reason is the index, so the order of the enum must match the table.
    return endReasonNames[static_cast<int>(CustomEndResult)];
}

std::string stock::Match3SolverResult::EndResult() const {
    return endReasonNames[static_cast<int>(CustomEndResult)];
}

IBaseSheetData::Cells stock::SolverResult::GetValue() const {
    using std::to_string;
    return {to_string(LevelIndex), endResult, to_string(RetryCount), to_string(InitialMoveCount),
            to_string(UsedMoveCount)};
}

}  // namespace tools
