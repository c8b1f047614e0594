#pragma once

#include "board/setup/plain_game.h"

#include <memory>
#include <string_view>
#include <vector>

namespace board {

struct BoardOptions {
    int moves = 30;
    int goal = 1000;  // cubes to collect
    ColorIndex wanted = ColorIndex::ALL;
    int seed = 1;
    IPlayGameView* view = nullptr;
    const Configuration* configuration = nullptr;
    // Adds what no picture shows, before the board is set up.
    void (*prepare)(PlayGameController&) = nullptr;
};

// Fills a new board from a picture, its lines from the top row down:
//   0..9  a cube of that colour     ?  a cube of a random colour
//   H V   a line piece              B  a bomb
//   F     a fly-away                a..f  a rainbow of that colour
//   C     a creator                 .  an empty tile
//   #     a hole                    |  a hole that pieces fall through
void FillBoard(PlayGameController& controller, const std::vector<std::string_view>& picture,
               const BoardOptions& options);

// The same without the set-up after loading.
void LayOutBoard(PlayGameController& controller, const std::vector<std::string_view>& picture,
                 const BoardOptions& options);
std::unique_ptr<PlayGameController> LoadBoard(std::shared_ptr<const IGameInitializer> game,
                                              const std::vector<std::string_view>& picture,
                                              const BoardOptions& options = {});

// A full board of random cubes under a row of creators.
std::vector<std::string_view> FullBoardPicture();

// The board as in the picture above, for comparison. X is a piece of any other kind.
std::vector<std::string> Picture(const PlayGameController& controller);

}  // namespace board
