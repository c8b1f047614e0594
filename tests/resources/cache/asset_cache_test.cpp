/*
 * Checks from which source a material or sprite is taken when several have its name, and what a
 * duplicate name does to a list. The fixture resets the singletons around each test and points the
 * resource root at its own folder, so the tests share no cached state.
 */
#include "engine/core/resources.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/scene.h"
#include "resources/cache/material.h"
#include "resources/cache/sprite_cache_helper.h"
#include "support/folders.h"

#include <fstream>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace resources {
namespace {

class AssetCacheTest : public testing::Test {
protected:
    AssetCacheTest() {
        foundation::Singletons::Reset();
        std::filesystem::create_directories(folder.Path() / "tables");
        engine::Resources::SetRoot(folder.Path());
    }
    ~AssetCacheTest() override {
        foundation::Singletons::Reset();
        // The root is cleared while the folder still exists, as members are destroyed after this
        // body.
        engine::Resources::SetRoot({});
    }
    // The width marks the source: in the sprite test 1 is the scene's, 2 the atlas's and 3 the
    // list's own.
    static engine::SpriteRef MakeSprite(std::string name, float width) {
        auto sprite = std::make_shared<engine::Sprite>();
        sprite->name = std::move(name);
        sprite->size = {width, 1};
        return sprite;
    }

    TemporaryFolder folder;
};

TEST_F(AssetCacheTest, MaterialsComeFromTheirListAndFromOthers) {
    // The stream is a temporary, closed at the end of this statement, so the file is complete
    // before the first Get.
    std::ofstream(folder.Path() / "tables" / "MaterialCacheScriptable.json")
        << R"([{"name": "MaskSprite0", "masking": "none"}])";
    ASSERT_TRUE(MaterialCacheHelper::Get("MaskSprite0"));
    EXPECT_EQ(MaterialCacheHelper::Get("MaskSprite0")->masking, engine::Masking::None);
    EXPECT_EQ(MaterialCacheHelper::Get("masksprite0"), nullptr);

    Material first, twin, last;
    first.name = "Red";
    twin.name = "MaskSprite0";
    last.name = "Blue";
    // Adding stops at a name that is already there: Red, before the twin, is kept, and Blue,
    // behind it, is not.
    MaterialCacheHelper::Add({first, twin, last});
    EXPECT_TRUE(MaterialCacheHelper::Get("Red"));
    EXPECT_FALSE(MaterialCacheHelper::Get("Blue"));
    // Red twice in the second list keeps out even Blue from the first. The next call has no
    // duplicate, and replaces what was there.
    MaterialCacheHelper::InitializeManually({{last}, {first, first}});
    EXPECT_FALSE(MaterialCacheHelper::Get("Blue"));
    MaterialCacheHelper::InitializeManually({{last}});
    EXPECT_TRUE(MaterialCacheHelper::Get("Blue"));
    EXPECT_FALSE(MaterialCacheHelper::Get("Red"));
}

TEST_F(AssetCacheTest, SpritesComeFromTheirOwnListThenFromTheFirstAtlasThatHasThem) {
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    engine::SceneAssets assets;
    const engine::Scene scene(assets);
    assets.sprites.Add(MakeSprite("coin", 1));
    const auto atlas = std::make_shared<engine::SpriteLibrary>();
    atlas->Add(MakeSprite("coin", 2));
    EXPECT_EQ(SpriteCacheHelper::Get("coin")->size.x, 1);
    SpriteCacheHelper::AddSpriteAtlasDynamically(atlas);
    EXPECT_EQ(SpriteCacheHelper::Get("coin")->size.x, 2);
    const SpriteCacheScriptable list{{atlas}, {MakeSprite("coin", 3)}};
    SpriteCacheHelper::AddSpriteCacheScriptable(list);
    EXPECT_EQ(SpriteCacheHelper::Get("coin")->size.x, 3);
    // The atlas was also added by itself, yet it leaves with the list: the coin is back at width
    // 1, not 2.
    SpriteCacheHelper::RemoveSpriteCacheScriptable(list);
    EXPECT_EQ(SpriteCacheHelper::Get("coin")->size.x, 1);
    EXPECT_EQ(SpriteCacheHelper::Get("heart"), nullptr);
    // The same list twice repeats its names, and the coin comes from the scene again.
    SpriteCacheHelper::InitializeManually({list, list});
    EXPECT_EQ(SpriteCacheHelper::Get("coin")->size.x, 1);
    SpriteCacheHelper::InitializeManually({list});
    EXPECT_EQ(SpriteCacheHelper::Get("coin")->size.x, 3);
}

}  // namespace
}  // namespace resources
