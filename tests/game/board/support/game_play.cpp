/*
 * Sets up a play without a screen, from a drawn picture or a built level file, and drives it by
 * frames. Both constructors make the controller first, then fill the board, and start the play
 * last. View and board are declared before play in the class, so they exist when the initializers
 * use them.
 */
#include "support/game_play.h"

#include "board/level/binary/record_serialization_manager.h"
#include "engine/core/files.h"
#include "game/board/setup/custom_game_initializer.h"
#include "support/folders.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {
namespace {

std::unique_ptr<CustomPlayGameController> MakeController(board::IPlayGameView& view, int seed,
                                                         int levelIndex) {
    // Made once: plays share it, as in the game.
    static const auto initializer = std::make_shared<const CustomGameInitializer>();
    const board::PlayGameController::Options options{.view = &view, .seed = seed};
    return std::make_unique<CustomPlayGameController>(initializer, options, levelIndex);
}

}  // namespace

GamePlay::GamePlay(const std::vector<std::string_view>& picture, board::BoardOptions options)
    : board(MakeController(options.view ? *options.view : view, options.seed, 0)), play(*board) {
    board::FillBoard(*board, picture, options);
    EXPECT_TRUE(play.Start());
}

// Level numbers count from 1 and indexes from 0, so level 1 is made with index 0. A missing file
// throws, as there would be no board to play.
GamePlay::GamePlay(int levelNumber, int seed, board::IPlayGameView* ownView)
    : board(MakeController(ownView ? *ownView : view, seed, levelNumber - 1)), play(*board) {
    const auto bytes = engine::ReadFile(BuildFolder() / fmt::format("assets/levels/{}.bytes", levelNumber));
    if (!bytes) throw std::runtime_error(fmt::format("level {} was not built", levelNumber));
    const auto loaded = board::RecordSerializationManager::Load(*board, *bytes);
    EXPECT_EQ(loaded.message, "");
    EXPECT_TRUE(play.Start());
}

void GamePlay::RunFor(double seconds) {
    // The end is fixed once, and a frame begins while the clock is short of it, so the last frame
    // may run past. Zero or negative seconds run nothing.
    for (const double end = loop.Time() + seconds; loop.Time() < end;) {
        loop.RunFrame();
        board->Update();
    }
}

}  // namespace game
