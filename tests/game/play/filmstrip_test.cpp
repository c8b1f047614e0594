#include "support/folders.h"
#include "support/page_stage.h"

#include <filesystem>

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

// A play as the player sees it, saved to `filmstrip` in the build folder: for the eye, which no check
// replaces.
TEST(FilmstripTest, APlayIsDrawnFromItsStartToItsRest) {
    const std::filesystem::path folder = BuildFolder() / "filmstrip";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);

    PageStage stage(2);
    engine::Window window(engine::Display::InMemory(360, 640), stage.scene, engine::Redraw::OnRequest);
    int picture = 0;
    const auto film = [&](double seconds, int pictures) {
        for (int i = 0; i < pictures; ++i) {
            stage.loop.RunFor(seconds / pictures);
            EXPECT_TRUE(window.SavePicture(folder / fmt::format("{:02}.png", ++picture)));
        }
    };
    film(1, 4);
    ASSERT_TRUE(stage.Settle());
    for (int tap = 0; tap < 3; ++tap) {
        ASSERT_TRUE(stage.TapBestTile());
        film(1.2, 8);
        ASSERT_TRUE(stage.Settle());
        EXPECT_THAT(stage.Differences(), testing::IsEmpty());
    }

    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 28);
}

}  // namespace
}  // namespace game
