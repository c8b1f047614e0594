/*
 * Runs the Widgets page of the gallery on a notched screen at a fixed date and checks small
 * widgets one after another: countdowns, the change of day, gauges, toasts, vibration, safe areas,
 * splines and sliding bars. Some tests press the buttons of the page itself. Others write an
 * object as JSON, have the fixture create it in the running scene, let some time pass and then
 * read its position, order or size.
 */
#include "engine/device/vibrator.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/layout/safe_areas.h"
#include "game/ui/widgets/popups/custom_slide_animation.h"
#include "game/ui/widgets/scene/extensions.h"
#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "game/ui/widgets/scene/sprite_collection.h"
#include "game/ui/widgets/setting_manager.h"
#include "game/ui/widgets/spline/spline_decorator.h"
#include "game/ui/widgets/text_effect_handler.h"
#include "game/ui/widgets/timers/async_anim_timer_holder.h"
#include "game/ui/widgets/timers/day_change_ticker.h"
#include "platform/time/server_time_manager.h"
#include "program/program.h"
#include "resources/pool/pool.h"
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace game {

namespace {

using namespace engine;
using namespace std::chrono_literals;

// Twenty seconds before midnight in Seoul.
class GameWidgetsTest : public testing::Test {
protected:
    // Registers the JSON as a template and creates it at once below the root, so that a test can
    // spell out its object where it uses it.
    SceneObject& Make(std::string_view json) {
        scene.Assets().templates.Add("Made", json);
        return *scene.Assets().templates.Create("Made", scene.Root());
    }

    // The date is in UTC. Seoul is nine hours ahead, so 14:59:40 is 23:59:40 there.
    program::DrivenGame game{{"--gallery", "Widgets", "--size", "720x1280", "--notch", "--zone", "Asia/Seoul",
                              "--date", "2026-12-26T14:59:40"}};
    // Refers into the running game, so it must stay declared after it.
    Scene& scene = game.Running().Scene();
};

TEST(CountdownFormatTest, DaysHideMinutesAndSeconds) {
    // Below 24 hours the text counts hours, minutes and seconds and drops fractions, so one
    // millisecond short of a day reads 23:59:59. From 24 hours on it names days, and hours only if
    // a full one is left over: 48 hours and 30 minutes read 2days.
    for (const auto& [span, text] :
         std::initializer_list<std::pair<TimeSpan, const char*>>{{59s, "00:00:59"},
                                                                 {24h - 1ms, "23:59:59"},
                                                                 {24h, "1day"},
                                                                 {25h, "1d 1h"},
                                                                 {48h + 30min, "2days"}})
        EXPECT_EQ(BaseTimerHolder::GetDisplayByFormat(span), text);
}

TEST_F(GameWidgetsTest, CountdownsRunDownToTheirEnd) {
    EXPECT_TRUE(game.Shows("1d 1h"));
    // The label changes from 1d 1h to 1day as soon as less than 25 hours are left.
    game.Wait(6.5);
    EXPECT_TRUE(game.Shows("1day"));
    EXPECT_FALSE(game.Shows("Finished!"));
    game.Wait(5);
    EXPECT_TRUE(game.Shows("Finished!"));
}

TEST_F(GameWidgetsTest, ASecondStartReplacesATickingLabelButNotOneWithAHand) {
    const Moment now = platform::ServerTimeManager::GetUtcCurrentServerTime();
    std::vector<std::string> calls;
    for (const char* kind : {"Countdown", "HandCountdown"}) {
        SceneObject& label = *scene.Assets().templates.Create(kind, scene.Root());
        // Both starts ask for the same end, so only the number added to the name tells whose
        // callback ran.
        for (const int start : {1, 2}) {
            // As a popup does that closes when its time is up.
            label.Get<BaseTimerHolder>()->StartTimer(now + 2s, [&calls, &label, start] {
                calls.push_back(label.Name() + std::to_string(start));
                label.Destroy();
            });
        }
    }
    game.Wait(5);
    // The plain countdown takes the second start in place of the first, while the one with a hand
    // keeps the first. Each calls back once, though the callback destroys its own label.
    EXPECT_THAT(calls, testing::UnorderedElementsAre("Countdown2", "HandCountdown1"));
}

TEST_F(GameWidgetsTest, TheDayChangesOnceAtLocalMidnightAndOnceAfterAPauseWhoeverFails) {
    using namespace RegulatEventInvoker;
    struct Listener : IDayChangedEvent {
        void OnDayChanged() override {
            // Counts before it throws, so that a failing call is seen too. The second listener
            // must be reached although the first has failed.
            ++days;
            throw std::runtime_error("no season");
        }
        int days = 0;
    } first, second;
    Worker::AddEvent(first);
    Worker::AddEvent(second);
    // After 18 seconds it is about 23:59:58 in Seoul, and the next five seconds pass midnight.
    game.Wait(18);
    EXPECT_EQ(second.days, 0) << "the day is known since the start";
    game.Wait(5);
    EXPECT_EQ(second.days, 1);
    // Two midnights go by during the pause, but they are told as one change.
    game.Away(2 * 24 * 3600);
    game.Wait(3);
    EXPECT_EQ(second.days, 2);
}

TEST_F(GameWidgetsTest, AGaugeCountsToItsMaximumAndThenShowsTheRealValue) {
    game.Press("Fill");
    game.Wait(1);
    // The real value is 12. The count stops at the maximum of 10, and what lies beyond it appears
    // only when the count is over.
    EXPECT_TRUE(game.Shows("10/10"));
    game.Wait(0.3);
    EXPECT_TRUE(game.Shows("12/10"));
    // The first of two never reaches its end.
    game.Press("Fill");
    game.Press("Empty");
    game.Wait(2);
    EXPECT_TRUE(game.Shows("0/10"));
    // Zero of zero has no ratio and gives 1.
    EXPECT_EQ(Gauge::GetTargetValue(0, 0), 1);
}

TEST_F(GameWidgetsTest, ToastsGoBackToTheirPool) {
    game.Press("Toast");
    game.Press("Toast");
    // The second toast does not take over the item of the first, so two are in use at the same
    // time.
    EXPECT_EQ(resources::Pool::GetUsingItems("ToastMessageAnim").size(), 2u);
    game.Wait(1.2);
    EXPECT_THAT(resources::Pool::GetUsingItems("ToastMessageAnim"), testing::IsEmpty());
}

TEST_F(GameWidgetsTest, AnInfoPopupStaysUntilItHasShownAll) {
    game.Press("Info");
    game.Wait(0.8);
    EXPECT_TRUE(game.Look().locked);
    // This press comes too early and leaves the popup open. The one after another 0.8 seconds
    // closes it and lifts the lock.
    game.Key("Escape");
    game.Wait(0.8);
    EXPECT_THAT(game.Look().popups, testing::SizeIs(1));
    game.Key("Escape");
    game.Wait(0.2);
    EXPECT_THAT(game.Look().popups, testing::IsEmpty());
    EXPECT_FALSE(game.Look().locked);
}

TEST_F(GameWidgetsTest, ThePhoneVibratesOnlyOnceThePlayerWantsIt) {
    auto& motor = dynamic_cast<DesktopVibrator&>(*Vibrator::Current());
    HapticHelper::VibrateLevel2();
    EXPECT_THAT(motor.Take(), testing::IsEmpty());
    // The setting starts switched off, and the toggle returns its new state.
    EXPECT_TRUE(SettingManager::ToggleHapticSetting());
    // Also on a button that takes its popup away.
    SceneObject& popup =
        Make(R"({"Canvas": {"sortingLayer": "Front"}, "children": [{"template": "GreenButton"}]})");
    // The click destroys its own button, and the vibration must come all the same.
    popup.GetBelow<Button>()->AddListener([&popup] { popup.Destroy(); });
    game.Wait(0.1);
    game.Tap({});
    EXPECT_THAT(motor.Take(), testing::SizeIs(1));
    // Five pulses are asked for, but switching the setting off after a quarter of a second ends
    // the series at two.
    HapticHelper::VibrateRepeat(5, HapticHelper::Interval::Short, HapticHelper::Power::Heavy);
    game.Wait(0.25);
    SettingManager::ToggleHapticSetting();
    game.Wait(1);
    EXPECT_THAT(motor.Take(), testing::SizeIs(2));
}

TEST_F(GameWidgetsTest, FittersGiveWayToTheNotchAndOrdersFollowTheirCanvas) {
    SceneObject& made = Make(
        R"({"LayoutRect": {"fill": 0}, "Canvas": {"sortingLayer": "Tool", "sortingOrder": 5}, "children": [
        {"name": "Moved", "LayoutRect": {}, "SimpleSafeArea": {}},
        {"name": "Inset", "LayoutRect": {"fill": 0}, "MinMaxSafeArea": {}},
        {"name": "Front", "Canvas": {}, "SortingOrderAutoUpdate": {}}]})");
    game.Wait(0.1);
    const float notch = scene.Screen().World().Top() - scene.Screen().Safe().Top();
    // With a notch of zero height the checks below could hold even if nothing had moved.
    ASSERT_GT(notch, 0);
    EXPECT_FLOAT_EQ(made.Find("Moved")->LocalPosition().y, -notch / 2);
    EXPECT_NEAR(made.Find("Inset")->Rect()->OffsetMax().y, -0.4f * notch, 0.01f);
    // The 5 of the canvas above it plus 100.
    EXPECT_EQ(made.Find("Front")->Get<Canvas>()->SortingOrder(), 105);
}

