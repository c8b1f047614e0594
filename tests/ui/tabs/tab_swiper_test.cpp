/*
 * Moves a swiper of five tabs by simulated drags, direct calls and a button click, then checks
 * where the strip comes to rest and which tabs draw or take touches. The fixture builds a window,
 * a strip of tabs and a matching row of buttons, and initializes the swiper on tab 1. Results are
 * mainly read through Scrolled and States, and animated moves need the frame loop to run before
 * they are checked.
 */
#include "ui/tabs/tab_swiper.h"

#include "engine/scene/drawing/sorting.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "lists/lists_fixture.h"
#include "ui/lists/table_view.h"
#include "ui/tabs/swipe_conflict_handler.h"

namespace ui {
namespace {

using namespace engine;

constexpr TabSwiperType testSwiper(7, "Test");

// The number is the tab's place among its siblings, read at each call, so the order of adding
// children pairs tab 3 with button 3. The method's name hides the type's, hence the ui:: before
// it.
struct NumberedTab final : Tab {
    ui::TabType TabType() const override { return ui::TabType(Object().SiblingIndex()); }
};

struct NumberedTabButton final : TabButton {
    ui::TabSwiperType TabSwiperType() const override { return testSwiper; }
    ui::TabType TabType() const override { return ui::TabType(Object().SiblingIndex()); }
    bool WillInteractWhenFocus() const override { return false; }
};

struct TestSwiper final : TabSwiper {
    TestSwiper(LayoutRect& strip, SceneObject& buttons) {
        tabParent = &strip;
        tabButtonParent = &buttons;
    }
    ui::TabSwiperType TabSwiperType() const override { return testSwiper; }
};

// Five tabs that are 200 wide, each filled by a button; the second is the current one.
class TabSwiperTest : public ListsTest {
protected:
    // Initialize comes last because it needs the tabs and buttons in place; the swiper itself is a
    // member and exists before this body runs.
    TabSwiperTest() {
        window.Add<LayoutRect>().SetSize({200, 600});
        window.Add<Image>();
        for (int i = 0; i < 5; ++i) {
            SceneObject& tab = strip.Object().AddChild("Tab");
            tab.Add<NumberedTab>();
            tab.Add<Image>();
            tab.Add<Button>().AddListener([this] { ++clicks; });
            buttons.AddChild("Button").Add<NumberedTabButton>();
        }
        swiper.Initialize(TabType(1));
    }

    // For each tab: - is unloaded, d draws, T takes touches as well.
    std::string States() const {
        std::string states;
        for (const SceneObject* tab : strip.Object().Children())
            states += !tab->Get<Canvas>()->IsEnabled()          ? '-'
                      : tab->Get<GroupOpacity>()->IsTouchable() ? 'T'
                                                                : 'd';
        return states;
    }
    // The strip moves left as the tab number rises, so x = -400 reads as 400, which is tab 2 at
    // 200 a tab.
    float Scrolled() const { return -strip.AnchoredPosition().x; }

