/*
 * Counts, for each given cell, the runs around a piece on a read-only bit board. Run shares the
 * cells out among threads, Execute chooses which piece to try on which cell, and Find walks the
 * directions from there. The results are joined on the calling thread once the parallel part is
 * over.
 */
#include "board/swap/job/match_job.h"

#include "board/model/grid/color_index.h"
#include "board/swap/run_limit.h"
#include "engine/core/tasks/parallel_for.h"

#include <algorithm>

namespace board {

bool JobMatchInteraction::IsEmpty() const {
    return color != ColorIndex::NO_COLOR.Value() && runs == decltype(runs){};
}

std::vector<JobMatchInteraction> MatchJob::Run() const {
    constexpr size_t batchSize = 64;
    // Each cell writes to a place of its own.
    std::vector<Hits> byCell(processIndices.size());
    engine::ParallelFor(byCell.size(), batchSize,
                        [&](size_t place) { byCell[place] = Execute(processIndices[place]); });
    std::vector<JobMatchInteraction> found;
    for (const Hits& hits : byCell) {
        for (const std::optional<JobMatchInteraction>& hit : hits) {
            if (hit) found.push_back(*hit);
        }
    }
    return found;
}

MatchJob::Hits MatchJob::Execute(int cell) const {
    Hits hits;
    const Coordinate here = board.ToCoordinate(cell);
    if (!IsInside(here)) return hits;
    if (!needToSwap) return {Find(cell, cell)};
    size_t count = 0;
    // Right and up are enough, as the pairs to the left and below belong to those cells. On a
    // board 9 wide, cell 20 tries the piece of 21 on 20, that of 20 on 21, that of 29 on 20 and
    // that of 20 on 29.
    for (const Coordinate neighbour : {here + Coordinate{1, 0}, here + Coordinate{0, 1}}) {
        if (!IsInside(neighbour)) continue;
        hits[count++] = Find(board.ToIndex(neighbour), cell);
        hits[count++] = Find(cell, board.ToIndex(neighbour));
    }
    return hits;
}

std::optional<JobMatchInteraction> MatchJob::Find(int standsOn, int center) const {
    const std::optional<int> color = board.TypeAt(standsOn);
    if (!color) return std::nullopt;
    const int offset = board.GetOffset(*color);
    JobMatchInteraction hit{needToSwap, *color, standsOn, needToSwap ? center : -1};
    for (const Direction direction : runDirections) {
        Coordinate cell = board.ToCoordinate(center);
        while (hit.RunLength(direction) < RunLimit(direction)) {
            cell.Move(direction);
            const int index = board.ToIndex(cell);
            // No run comes back to its centre, so leaving out the cell that the piece has left is the whole
            // swap.
            if (!IsInside(cell) || index == standsOn || !board.IsSetAt(offset, index)) break;
            hit.Add(direction);
            hit.isTemporary |= std::ranges::count(temporary, index) > 0;
        }
    }
    return hit.IsEmpty() ? std::nullopt : std::optional(hit);
}

}  // namespace board
