#pragma once

#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "foundation/diagnostics/result.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <filesystem>
#include <memory>
#include <string>

namespace tools {

// One play of a level without a screen. It needs a frame loop, on a virtual clock to be fast.
struct LevelPlay {
    LevelPlay(std::shared_ptr<const board::IGameInitializer> game, int levelIndex, int seed)
        : board(std::move(game), {.view = &view, .seed = seed}, levelIndex), headless(board) {}

    board::InstantView view;
    game::CustomPlayGameController board;
    board::HeadlessPlay headless;
};

// A level that is known to load, to be played as often as one likes.
class LevelSource {
public:
    // As designers save it or as it ships. A file that is named by its number is that level of the game.
    static foundation::QorviResult<LevelSource> Read(const std::filesystem::path& file);
    // What the editor starts with.
    static foundation::QorviResult<LevelSource> Blank(int width, int height);

    // Loaded, not started yet: listeners may join.
    std::unique_ptr<LevelPlay> NewPlay(int seed) const;
    // Counts from 1; 0 for a level of no number.
    int Number() const { return number; }

private:
    std::shared_ptr<const board::IGameInitializer> game;
    std::string record;
    int number = 0;
};

}  // namespace tools