    // Members are initialized from top to bottom; the swiper takes the strip and the buttons, so
    // it must stay below both.
    SceneObject& window = root.AddChild("Window");
    SceneObject& buttons = root.AddChild("Buttons");
    LayoutRect& strip = window.AddChild("Strip").Add<LayoutRect>();
    TabSwiper& swiper = window.Add<TestSwiper>(strip, buttons);
    int clicks = 0;
};

TEST_F(TabSwiperTest, TheStripFollowsTheFingerAndSettles) {
    Pull({0, 0}, {-30, 0});
    EXPECT_EQ(Scrolled(), 230);
    EXPECT_EQ(States(), "-Td--");
    Lift({-30, 0});
    EXPECT_EQ(States(), "-T---");
    // Each drag starts at the tab where the previous one ended. From tab 1, -320 leads from 200 to
    // 520, nearest to tab 3 at 600; -900 and 2000 stop at the last and the first tab.
    for (const auto& [way, tab] :
         {std::pair(-50.0f, 2), {280, 1}, {-320, 3}, {-900, 4}, {-100, 4}, {2000, 0}}) {
        Drag({0, 0}, {way, 0});
        EXPECT_EQ(Scrolled(), 200 * tab) << way;
        EXPECT_EQ(States(), std::string("-----").replace(tab, 1, "T"));
    }
    EXPECT_EQ(clicks, 0);
    Drag({0, 0}, {0, 0});
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(scene.Touches().TouchableAt({200, 0}));
}

TEST_F(TabSwiperTest, AMoveThatIsCutOffLetsGoOfTheStripAndItsTabStillLoads) {
    Task<bool> first = swiper.GoToTab(4);
    loop.RunFor(0.1);
    // The tabs passed on the way to 4 draw as well, but only the starting one takes touches.
    EXPECT_EQ(States(), "-Tddd");
    Task<bool> second = swiper.GoToTab(0, PlayAnim::No);
    loop.RunFor(0.5);
    EXPECT_FALSE(first.Result());
    EXPECT_TRUE(second.Result());
    EXPECT_EQ(Scrolled(), 0);

    buttons.Child(3).Get<TabButton>()->OnClickTab();
    loop.RunFor(0.1);
    // Asks again for the tab that the click is already moving to; it must still end up loaded.
    swiper.StartGoToTab(TabType(3));
    loop.RunFor(0.5);
    EXPECT_EQ(States(), "---T-");

    Task<bool> last = swiper.GoToTab(1);
    // Destroying the window in mid-move must finish the task with false instead of leaving it
    // pending.
    window.Destroy();
    loop.RunFrame();
    ASSERT_TRUE(last.IsDone());
    EXPECT_FALSE(last.Result() || TabSwiper::GetTabSwiper(testSwiper));
}

TEST_F(TabSwiperTest, AListScrollsUpwardsAndHandsSidewaysDragsToTheTabs) {
    SceneObject& table = Create("VerticalTable", strip.Object().Child(1));
    SceneObject& list = strip.Object().Child(2).AddChild("List");
    list.Add<LayoutRect>().Fill();
    list.Add<Image>();
    list.Add<ScrollView>().SetContent(&list.AddChild("Content").Add<LayoutRect>());
    list.Add<SwipeConflictHandler>();
    swiper.Initialize(TabType(1));
    // The order matters: the table is in tab 1 and the list in tab 2, which the first pass's
    // sideways drag brings into view.
    for (const SceneObject* object : {&table, &list}) {
        const ScrollView& view = *object->Get<ScrollView>();
        view.Content()->SetSize({200, 5000});
        const float before = Scrolled();
        // The larger part of the drag decides: 60 sideways would be enough to change tabs, but 100
        // upwards gives it to the list.
        Drag({0, 0}, {-60, 100});
        EXPECT_GT(view.Position().y, 50);
        EXPECT_EQ(Scrolled(), before);
        Drag({0, 0}, {-100, 60});
        EXPECT_EQ(Scrolled(), before + 200);
    }
    EXPECT_EQ(States(), "---T-");
}

TEST_F(TabSwiperTest, TabsAndButtonsFollowTheWindowsSizeAndMistakesAreReported) {
    window.Rect()->SetSize({1000, 600});
    EXPECT_EQ(swiper.CurrentTab()->Object().Rect()->WorldArea(), window.Rect()->WorldArea());
    // Five buttons share the width of 1000, 200 each, so button 3 starts at 3 * 200.
    EXPECT_EQ(buttons.Child(3).Rect()->AnchoredPosition().x, 600);
    EXPECT_EQ(buttons.Child(3).Rect()->Size().x, 200);

    // An unknown tab is only logged; the task still ends with true.
    EXPECT_TRUE(swiper.GoToTab(TabType(9, "Nine")).Result());
    EXPECT_EQ(Logged("Tab of type Nine does not exist"), 1);
    buttons.Child(4).Destroy();
    swiper.Reload();
    EXPECT_FALSE(swiper.IsInit());
    EXPECT_EQ(Logged("there is no button"), 1);
}

}  // namespace
}  // namespace ui
