/*
 * Starts the game at its main page and checks the page it opens with, the way into a level, the
 * moves between tabs and the notice of an outage. The tests press, drag and wait as a player
 * would, then read the screen or ask the page's swiper for its current tab and its buttons.
 */
#include "game/meta/home/main_page.h"

#include "backend/backend.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "game/board/progress/player_info.h"
#include "game/meta/home/tabs/tab_swiper_main_page.h"
#include "support/folders.h"
#include "support/home_game.h"
#include "ui/page/page_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using program::HomeGame;
using testing::ElementsAre;

TabSwiperMainPage& Swiper() {
    return ui::PageManager::CurrentPage<MainPage>()->MainTab();
}

std::string_view ShownTab() {
    return Swiper().CurrentTab()->TabType().ToString();
}

// The buttons' edges, from the left.
std::vector<long> ButtonEdges() {
    // Returns one edge more than there are buttons. Each button has to begin where the one before
    // it ended, so a gap or an overlap fails here, even while the widths change.
    std::vector<long> edges{0};
    for (int index = 0; index < Swiper().ActiveTabCount(); ++index) {
        const engine::LayoutRect& rect = *Swiper().GetTabInfo(index)->button->Object().Rect();
        EXPECT_EQ(std::lround(rect.AnchoredPosition().x), edges.back());
        edges.push_back(edges.back() + std::lround(rect.Size().x));
    }
    return edges;
}

TEST(MainPageTest, TheFirstRunBeginsWithALevelAndTheNextAtHome) {
    // Made outside the loop so that both runs share it: the second game finds what the first has
    // stored and therefore begins at home.
    const TemporaryFolder data;
    for (const char* page : {"PlayPage", "MainPage"}) {
        program::DrivenGame game({"--data", data.Path()});
        ASSERT_TRUE(game.WaitUntil([] { return ui::PageManager::CurrentPage() != nullptr; }));
        EXPECT_EQ(game.Look().page, page);
        game.Away(1);
    }
}

TEST(MainPageTest, ThePlayButtonLeadsToTheNextLevel) {
    HomeGame game(3);
    game.Press("Level 4");
    game.Settle(program::DuePopups::Keep);
    ASSERT_THAT(game.Look().popups, ElementsAre("ReadyPopup"));
    game.Press("Play");
    // Level indexes start at zero, so "Level 4" is index 3.
    ASSERT_TRUE(game.WaitUntil([] { return PlayerInfo::HighestAttemptedLevelIndex() == 3; }, 5));
    EXPECT_EQ(game.Look().page, "PlayPage");
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(MainPageTest, TabsFollowButtonsFingerAndCoinBar) {
    HomeGame game(3);
    // The chosen tab's button is 240 wide and the others 120. Here it is the third, from 240 to
    // 480; after the taps below it is the last, from 480 to 720.
    EXPECT_THAT(ButtonEdges(), ElementsAre(0, 120, 240, 480, 600, 720));
    EXPECT_FALSE(game.Look().FindButton("HomeButton"));
    game.SaveScreen("home");

    // The second tap comes while the first button still grows.
    game.Press("ShopButton");
    game.Press("EpisodeButton");
    game.Wait(0.5);
    EXPECT_EQ(ShownTab(), "Episode");
    EXPECT_THAT(ButtonEdges(), ElementsAre(0, 120, 240, 360, 480, 720));
    // The shop button was growing when the second tap came, so its icon must have gone back to its
    // small size.
    EXPECT_FLOAT_EQ(Swiper().TabButtonParent()->Find("ShopButton/Icon")->LocalScale().x, 0.75f);

    game.Drag({-200, 0}, {100, 0});
    game.Wait(0.5);
    EXPECT_EQ(ShownTab(), "Team");
    game.SaveScreen("home_team_tab");

    game.Press("CoinStatus");
    game.Wait(0.5);
    EXPECT_EQ(ShownTab(), "Shop");
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(MainPageTest, TheHomeTellsOfAnOutageWhileItLasts) {
    HomeGame game(3, program::DuePopups::Close, {"--fail", "ostrane:status=503,retryAfter=60"});
    const auto tellsOfOutage = [&game] {
        return testing::Value(game.Look().texts,
                              testing::Contains(testing::HasSubstr("maintenance in progress")));
    };
    EXPECT_TRUE(tellsOfOutage());
    game.SaveScreen("home_outage");
    game.Servers().ClearFaults();
    // One second longer than the retryAfter given above, so the servers are asked again after the
    // fault has been cleared.
    game.Wait(61);
    EXPECT_FALSE(tellsOfOutage());
}

}  // namespace
}  // namespace game
