/*
 * Drives popups made from the BasePopup template through touches, keys, screen shapes and sorting
 * orders. Input goes through the scene, so the outcome of a tap depends on what lies in front at
 * that place. Open notes how a popup was closed; for a NotingPopup the back key, the curtain and
 * the close button give the same answer, back. Sorting is checked both by its numbers and by what
 * a touch would hit.
 */
#include "engine/core/build_kind.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/touch_events.h"
#include "screens_fixture.h"

namespace ui {
namespace {

using namespace engine;
using testing::ElementsAre;

// With popups that have a curtain, a panel and a close button.
class PopupHandlerTest : public ScreensTest {
protected:
    PopupHandlerTest() {
        for (const char* name : {"One", "Two", "Three"})
            assets.templates.Add(name, R"({"template": "BasePopup", "NotingPopup": {}})");
        assets.templates.Add("Own", R"({"template": "BasePopup", "NotingPopup": {"sortsItself": false}})");
    }

    static NotingPopup& Top() { return *PopupManager::CurrentPopup<NotingPopup>(); }
    bool TopIsInFront() { return scene.Touches().TouchableAt({})->Object().IsBelow(Top().Object()); }

    // The origin is the screen's centre. The panel is 560 high and ends at -280, so -600 lies on
    // the curtain of a 1280 high screen.
    const Vec2 onCurtain{0, -600};
};

TEST_F(PopupHandlerTest, EachLiesAboveTheLastAndOnlyTheTopOneCloses) {
    int order = -4000;
    for (const char* name : {"One", "Two", "Three"}) {
        Open(name);
        // The exchange yields the present order and then raises it, so -4000, -3000 and -2000 are
        // expected.
        EXPECT_EQ(Top().DrawRoot()->SortingOrder(), std::exchange(order, order + 1000));
        EXPECT_TRUE(TopIsInFront());
    }
    Tap({});
    EXPECT_THAT(answers, ElementsAre()) << "a tap on the panel is none on the curtain";
    // There is no Rest between these, so a close has to be over within the frames that the press
    // and the taps run themselves.
    PressBack();
    Tap(onCurtain);
    EXPECT_THAT(OpenNames(), ElementsAre("One"));
    Tap(Top().Object().Find("Panel/Close")->WorldPosition().Flat());
    EXPECT_THAT(answers, ElementsAre("Three -> back", "Two -> back", "One -> back"));
}

TEST_F(PopupHandlerTest, AHeldButtonDarkensWithItsIcon) {
    Open("One");
    const SceneObject& icon = *Top().Object().Find("Panel/Close/Icon");
    // The icon isn't touchable, so the touch goes through to the button behind it, whose tint has
    // to reach the icon too.
    scene.Input().TouchDown(1, icon.WorldPosition().Flat());
    loop.RunFor(0.3);
    EXPECT_LT(icon.Get<Drawable>()->Shade().r, 0.9f);
}

TEST_F(PopupHandlerTest, ItIsNeverHiddenByOneWithAnOrderOfItsOwn) {
    for (const char* name : {"One", "Own", "Two"}) {
        Open(name);
        EXPECT_TRUE(TopIsInFront()) << name;
    }
}

TEST_F(PopupHandlerTest, TapsAndKeysDuringAnAnimationReachNobodyEvenAfterwards) {
    Open("One");
    PopupManager::Show("Two");
    PressBack();
    Tap(onCurtain);
    // This touch goes down while Two is opening and up after it has opened, which mustn't count as
    // a tap on the curtain.
    scene.Input().TouchDown(1, onCurtain);
    ASSERT_TRUE(PopupManager::IsChanging());
    Rest();
    scene.Input().TouchUp(1, onCurtain);
    Rest();
    EXPECT_THAT(OpenNames(), ElementsAre("One", "Two"));
}

TEST_F(PopupHandlerTest, ThePanelKeepsToTheSafeAreaAndTheCurtainCoversAll) {
    Open("One");
    for (const ScreenArea& screen : {ScreenArea(1600, 900, {120, 0, 0, 0}), ScreenArea(400, 1400),
                                     ScreenArea(720, 1280, {0, 90, 0, 30})}) {
        scene.SetScreen(screen);
        loop.RunFrame();
        EXPECT_NEAR((Top().Object().Find("Panel")->WorldPosition().Flat() - screen.Safe().Centre()).Length(),
                    0, 0.1);
        const Rect curtain = Top().Object().Find("Curtain")->Rect()->WorldArea();
        EXPECT_TRUE(curtain.Contains(screen.World().At({0, 0})) &&
                    curtain.Contains(screen.World().At({1, 1})));
    }
}

TEST_F(PopupHandlerTest, OrdersAreAddedToTheInitialOnesOfWhatStillExists) {
    assets.templates.Add("Layered", R"({"NotingPopup": {}, "Canvas": {"sortingOrder": -10}, "children": [
        {"name": "Group", "active": false, "SortingGroup": {"sortingOrder": -8}}]})");
    SceneObject& object = *assets.templates.Create("Layered", scene.Root());
    auto& popup = *object.Get<NotingPopup>();
    // Each addition starts from the initial -10 and -8: 20 gives 10 and 12, and the following 9
    // gives -1 and 1 instead of adding to 12. With 4 both stay below zero and 0 is reported. The
    // inactive group counts as well.
    for (const auto& [added, highest] : {std::pair(4, 0), {20, 12}, {9, 1}}) {
        popup.AddSortingOrder(added);
        EXPECT_EQ(popup.GetSortingOrder(), highest);
    }
    object.Find("Group")->Destroy();
    loop.RunFrame();
    popup.ResetSortingOrder();
    EXPECT_EQ(object.Get<Canvas>()->SortingOrder(), -10);
}

