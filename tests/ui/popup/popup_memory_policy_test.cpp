/*
 * Checks how memory policies obtain popups and give them back: one written here that loads slowly,
 * the instantiating one called directly, and the pooled one behind PopupManager. Counting the
 * NotingPopup objects in the scene shows whether a second copy was made.
 */
#include "ui/popup/popup_memory_policy.h"

#include "engine/graphics/texture.h"
#include "engine/scene/drawing/sorting.h"
#include "resources/pool/pool.h"
#include "screens_fixture.h"

namespace ui {
namespace {

using namespace engine;

using PopupMemoryTest = ScreensTest;

TEST_F(PopupMemoryTest, TwoRequestsDuringOneLoadShareOneCopy) {
    struct SlowPolicy : IPopupMemoryPolicy {
        Task<IPopupHandler*> LoadPopup(std::string name) override {
            // The name is a value parameter, so it survives this wait in the coroutine. Both
            // requests for A arrive before the wait is over.
            co_await Delay(0.5);
            Scene& scene = Scene::Current();
            co_return scene.Assets()
                .templates.Create(name, scene.Root(), Creation::SwitchedOff)
                ->Get<IPopupHandler>();
        }
        bool DestroyPopup(const std::string&) override { return false; }
    };
    PopupManager::SetMemoryPolicy(std::make_shared<SlowPolicy>());
    PopupManager::Show("A");
    PopupManager::Queue("A");
    loop.RunFor(2);
    EXPECT_EQ(scene.Root().AllBelow<NotingPopup>().size(), 1u);
    EXPECT_THAT(OpenNames(), testing::ElementsAre("A"));
}

TEST_F(PopupMemoryTest, EveryFifthDestroyedPopupFreesTheUnusedPictures) {
    PopupInstantiatePolicy policy;
    // The heart is loaded anew in each round and stays until the policy frees it: after 5 and 10
    // it is gone, after 6 and 11 it is there again.
    for (int destroyed = 1; destroyed <= 11; ++destroyed) {
        assets.sprites.Find("heart")->Preload(1);
        IPopupHandler* const popup = policy.LoadPopup("A").Result();
        EXPECT_EQ(policy.LoadPopup("A").Result(), popup);
        EXPECT_FALSE(popup->IsActivePopup());
        EXPECT_TRUE(policy.DestroyPopup("A"));
        EXPECT_FALSE(policy.DestroyPopup("A"));
        loop.RunFor(0.3);
        EXPECT_EQ(assets.sprites.LoadedCount(), destroyed % 5 == 0 ? 0 : 1) << destroyed;
    }
}

TEST_F(PopupMemoryTest, APooledPopupComesBackAndIsRaisedAgain) {
    PopupManager::SetMemoryPolicy(std::make_shared<PopupPoolPolicy>());
    assets.templates.Add("Own", R"({"template": "Slow", "NotingPopup": {"sortsItself": false}})");
    for (int round = 0; round < 2; ++round) {
        Open("Own");
        ASSERT_TRUE(PopupManager::CurrentPopup());
        // An order kept from the first round and raised further would show here as more than 1.
        EXPECT_EQ(PopupManager::CurrentPopup<NotingPopup>()->DrawRoot()->SortingOrder(), 1);
        PopupManager::Close();
        Rest();
        EXPECT_THAT(resources::Pool::GetUsingItems("Own"), testing::IsEmpty());
    }
    EXPECT_EQ(scene.Root().AllBelow<NotingPopup>().size(), 1u);
    Open("Lost");
    // An unknown name mustn't leave its caller waiting.
    EXPECT_EQ(callers.RunningCount(), 0);
}

}  // namespace
}  // namespace ui