TEST_F(GameWidgetsTest, AClickOnAnObjectReachesTheListenerAboveItOnce) {
    struct Listener : Component, IOnObjectClickListener {
        void OnClickObject() override { ++clicks; }
        int clicks = 0;
    };
    auto& listener = Make(R"({"Canvas": {"sortingLayer": "Front"}, "children": [
        {"LayoutRect": {}, "Image": {}, "BoxCollider": {"size": [100, 100]}, "OnObjectClickHandler": {}}]})")
                         .Add<Listener>();
    game.Wait(0.1);
    // The collider and the handler are on the child and the listener is on its parent, so the
    // click has to travel up.
    game.Tap({});
    EXPECT_EQ(listener.clicks, 1);
}

TEST_F(GameWidgetsTest, ASplineSpacesItsItemsEvenlyMirrorsHandlesAndKeepsItsLastCurve) {
    SceneObject& made = Make(R"({"BezierSpline": {"points": [[0, 0], [0, 0], [10, 0], [300, 0]]},
        "SplineDecorator": {"spline": ".", "items": ["Shine", "Gauge"], "frequency": 2}})");
    // Two items at a frequency of 2 make four, with three gaps of 100 over the 300 units. The
    // handles crowd the start of the curve: at a third of its parameter x is only about 13, so
    // even spacing has to go by length.
    made.Get<SplineDecorator>()->Build();
    EXPECT_NEAR(made.Find("Gauge_1")->WorldPosition().x, 100, 1);
    EXPECT_NEAR(made.Find("Gauge_3")->WorldPosition().x, 300, 0.01);

    BezierSpline& spline = *made.Get<BezierSpline>();
    spline.AddCurve();
    // Point 3 joins the two curves, and 2 and 4 are its handles. Mirrored about (300, 0), a handle
    // at (280, 10) puts the other at (320, -10).
    spline.SetControlPointMode(3, BezierControlPointMode::Mirrored);
    spline.SetControlPoint(2, {280, 10});
    EXPECT_EQ(spline.GetControlPoint(4), Vec3(320, -10));
    // Removed twice though added once: the curve that was there first has to stay. A parameter of
    // 2 lies past the end and gives the end point.
    spline.RemoveCurve();
    spline.RemoveCurve();
    EXPECT_EQ(spline.GetPoint(2), Vec3(300, 0));
}

