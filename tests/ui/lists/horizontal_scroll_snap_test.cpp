/*
 * Checks a pager whose pages snap into place, together with the level buttons that fill them.
 * ScrollLevel builds pages, rows and buttons from a template, HorizontalScrollSnap moves the strip
 * and marks the dot of the current page, and the tests compare both after drags, moves and
 * rebuilds. With pages 600 wide, a scroll of 0, 600 or 1200 stands for page 0, 1 or 2.
 */
#include "ui/lists/horizontal_scroll_snap.h"

#include "engine/ui/image.h"
#include "lists/lists_fixture.h"
#include "ui/lists/scroll_level.h"

namespace ui {
namespace {

using namespace engine;
using testing::ElementsAre;

// Remembers which rect was last reported for each page and index, so a test can look a button up
// by its place.
struct LevelNamer final : Component, IScrollLevel {
    void OnUpdatePage(int, LayoutRect&) override {}
    void OnUpdateLevel(int page, int index, LayoutRect& button) override { buttons[{page, index}] = &button; }

    std::map<std::pair<int, int>, LayoutRect*> buttons;
};

// Three pages of 600 x 400, with two rows of three levels.
class PagerTest : public ListsTest {
protected:
    PagerTest() {
        // The template must be known before Rebuild makes the first button from it.
        assets.templates.Add("Level", R"({"LayoutRect": {}})");
        levels.SetLevelTemplate("Level");
        levels.SetEventListener(&pager);
        levels.Rebuild(3, 3, 2);
        loop.RunFor(0.1);
    }

    // The strip moves left as the pager goes forward, hence the minus sign.
    float Scrolled() const { return -strip.Rect()->AnchoredPosition().x; }
    std::string Dots() const {
        std::string dots;
        for (const Image* icon : snap.IndicatorParent().Object().AllBelow<Image>(Search::Active))
            dots += icon->Shown()->name == "page_dot_active" ? 'O' : '.';
        return dots;
    }

    SceneObject& pager = Create("Pager", root);
    SceneObject& strip = *pager.Find("Strip");
    HorizontalScrollSnap& snap = *pager.Get<HorizontalScrollSnap>();
    LevelNamer& namer = pager.Add<LevelNamer>();
    ScrollLevel& levels = pager.Add<ScrollLevel>();
    // Declared before the subscription that fills it, so it is built first and outlives it.
    std::vector<int> chosen;
    Subscription choosing =
        snap.OnChangeItem().Add([this](int index, LayoutRect&) { chosen.push_back(index); });
};

TEST_F(PagerTest, ASlowDragRestsAtTheNearestPageAndAFlickTurnsOne) {
    EXPECT_EQ(Dots(), "O..");
    // A slow drag of 200 is less than half a page and falls back to 0, while 400 goes on to 600. A
    // flick of 100 is enough to turn a page, but not beyond the first or last one.
    const struct {
        float way, hold, rest;
    } drags[]{{100, 0, 0}, {-200, 1, 0}, {-400, 1, 600}, {-100, 0, 1200}, {-100, 0, 1200}, {100, 0, 600}};
    for (const auto& [way, hold, rest] : drags) {
        Drag({-way / 2, 0}, {way / 2, 0}, hold);
        EXPECT_EQ(Scrolled(), rest) << way;
    }
    // Only real changes of page are announced: drags that end on the page where they began add
    // nothing.
    EXPECT_THAT(chosen, ElementsAre(1, 2, 1));
    EXPECT_EQ(Dots(), ".O.");
}

TEST_F(PagerTest, AStripThatWasPulledBeyondItsEndStillGlidesToItsTarget) {
    strip.Rect()->SetAnchoredPosition({80, 0});
    // Pages run from 0 to 2, so 3 does not exist; the valid move after it decides where the strip
    // rests.
    snap.Move(3);
    snap.Move(2);
    loop.RunFor(1);
    EXPECT_EQ(Scrolled(), 1200);
    EXPECT_FALSE(snap.TargetItem());
}

TEST_F(PagerTest, ARebuildUsesItsPagesAgainAndKeepsDotAndPageTogether) {
    scene.Settle();
    EXPECT_EQ(namer.buttons.size(), 18u);
    // Index 5 is the third column of the second row: 600 for page 1 plus 200 gives x 800, and the
    // lower of two rows 200 high is centred at -100.
    EXPECT_EQ(namer.buttons.at({1, 5})->Object().WorldPosition().Flat(), (Vec2{800, -100}));

    snap.Move(2, Arrival::Immediately);
    // The pager stood on page 2, which is gone now, so it falls back to page 1, the last one left.
    levels.Rebuild(2, 3, 1);
    EXPECT_EQ(Dots(), ".O");
    EXPECT_EQ(Scrolled(), 600);
    // The second row is switched off rather than destroyed, ready for the next rebuild.
    EXPECT_FALSE(strip.Find("Page 0/Row 1/Col 0/Level")->IsActive());
    levels.Rebuild(3, 3, 2);
    EXPECT_EQ(strip.ChildCount(), 3);
    EXPECT_EQ(Dots(), ".O.");
    levels.Rebuild(3, -1, 2);
    EXPECT_FALSE(strip.Child(0).IsActive());
}

}  // namespace
}  // namespace ui
