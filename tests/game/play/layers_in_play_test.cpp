// The kinds that lock, join, collect and spread, in whole levels on the play page.

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "engine/core/files.h"
#include "game/board/setup/custom_game_initializer.h"
#include "support/kind_levels.h"
#include "support/logged_errors.h"
#include "support/page_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// The parameter names a kind. It selects the level file and also goes into the names of the
// picture and the test.
class LayersInPlayTest : public testing::TestWithParam<std::string> {};

TEST_P(LayersInPlayTest, TheLevelIsShownAsItIsAfterEachMove) {
    const board::LoggedErrors errors;
    // Level 0 only gets the page going. The level under test replaces it through Start below.
    PageStage stage(0);
    board::StillBoard level(std::make_shared<CustomGameInitializer>());
    ASSERT_FALSE(board::JsonSerializationManager::Load(level, *engine::ReadFile(KindLevelFile(GetParam())))
                     .HasError());
    // The page takes a level as bytes, so the JSON level is read into a still board first and
    // saved from there in the record format.
    stage.Start({.levelBytes = board::RecordSerializationManager::Save(level)});
    ASSERT_TRUE(stage.Settle());

    engine::Window window(engine::Display::InMemory(720, 1280), stage.scene, engine::Redraw::OnRequest);
    std::filesystem::create_directories(BuildFolder() / "screens");
    EXPECT_TRUE(window.SavePicture(BuildFolder() / "screens" / ("level_of_" + GetParam() + ".png")));
    // Stops after twelve moves or as soon as the board is no longer READY, so a level that is won
    // or lost earlier is no failure. The look is compared before the next tap, when Settle has let
    // the last turn finish.
    for (int move = 0; move < 12 && stage.State() == board::GameStateIndex::READY; ++move) {
        ASSERT_THAT(stage.Differences(), testing::IsEmpty()) << "before move " << move;
        ASSERT_TRUE(stage.TapBestTile());
        ASSERT_TRUE(stage.Settle());
    }
    EXPECT_EQ(errors.Text(), "");
}

INSTANTIATE_TEST_SUITE_P(Kinds, LayersInPlayTest,
                         testing::Values("bubbles", "cakes", "gelato", "jellies", "groups", "dispenser",
                                         "jam", "clears"),
                         [](const auto& info) { return info.param; });

}  // namespace
}  // namespace game
