#pragma once

#include "board/setup/framework_game.h"
#include "support/staged_play.h"

namespace board {

// A staged play of the framework's game. A board without a move is not shuffled, unless the test resets
// game->shuffleRule.
class FrameworkPlay : public StagedPlay {
public:
    explicit FrameworkPlay(const std::vector<std::string_view>& picture, const BoardOptions& options = {})
        : FrameworkPlay(std::make_shared<FrameworkGame>(), picture, options) {}

    std::shared_ptr<FrameworkGame> game;

private:
    FrameworkPlay(std::shared_ptr<FrameworkGame> newGame, const std::vector<std::string_view>& picture,
                  const BoardOptions& options);
};

}  // namespace board
