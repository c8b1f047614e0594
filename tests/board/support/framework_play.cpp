/*
 * Builds a staged play whose board and test share one game; the base gets newGame because the
 * member game is not set yet.
 */
#include "support/framework_play.h"

namespace board {

FrameworkPlay::FrameworkPlay(std::shared_ptr<FrameworkGame> newGame,
                             const std::vector<std::string_view>& picture, const BoardOptions& options)
    : StagedPlay([&](auto playOptions) { return std::make_unique<PlayGameController>(newGame, playOptions); },
                 picture, options),
      game(newGame) {
    game->shuffleRule = game->arena.Make<ZeroShuffleRule>();
}

}  // namespace board
