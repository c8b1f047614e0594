/*
 * Asks a running game for page changes and checks what stands on the scene during and after them.
 * The fixture sets up three pages that share one empty handler and leaves level 1 for the first of
 * them, so a test begins at rest on MainPage. A test then starts changes, lets game time run, and
 * closes with a look at the page, the lock, the transition screen and the handlers still in the
 * tree.
 */
#include "game/ui/pages/page_utility.h"

#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/player_info.h"
#include "game/play/play_page.h"
#include "game/ui/pages/transition_handler.h"
#include "program/program.h"
#include "resources/pool/pool.h"
#include "support/driven_game.h"
#include "ui/page/page_manager.h"

#include <gmock/gmock.h>

namespace game {

namespace {

using namespace engine;

class BarePage final : public ui::PageHandler {};

class PageUtilityTest : public testing::Test {
protected:
    // Past the splash, on the first of these pages.
    PageUtilityTest() {
        RegisterComponent<BarePage>("BarePage");
        for (const char* name : {"MainPage", "MetaPage", "ShopPage"})
            scene.Assets().templates.Add(name, R"({"BarePage": {}})");
        PageUtility::StartChange("MainPage");
        // The cast gives null both when there is no screen and when it is of another kind, so one
        // check covers the two.
        EXPECT_TRUE(dynamic_cast<TransitionSplash*>(Screen()));
        Rest();
    }

    TransitionHandler* Screen() { return scene.Root().GetBelow<TransitionHandler>(Search::Active); }
    void Rest() {
        // A failed ASSERT leaves just this helper; the test that called it goes on.
        ASSERT_TRUE(game.WaitUntil([] { return !PageUtility::IsChanging(); }, 5));
    }
    void Change(const std::string& name) {
        PageUtility::StartChange(name);
        Rest();
    }
    void ExpectAtRestOn(const std::string& name) {
        EXPECT_EQ(game.Look().page, name);
        EXPECT_FALSE(game.Look().locked);
        EXPECT_FALSE(Screen());
        // Counting handlers finds a page that was replaced but not taken out of the tree.
        EXPECT_EQ(scene.Root().AllBelow<ui::PageHandler>().size(), 1u);
    }

    program::DrivenGame game{{"--level", "1", "--size", "360x640"}};
    // Declared after game because its initialiser reads from it.
    Scene& scene = game.Running().Scene();
};

TEST_F(PageUtilityTest, BeforeALevelItShowsForASecondWhatThatLevelIntroduces) {
    for (const auto& [level, title] :
         {std::pair(6, "title_rocket"), std::pair(7, "title_triplerocket"),
          std::pair(8, "title_doublefirecracker"), std::pair(11, "title_giantbomb")}) {
        // The param asks for index 0 in all four cases, so the title must follow from this
        // progress: 5 cleared gives the rocket of level 6.
        PlayerInfo::SetHighestClearedLevelIndex(level - 1);
        PageUtility::StartChange("PlayPage", PlayPageParam{.levelIndex = 0});
        // 0.95 s and then 0.15 s more bracket the one second: the screen still stands at 0.95 and
        // is gone at 1.10.
        game.Wait(0.95);
        ASSERT_TRUE(Screen()) << level;
        EXPECT_EQ(Screen()->Object().Find("Title")->Get<Image>()->Shown()->name, title);
        EXPECT_TRUE(game.Look().Shows("Loading."));
        game.SaveScreen("transition_" + std::to_string(level));
        game.Wait(0.15);
        ExpectAtRestOn("PlayPage");
    }
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(PageUtilityTest, NoScreenStandsBetweenTheHomeAndItsEpisode) {
    for (const char* name : {"MetaPage", "MainPage"}) {
        PageUtility::StartChange(name);
        EXPECT_FALSE(Screen());
        game.Wait(0.1);
        ExpectAtRestOn(name);
    }
}

TEST_F(PageUtilityTest, WhatIsNoPageIsReportedAndLeavesTheGameAsItWas) {
    // Rest also proves that a refused change ends, as IsChanging has to fall back to false. Each
    // of the two names costs one warning.
    Change("NoSuchPage");
    Change("GreenButton");
    ExpectAtRestOn("MainPage");
    EXPECT_EQ(game.Look().warnings, 2);
}

TEST_F(PageUtilityTest, ASecondChangeDuringTheFirstOnlyWaits) {
    PageUtility::StartChange("ShopPage");
    // Holds one task per frame of the running change, so that their end can be checked once
    // ShopPage has won.
    std::vector<Task<>> later;
    while (PageUtility::IsChanging()) {
        later.push_back(PageUtility::Change("MainPage"));
        game.Wait(1.0 / 60);
    }
    game.Wait(0.1);
    ExpectAtRestOn("ShopPage");
    EXPECT_TRUE(std::ranges::all_of(later, &Task<>::IsDone));
}

TEST_F(PageUtilityTest, AHundredChangesLeaveNothingBehind) {
    for (const char* screen : {"TransitionBooster", "TransitionCombine", "TransitionTripleRocket"})
        resources::Pool::WarmUpItem(screen, 1);
    const auto count = [this] {
        game.Wait(0.1);
        return std::pair(scene.Root().AllBelow<Component>().size(),
                         foundation::ApplicationScope().RunningCount());
    };
    Change("ShopPage");
    const auto before = count();
    // Even numbers lead to MainPage and odd ones to ShopPage. Change 99 thus ends on ShopPage,
    // where the first count was taken, and the two counts compare like with like.
    for (int change = 0; change < 100; ++change) {
        // Asked for by the page that goes.
        ui::PageManager::CurrentPage<BarePage>()->StartRoutine(
            PageUtility::Change(change % 2 ? "ShopPage" : "MainPage"));
        Rest();
    }
    EXPECT_EQ(count(), before);
    EXPECT_FALSE(Tweens::IsRunning(TransitionHandler::TextAnimationKey));
    ExpectAtRestOn("ShopPage");
}

}  // namespace

}  // namespace game
