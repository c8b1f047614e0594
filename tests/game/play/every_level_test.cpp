#include "game/play/level_data_loader.h"
#include "support/driven_game.h"
#include "support/folders.h"
#include "support/page_stage.h"
#include "ui/page/page_manager.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include <gmock/gmock.h>

namespace game {
namespace {

int ShippedLevels() {
    using Files = std::filesystem::directory_iterator;
    return static_cast<int>(
        std::ranges::count_if(Files(BuildFolder() / "assets/levels"), Files(),
                              [](const auto& file) { return file.path().extension() == ".bytes"; }));
}

// A move of each level. With WHOLE_PLAYS set, which wants the optimised build, each is played to its end and
// leaves its picture.
class EveryLevelTest : public testing::TestWithParam<int> {};

TEST_P(EveryLevelTest, IsShownAsItIsOnTheBoard) {
    const bool isWhole = std::getenv("WHOLE_PLAYS");
    const std::string level = std::to_string(GetParam());
    program::DrivenGame game({"--level", level, "--size", "360x640"});
    ASSERT_EQ(LevelDataLoader::MaxLevel(), ShippedLevels());
    game.Wait(1.5);
    // The levels that bring in a booster begin with its gift.
    if (game.Look().FindButton("Claim")) game.Press("Claim");
    ASSERT_TRUE(game.WaitUntil([&] { return game.Look().popups.empty() && !game.Look().locked; }));
    if (isWhole) game.SaveScreen("levels/" + level);

    const PlayPage& page = *ui::PageManager::CurrentPage<PlayPage>();
    const auto isReady = [&] {
        return page.Controller()->GetCurrentStateIndex() == board::GameStateIndex::READY;
    };
    for (int move = 1; move == 1 || (isWhole && isReady()); ++move) {
        game.Move();
        ASSERT_EQ(page.Controller()->UsedMove(), move);
        if (!isReady()) ASSERT_TRUE(game.WaitUntil([&] { return !game.Look().popups.empty(); }));
        // Pieces still bounce, and goal items fly.
        game.Wait(1.5);
        // A cube that has outlived a rainbow's beam in its cage throbs for longer.
        game.WaitUntil([&] { return DifferencesOn(page).empty(); }, 3);
        ASSERT_THAT(DifferencesOn(page), testing::IsEmpty()) << "move " << move;
    }
    EXPECT_EQ(game.Look().warnings, 0);
}

INSTANTIATE_TEST_SUITE_P(Levels, EveryLevelTest, testing::Range(1, ShippedLevels() + 1),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace game
