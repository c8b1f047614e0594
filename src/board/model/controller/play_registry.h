#pragma once

#include <memory>

namespace board {

class BoardCopy;

// What the entities of one kind share in one play, such as whose turn it is to collect. See
// PlayGameController::Registry.
class PlayRegistry {
public:
    virtual ~PlayRegistry() = default;
    // For a copy of the board, with the entities of that board.
    virtual std::unique_ptr<PlayRegistry> Clone(BoardCopy& copy) const = 0;
};

}  // namespace board
