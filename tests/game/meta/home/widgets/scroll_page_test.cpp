/*
 * Builds a pager with four pages that each hold a list, and drags over them to see who takes the
 * gesture. A drag that runs mostly up or down belongs to the list under the finger, and a sideways
 * one is passed on to the pager, which reports its moves through two callbacks.
 */
#include "game/meta/home/widgets/scroll_page.h"

#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/scroll_view.h"
#include "program/program.h"
#include "support/driven_game.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

// Four pages, each a list that scrolls up and down.
constexpr std::string_view pagedLists = R"({
    "LayoutRect": {"size": [600, 600]},
    "Canvas": {"sortingLayer": "Overlay", "overrideSorting": true},
    "ScrollView": {"content": "Pages", "horizontal": true, "vertical": false},
    "ScrollPage": {},
    "children": [{"name": "Pages", "LayoutRect": {}, "children": [
        {"name": "A", "template": "PagedList"}, {"name": "B", "template": "PagedList"},
        {"name": "C", "template": "PagedList"}, {"name": "D", "template": "PagedList"}
    ]}]
})";

// The rows are 2000 high in a window of 600, which leaves plenty to scroll.
constexpr std::string_view pagedList = R"({
    "LayoutRect": {"size": [600, 600]},
    "Image": {},
    "ScrollView": {"content": "Rows"},
    "SecondScrollRect": {},
    "children": [{"name": "Rows", "LayoutRect": {"size": [600, 2000]}}]
})";

TEST(ScrollPageTest, ListsScrollByThemselvesAndHandSidewaysDragsToThePages) {
    program::DrivenGame game({"--gallery", "Frame"});
    engine::Scene& scene = game.Running().Scene();
    scene.Assets().templates.Add("PagedLists", pagedLists);
    scene.Assets().templates.Add("PagedList", pagedList);
    engine::SceneObject& window = *scene.Assets().templates.Create("PagedLists", scene.Root());
    ScrollPage& pager = *window.Get<ScrollPage>();
    // Set before the callbacks are attached, so that this first placing is not heard.
    pager.SetCurrentIndex(0);
    game.Wait(0.1);

    std::vector<std::string> heard;
    pager.onMoveTo = [&](int index) { heard.push_back(fmt::format("to {}", index)); };
    pager.onDisappearPage = [&](int index, engine::LayoutRect&) {
        heard.push_back(fmt::format("{} gone", index));
    };

    // Ten units sideways against two hundred upwards: the list moves and the pager reports
    // nothing.
    game.Drag({0, -100}, {10, 100});
    EXPECT_GT(window.Find("Pages/A/Rows")->LocalPosition().y, 100);
    // Four drags for three moves. The last finds no page after D, so it must report nothing and
    // leave D in the middle.
    for (int drag = 0; drag < 4; ++drag) {
        game.Drag({250, 0}, {-250, 0});
        // Lets the page come to rest, so that the next drag starts from a settled pager.
        game.Wait(1.5);
    }
    EXPECT_THAT(heard, ElementsAre("to 1", "0 gone", "to 2", "1 gone", "to 3", "2 gone"));
    EXPECT_NEAR(window.Find("Pages/D")->WorldPosition().x, 0, 0.1);
    EXPECT_EQ(game.Look().warnings, 0);
}

}  // namespace
}  // namespace game
