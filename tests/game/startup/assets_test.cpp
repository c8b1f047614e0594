#include "engine/audio/audio.h"
#include "engine/core/console.h"
#include "engine/core/preferences.h"
#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/startup/components.h"
#include "program/dev/tester_tools.h"
#include "resources/localization/locale.h"
#include "resources/localization/localization_manager.h"
#include "resources/pool/pool.h"
#include "resources/sound/simple_sound.h"
#include "support/folders.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace engine;

// The scene as the program starts it, with the game's own assets.
class AssetsTest : public testing::Test {
protected:
    AssetsTest() {
        foundation::Singletons::Reset();
        foundation::Debugger::SetCurrentLogLevel(foundation::LogLevel::Warning);
        RegisterComponents();
        program::RegisterToolComponents();
    }

    std::vector<std::string> console;
    Subscription listening = Console::Listen([this](ConsoleEntry kind, std::string_view text) {
        if (kind != ConsoleEntry::Log) console.emplace_back(text);
    });
    FrameLoop loop{MakeVirtualClock()};
    SceneAssets assets{BuildFolder() / "assets"};
    Preferences preferences;
    Audio audio{BuildFolder() / "assets" / "sounds"};
    Motion motion{BuildFolder() / "assets"};
    foundation::SingletonsEnd singletonsEnd;
    Scene scene{assets};
};

TEST_F(AssetsTest, EveryTemplateFindsAllThatItNames) {
    for (const std::string& name : assets.templates.Names()) {
        SceneObject* made = assets.templates.Create(name, scene.Root());
        EXPECT_TRUE(made) << name;
        if (made) made->Destroy();
    }
    EXPECT_THAT(assets.templates.Problems(), testing::ElementsAre());
}

TEST_F(AssetsTest, EveryAnimationAndEffectCanBeRead) {
    motion.animations.ReadAll();
    motion.effects.ReadAll();
    EXPECT_THAT(motion.animations.Problems(), testing::ElementsAre());
    EXPECT_THAT(motion.effects.Problems(), testing::ElementsAre());
}

TEST_F(AssetsTest, TheListsOfTheResourcesNameWhatExists) {
    using namespace resources;
    scene.Root().AddChild("Pools").Add<PoolManager>();
    EXPECT_THAT(Pool::GetWarmUpInfosFromSetting(), testing::Not(testing::IsEmpty()));
    for (const auto& info : Pool::GetWarmUpInfosFromSetting())
        Pool::WarmUpItem(info.itemName, 1);
    LocalizationHelper::Initialize();
    LocalizationHelper::ChangeLanguage(DeviceLanguage::Korean);
    EXPECT_EQ(LocalizationHelper::GetString("ok"), "확인");
    EXPECT_NE(Locale::GetString("restore_message"), "restore_message");
    EXPECT_TRUE(LocalizationHelper::GetFont(TextStyle().font));
    EXPECT_TRUE(MaterialCacheHelper::Get("MaskSprite3"));
    EXPECT_TRUE(StyleCacheHelper::Get("Title"));
    EXPECT_TRUE(SimpleSound::GetClip("button_click"));

    assets.templates.Add("Noted", R"({"CommentComponent": {"comment": "for the shop"}, "QJRecycler": {},
        "ComponentChecker": {"targetComponent": "Picture"}, "children": [{"name": "Picture", "SpriteDrawer": {}}]})");
    Pool::GetItem("Noted");
    EXPECT_THAT(console, testing::IsEmpty());
}

}  // namespace
}  // namespace game
