#include "support/game_play.h"

#include "board/level/binary/record_serialization_manager.h"
#include "engine/core/files.h"
#include "game/board/setup/custom_game_initializer.h"
#include "support/folders.h"

#include <algorithm>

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

long NotingView::CountBroken(board::EntityIndex kind) const {
    return std::ranges::count(broken, kind, &Event::kind);
}

engine::Task<> NotingView::OnPrepareAbility(board::Ability& ability, std::span<board::Tile* const> targets,
                                            std::span<board::Tile* const> affected,
                                            board::TileCallback onTileComplete) {
    if (lag > 0) return Reach({affected.begin(), affected.end()}, std::move(onTileComplete));
    return InstantView::OnPrepareAbility(ability, targets, affected, std::move(onTileComplete));
}

engine::Task<> NotingView::Reach(std::vector<board::Tile*> tiles, board::TileCallback onTileComplete) const {
    for (board::Tile* tile : tiles) {
        co_await engine::Delay(lag * 0.05);
        onTileComplete(*tile);
    }
}

GamePlay::GamePlay(const std::vector<std::string_view>& picture, board::BoardOptions options)
    : board(MakeController(options.view ? *options.view : view, options.seed, 0)), play(*board) {
    board::FillBoard(*board, picture, options);
    EXPECT_TRUE(play.Start());
}

GamePlay::GamePlay(int levelNumber, int seed, board::IPlayGameView* ownView)
    : board(MakeController(ownView ? *ownView : view, seed, levelNumber - 1)), play(*board) {
    const auto bytes = engine::ReadFile(BuildFolder() / fmt::format("assets/levels/{}.bytes", levelNumber));
    if (!bytes) throw std::runtime_error(fmt::format("level {} was not built", levelNumber));
    const auto loaded = board::RecordSerializationManager::Load(*board, *bytes);
    EXPECT_EQ(loaded.message, "");
    EXPECT_TRUE(play.Start());
}

void GamePlay::RunFor(double seconds) {
    for (const double end = loop.Time() + seconds; loop.Time() < end;) {
        loop.RunFrame();
        board->Update();
    }
}

std::vector<std::string> GamePlay::BrokenPicture() const {
    std::vector<std::string> picture(static_cast<size_t>(board->Height()),
                                     std::string(static_cast<size_t>(board->Width()), '.'));
    for (const NotingView::Event& event : view.broken) {
        picture[static_cast<size_t>(board->Height() - 1 - event.tile->Y())]
               [static_cast<size_t>(event.tile->X())] = 'x';
    }
    return picture;
}

}  // namespace game