TEST_F(GameWidgetsTest, PartsOfAScreenFindTheirOrderAndSize) {
    SceneObject& made =
        Make(R"({"LayoutRect": {"size": [400, 300]}, "Canvas": {"sortingLayer": "Popup", "sortingOrder": 5},
        "CanvasUpdateChildrenOrder": {"orderedChildren": ["Button", "Stitch"]}, "children": [
            {"name": "Stitch", "LayoutRect": {}, "Canvas": {}, "StitchHandler": {"rectTransform": "."}},
            {"name": "Button", "LayoutRect": {}, "Canvas": {}, "TopButtonCanvasOnPopup": {"canvas": "."}},
            {"name": "Mask", "SpriteMaskScaler": {"maskSize": 0.01}},
            {"name": "Tracer", "TransformTracer": {"target": "Button"}},
            {"name": "Title", "LayoutRect": {}, "Image": {}, "TextEffectHandler": {"textImage": "."}}]})");
    SceneObject &stitch = *made.Find("Stitch"), &button = *made.Find("Button"), &title = *made.Find("Title");
    button.Rect()->SetAnchoredPosition({30, 40});
    title.Get<TextEffectHandler>()->SetSpriteName("reward_coin");
    title.Get<TextEffectHandler>()->SetNativeSize();
    game.Wait(0.1);
    // The orders follow the list and not the children: Button is first and gets 5 + 10, Stitch is
    // second and gets 5 + 20.
    EXPECT_EQ(button.Get<Canvas>()->SortingOrder(), 15);
    EXPECT_EQ(stitch.Get<Canvas>()->SortingOrder(), 25);
    EXPECT_EQ(stitch.Rect()->Size(), Vec2(400, 300));
    // The size of 400 by 300 times the maskSize of 0.01.
    EXPECT_EQ(made.Find("Mask")->LocalScale(), Vec3(4, 3, 1));
    EXPECT_EQ(made.Find("Tracer")->WorldPosition(), button.WorldPosition());
    EXPECT_EQ(title.Rect()->Size(), SpriteCollection::GetSprite("reward_coin")->size);

    // The parent reaches from -200 to 200 and from -150 to 150. Insets of 10, 30, 50 and 70 leave
    // x from -190 to 170 and y from -80 to 100, which is 360 by 180.
    Extensions::SetLeft(*stitch.Rect(), 10);
    Extensions::SetRight(*stitch.Rect(), 30);
    Extensions::SetTop(*stitch.Rect(), 50);
    Extensions::SetBottom(*stitch.Rect(), 70);
    EXPECT_EQ(stitch.Rect()->WorldArea(), Rect(-190, -80, 360, 180));

    // What is traced may go first.
    button.Destroy();
    game.Wait(0.1);
}

