#include "engine/scene/scene_loader.h"

#include "engine/graphics/display.h"
#include "engine/graphics/texture.h"
#include "engine/scene/components.h"
#include "scene_fixture.h"
#include "support/folders.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

class SceneLoaderTest : public SceneTest {
protected:
    SceneLoaderTest() {
        RegisterSceneComponents();
        const auto file = folder.Path() / "picture.png";
        Display::InMemory(4, 4).Save(file);
        for (const char* name : {"logo", "cake"})
            assets.sprites.Add(MakeSprite(name, std::make_shared<Texture>(file)));
        assets.sprites.UnloadUnused();
        assets.templates.Add("Splash",
                             R"({"SpriteDrawer": {"sprite": "logo"}, "children": [{"name": "Director"}]})");
        assets.templates.Add("Cake", R"({"SpriteDrawer": {"sprite": "cake"}})");
        assets.templates.Add("Main", R"({"children": [{"template": "Cake"}]})");
    }
    bool IsLoaded(const char* sprite) { return assets.sprites.Find(sprite)->texture->IsLoaded(); }

    TemporaryFolder folder;
    SceneLoader& loader = scene.Loader();
};

TEST_F(SceneLoaderTest, AHeldSceneReadsItsPicturesAndWaitsUntilItMayReplaceTheOldOne) {
    const Handle<SceneObject> splash = loader.Load("Splash");
    assets.sprites.Find("logo")->Preload(1);
    const Handle<SceneObject> director = splash->Find("Director"), cover = root.AddChild("Cover");
    loader.Preserve(*director);

    const auto load = loader.LoadAsync("Main", LoadMode::Replace, Activation::Held);
    EXPECT_FALSE(IsLoaded("cake"));
    loop.RunFor(3);
    EXPECT_EQ(load->Progress(), SceneLoad::readyProgress);
    EXPECT_TRUE(IsLoaded("cake"));
    EXPECT_EQ(loader.Active(), splash.Get());
    EXPECT_FALSE(loader.Find("Main"));

    load->AllowActivation();
    loop.RunFor(1);
    ASSERT_TRUE(load->IsDone());
    EXPECT_EQ(loader.Active(), load->Loaded());
    EXPECT_FALSE(splash);
    EXPECT_TRUE(director && director->IsActive() && cover);
    EXPECT_FALSE(IsLoaded("logo"));
    EXPECT_TRUE(IsLoaded("cake"));
}

TEST_F(SceneLoaderTest, AnAddedSceneStandsBesideTheActiveOne) {
    SceneObject* const splash = loader.Load("Splash");
    const Subscription listening =
        loader.OnLoaded([this](SceneObject& loaded, LoadMode) { log.push_back(loaded.Name()); });
    SceneObject* const main = loader.Load("Main", LoadMode::Add);
    EXPECT_THAT(log, testing::ElementsAre("Main"));
    EXPECT_EQ(loader.Active(), splash);
    loader.SetActive(*main);
    EXPECT_EQ(loader.Active(), main);
    loader.Unload(*splash);
    EXPECT_FALSE(loader.Find("Splash"));
}

TEST_F(SceneLoaderTest, ASceneThatDoesNotExistLeavesTheOldOneStanding) {
    SceneObject* const splash = loader.Load("Splash");
    const auto load = loader.LoadAsync("Nowhere");
    loop.RunFor(1);
    EXPECT_TRUE(load->IsDone());
    EXPECT_FALSE(load->Loaded());
    EXPECT_EQ(loader.Active(), splash);
    EXPECT_THAT(console, testing::Contains(testing::HasSubstr("Can't load the scene \"Nowhere\"")));
}

}  // namespace
}  // namespace engine