TEST_F(PopupHandlerTest, ACanvasPopupStaysActiveWhileItIsHidden) {
    struct Plain : CanvasPopupHandler {};
    RegisterComponent<Plain>("Plain");
    assets.templates.Add("Placed", R"({"PopupParent": {}, "LayoutRect": {"fill": 0},
        "children": [{"name": "Lamp", "template": "BasePopup", "Plain": {}}]})");
    const SceneObject& lamp = assets.templates.Create("Placed", scene.Root())->Child(0);
    // The second round shows that closing left the placed popup alive and active.
    for (int round = 0; round < 2; ++round) {
        EXPECT_TRUE(lamp.IsActive());
        EXPECT_FALSE(scene.Touches().TouchableAt({}));
        Open("Lamp");
        EXPECT_TRUE(scene.Touches().TouchableAt({}));
        // Nobody listens to its curtain, which then closes the top popup.
        Tap(onCurtain);
    }
    EXPECT_THAT(answers, ElementsAre("Lamp -> none", "Lamp -> none"));
}

TEST_F(PopupHandlerTest, ShowsAreNotedUnderTheNameOfTheClass) {
    preferences.SetString("DID_SHOW_NotingPopup_KEY", "damaged");
    EXPECT_FALSE(BasePopupHandler::HaveEverSeen("NotingPopup") ||
                 BasePopupHandler::DidShowThisWeek("NotingPopup"));
    Open("One");
    EXPECT_TRUE(BasePopupHandler::DidShowToday("NotingPopup"));
    time.Advance(std::chrono::days(3));
    EXPECT_FALSE(BasePopupHandler::DidShowToday("NotingPopup"));
    EXPECT_TRUE(BasePopupHandler::DidShowThisWeek("NotingPopup"));
    EXPECT_EQ(preferences.GetInt("HAVE_EVER_SEEN_NotingPopup_KEY"), 1);
    // Player comes first because its delete changes nothing, which leaves the history for the
    // Tester build to delete.
    for (const BuildKind kind : {BuildKind::Player, BuildKind::Tester}) {
        SetBuildKind(kind);
        BasePopupHandler::DeleteShowPopupHistory("NotingPopup");
        EXPECT_EQ(BasePopupHandler::HaveEverSeen("NotingPopup"), kind == BuildKind::Player);
    }
    // The build kind isn't part of the fixture, so it is put back for later tests.
    SetBuildKind(BuildKind::Player);
}

}  // namespace
}  // namespace ui