TEST_F(GameWidgetsTest, TheSafeAreaReachesAThirdOfTheWayUnderTheNotch) {
    Rect area{0, 0.1f, 1, 0.7f};
    CustomSafeArea().ChangeSafeAreaInRatio(area);
    // Each margin shrinks by 0.32 of itself: the lower one from 0.1 to 0.068, the upper one from
    // 0.2 to 0.136, which puts the top at 0.864.
    EXPECT_FLOAT_EQ(area.y, 0.068f);
    EXPECT_FLOAT_EQ(area.Top(), 0.864f);
}

TEST_F(GameWidgetsTest, BarsSlideInWithThePopupAndOutAgain) {
    SceneObject& made = Make(R"({"LayoutRect": {"size": [720, 1280]},
        "CustomSlideAnimation": {"topSlideRoot": "Top", "bottomSlideRoot": "Bottom"}, "children": [
            {"name": "Top", "LayoutRect": {"size": [720, 200]}}, {"name": "Bottom", "LayoutRect": {"size": [720, 80]}}]})");
    const auto heights = [&] {
        return Vec2(made.Find("Top")->Rect()->AnchoredPosition().y,
                    made.Find("Bottom")->Rect()->AnchoredPosition().y);
    };
    const Task<> opening = made.Get<CustomSlideAnimation>()->AnimationIn();
    // Each bar is moved out by its own height within the call itself, before a frame could show it
    // in place.
    EXPECT_EQ(heights(), Vec2(200, -80));
    game.Wait(0.5);
    EXPECT_TRUE(opening.IsDone());
    EXPECT_EQ(heights(), Vec2());

    const Task<> closing = made.Get<CustomSlideAnimation>()->AnimationOut();
    game.Wait(0.37);
    // Both bars have more than half of their way out behind them.
    EXPECT_GT(heights().x, 100);
    EXPECT_LT(heights().y, -40);
}

}  // namespace

}  // namespace game
