#include "program/options.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(OptionsTest, ReadsWhatTheHelpTells) {
    const auto options = ReadOptions({"--gallery", "Masks", "--size", "360x640", "--tap", "-10,20.5@1.5",
                                      "--screenshot", "a.png", "--at", "2", "--at", "3.5"});
    ASSERT_TRUE(options);
    EXPECT_TRUE(options->gallery);
    EXPECT_EQ(options->galleryPage, "Masks");
    EXPECT_EQ(options->width, 360);
    EXPECT_EQ(options->taps.at(0).position, (engine::Vec2{-10, 20.5f}));
    EXPECT_EQ(options->screenshot, "a.png");
    EXPECT_EQ(options->at, (std::vector<double>{2, 3.5}));
    EXPECT_TRUE(ReadOptions({"--gallery", "--at", "1"})->galleryPage.empty());
}

TEST(OptionsTest, RefusesWhatItDoesNotKnow) {
    for (const std::vector<std::string>& wrong : std::vector<std::vector<std::string>>{
             {"--galery"},
             {"--at"},
             {"--at", "soon"},
             {"--size", "big"},
             {"--size", "0x5"},
             {"--tap", "1,2"},
             {"--level", "0"},
         }) {
        EXPECT_FALSE(ReadOptions(wrong)) << wrong[0];
    }
}

}  // namespace
}  // namespace game
