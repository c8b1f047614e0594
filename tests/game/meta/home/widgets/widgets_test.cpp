// Parts for the home that none of its templates uses today.

#include "engine/core/clock.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "game/board/progress/level_counts.h"
#include "game/meta/home/icons/event_icon_status.h"
#include "game/meta/home/widgets/badge_data_assignor.h"
#include "game/meta/home/widgets/level_scroll_rect.h"
#include "game/meta/home/widgets/level_star_holder.h"
#include "platform/time/utility/timer.h"
#include "program/program.h"
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace std::chrono_literals;

class HomeWidgetsTest : public testing::Test {
protected:
    // Registers the layout under one fixed name and creates it at the scene's root. Each test
    // calls it once, so the name is never taken twice within a game.
    engine::SceneObject& Make(std::string_view json) {
        scene.Assets().templates.Add("Tried", json);
        return *scene.Assets().templates.Create("Tried", scene.Root());
    }
    void TearDown() override { EXPECT_EQ(game.Look().warnings, 0); }

    // Declared before scene, which is initialised from the running game.
    program::DrivenGame game{{"--gallery", "Frame"}};
    engine::Scene& scene = game.Running().Scene();
};

TEST_F(HomeWidgetsTest, AnEventsIconCountsDownAndHides) {
    struct Event : IEventManager {
        engine::DateTime GetEventBeginDate() const override { return timer->StartTime(); }
        engine::DateTime GetEventEndDate() const override { return timer->DestTime(); }
        bool CanShowEvent() const override { return !timer->IsDone(); }
        TimerPtr GetEventTimer() const override { return timer; }
        // After 1.2 seconds about 2.3 are left, which the label rounds down to "00:00:02". Three
        // seconds later the 3.5 are over, the event can no longer be shown and the icon has to
        // switch itself off.
        TimerPtr timer = std::make_shared<platform::utility::Timer>(engine::Clock::Now() + 3500ms,
                                                                    platform::TimeBase::Device);
    } event;
    struct Icon : EventIconStatus {
        // Looks for the label on its own object, so the object needs its TextLabel before this
        // component is added. The template below provides it.
        void WhenCreated() override { timerText = Object().Get<engine::TextLabel>(); }
        void OnClickEventIcon() override {}
        void UpdateEventIcon() override {}
    };
    engine::SceneObject& icon = Make(R"({"LayoutRect": {}, "TextLabel": {}})");
    icon.Add<Icon>().InitEventIconStatus(event);
    game.Wait(1.2);
    EXPECT_EQ(icon.Get<engine::TextLabel>()->Text(), "00:00:02");
    game.Wait(3);
    EXPECT_FALSE(icon.IsSwitchedOn());
}

TEST_F(HomeWidgetsTest, ABadgeCountsWhatItsTemplateNames) {
    // Three of the paths lie below "mail", the one path the template names, so the badge must say
    // 3 and leave out "shop/a".
    for (const char* path : {"mail/a", "mail/b", "mail/c", "shop/a"})
        ui::BadgeManager::Instance().AddBadge(BadgeTypeImpl::RedDot, path);
    Make(R"({
        "LayoutRect": {}, "Canvas": {"sortingLayer": "Overlay", "overrideSorting": true},
        "BadgeDataAssignor": {"type": "RedDot", "size": "Medium", "paths": ["mail"], "isShownCount": true, "badge": "Mark"},
        "children": [{"name": "Mark", "LayoutRect": {}, "Badge": {}}]
    })");
    game.Wait(0.2);
    EXPECT_THAT(game.Look().texts, testing::Contains("3"));
}

TEST_F(HomeWidgetsTest, AListOfLevelsShowsTheirStarsAndStaysUnderAPinch) {
    engine::SceneObject& list = Make(R"({
        "LayoutRect": {"size": [600, 600]}, "Canvas": {"sortingLayer": "Overlay", "overrideSorting": true},
        "Image": {}, "LevelScrollRect": {"content": "Rows"}, "LevelStarHolder": {"stars": ["One", "Two", "Three"]},
        "children": [{"name": "Rows", "LayoutRect": {"size": [600, 2000]}}, {"name": "One"}, {"name": "Two"}, {"name": "Three"}]
    })");
    // Stored before the holder is initialised, which reads the count for level 4. Each picture
    // stands for a whole result and not for a single star, so two stars switch on "Two" alone.
    StarCount::Set(4, 2);
    list.Get<LevelStarHolder>()->InitLevelStarHolder(4);
    for (const std::string_view picture : {"One", "Two", "Three"})
        EXPECT_EQ(list.Find(picture)->IsSwitchedOn(), picture == "Two") << picture;

    const engine::LayoutRect& rows = *list.Find("Rows")->Rect();
    // A second finger rests on the list while the first drags, so the drag counts as part of a
    // pinch and the rows stay at 0.
    scene.Input().TouchDown(7, {200, 0});
    game.Drag({0, -100}, {0, 100});
    EXPECT_EQ(rows.AnchoredPosition().y, 0);
    scene.Input().TouchUp(7, {200, 0});
    game.Wait(0.1);
    // The same drag as before, now with one finger. It scrolls, which shows that the rows stood
    // still only because of the second finger and that lifting it gives the list back.
    game.Drag({0, -100}, {0, 100});
    EXPECT_GT(rows.AnchoredPosition().y, 100);
}

}  // namespace
}  // namespace game
