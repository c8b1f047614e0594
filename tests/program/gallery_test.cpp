#include "tools/gallery/gallery.h"

#include "support/driven_game.h"

#include <gtest/gtest.h>

namespace program {
namespace {

class GalleryTest : public testing::TestWithParam<tools::GalleryPage> {};

TEST_P(GalleryTest, RunsWithoutAComplaint) {
    const std::string name = GetParam().name;
    DrivenGame game({"--gallery", name, "--size", "360x640"});
    game.Wait(3.5);
    game.SaveScreen("gallery/" + name);
    // One page makes three mistakes again and again, and each is reported once.
    EXPECT_EQ(game.Look().warnings, name == "Mistakes" ? 3 : 0);
}

INSTANTIATE_TEST_SUITE_P(Pages, GalleryTest, testing::ValuesIn(tools::GalleryPages()),
                         [](const auto& page) { return page.param.name; });

}  // namespace
}  // namespace program
