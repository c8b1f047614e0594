#pragma once

#include "board/model/controller/board_area.h"
#include "board/swap/job/bit_board.h"

#include <array>
#include <span>

namespace board {

// The runs that one piece has around it, where it stands or where a swap would take it.
struct JobMatchInteraction {
    int RunLength(Direction direction) const { return runs[static_cast<size_t>(direction)]; }
    void Add(Direction direction) { ++runs[static_cast<size_t>(direction)]; }
    // Never that of a colourless piece, which may match alone.
    bool IsEmpty() const;
    // Where the runs begin.
    int CenterIndex() const { return needToSwap ? adjacentIndex : targetIndex; }

    bool needToSwap = false;
    int color = 0;
    int targetIndex = -1;      // where the piece stands
    int adjacentIndex = -1;    // where the swap takes it
    bool isTemporary = false;  // a counted cell is locked
    std::array<uint8_t, 8> runs{};
};

// Counts runs on several threads. It knows no tile and no entity.
struct MatchJob {
    // In the order of the indices, however the threads shared them out.
    std::vector<JobMatchInteraction> Run() const;

    bool needToSwap;  // each cell with its right and its upper neighbour; otherwise the cells as they stand
    const BitBoard& board;
    std::span<const int> temporary;  // the locked cells
    std::span<const int> processIndices;
    BoardArea boardArea;  // within the board

private:
    using Hits = std::array<std::optional<JobMatchInteraction>, 4>;
    Hits Execute(int cell) const;
    // Of the piece that stands on one cell, as if it stood on the other.
    std::optional<JobMatchInteraction> Find(int standsOn, int center) const;
    bool IsInside(Coordinate cell) const { return boardArea.IsInside(cell.Column, cell.Row); }
};

}  // namespace board
