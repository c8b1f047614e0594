/*
 * Writes small sprite lists into a temporary folder and loads them with the library. The tests
 * cover the values read and the defaults for those left out, the choice among up to three textures
 * by the size drawn, and the error for a list that lacks a needed value. No pictures are written
 * beside the lists; textures are told apart by their address.
 */
#include "engine/graphics/sprite_library.h"

#include "support/folders.h"

#include <fstream>
#include <tuple>

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(SpriteLibrary, ReadsHowEachSpriteIsPlacedAndStretched) {
    const TemporaryFolder assets;
    std::ofstream(assets.Path() / "sprites.json") << R"({"sprites": {
        "cube": {"width": 76, "height": 80},
        "edge": {"width": 1, "height": 10, "pivot": [0, 0.75]},
        "panel": {"width": 120, "height": 110, "slice": [44, 42, 40, 46]}}})";

    const SpriteLibrary library(assets.Path());

    const auto cube = library.Find("cube"), edge = library.Find("edge"), panel = library.Find("panel");
    // Stops here if a name was not found, because the lines below dereference all three.
    ASSERT_TRUE(cube && edge && panel);
    EXPECT_EQ(cube->size, Vec2(76, 80));
    EXPECT_EQ(cube->pivot, Vec2(0.5f, 0.5f));
    EXPECT_FALSE(cube->IsSliced());
    EXPECT_EQ(edge->pivot, Vec2(0, 0.75f));
    EXPECT_EQ(panel->slice, (Borders{44, 42, 40, 46}));
}

TEST(SpriteLibrary, WhatIsShownMuchEnlargedHasAThirdPicture) {
    const TemporaryFolder assets;
    std::ofstream(assets.Path() / "sprites.json") << R"({"sprites": {
        "cube": {"width": 100, "height": 50},
        "gift": {"width": 100, "height": 50, "enlarged": true}}})";
    const SpriteLibrary library(assets.Path());
    const auto cube = library.Find("cube"), gift = library.Find("gift");
    // The first entry fixes the tuple type for the braces after it. Up to density 2 both sprites
    // choose alike; at 3.6 the cube stays with its fine texture while the gift moves on to the
    // finest.
    for (const auto& [density, plain, enlarged] : {std::tuple(1.0f, cube->texture, gift->texture),
                                                   {2.0f, cube->fineTexture, gift->fineTexture},
                                                   {3.6f, cube->fineTexture, gift->finestTexture}}) {
        EXPECT_EQ(&cube->TextureFor(cube->size * density), plain.get()) << density;
        EXPECT_EQ(&gift->TextureFor(gift->size * density), enlarged.get()) << density;
    }
}

TEST(SpriteLibrary, NamesTheListThatItCannotRead) {
    const TemporaryFolder assets;
    std::ofstream(assets.Path() / "sprites.json") << R"({"sprites": {"cube": {"width": 76}}})";

    try {
        const SpriteLibrary library(assets.Path());
        // Reached only if the constructor did not throw, so a silently accepted list fails the
        // test.
        FAIL() << "a sprite without a height was read";
    } catch (const std::runtime_error& error) {
        EXPECT_NE(std::string(error.what()).find("sprites.json"), std::string::npos);
    }
}

}  // namespace
}  // namespace engine
