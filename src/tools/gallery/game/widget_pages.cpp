/*
 * Builds two demo pages, one of small interface widgets and one of objects strung along a curve.
 * Layouts are JSON templates registered under a name, and the page functions put them in the
 * library before creating or showing them. The lamps share a counter: a click changes one lamp
 * through SetBadge, the lamp finds the counter above it, and the counter works out its number from
 * the lamps below it.
 */
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/ui/widgets/badge_views.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/popups/sequential_info_popup.h"
#include "game/ui/widgets/spline/spline_decorator.h"
#include "game/ui/widgets/timers/base_timer_holder.h"
#include "game/ui/widgets/timers/day_change_ticker.h"
#include "game/ui/widgets/toast_message_anim.h"
#include "platform/time/server_time_manager.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

constexpr const char* handCountdownTemplate = R"({
    "template": "TimerPlate", "AsyncAnimTimerHolder": {"timerText": "Time", "secondHandTransform": "Hand"}
})";

// The three pictures start at scale 0 and are listed in animateTargetRects, so they stay invisible
// until the popup brings them in. The names there have to match the children's names.
constexpr const char* infoPopupTemplate = R"({
    "template": "BasePopup",
    "SampleInfoPopup": {"animateTargetRects": ["Cubes", "Arrow", "Bomb"], "interval": 0.3},
    "children": [{"name": "Panel", "LayoutRect": {"size": [580, 700]}, "children": [
        {"name": "Title", "TextLabel": {"text": "How it works"}},
        {"name": "Close", "active": false},
        {"name": "Cubes", "position": [0, 130], "scale": 0, "Image": {"sprite": "img_blcok8"}},
        {"name": "Arrow", "position": [0, -14], "scale": 0, "Image": {"sprite": "sign_arrow_down"}},
        {"name": "Bomb", "position": [0, -160], "scale": 0, "Image": {"sprite": "img_bomb_transition_booster"}}
    ]}]
})";

// Seven points make two cubic pieces, 3 × 2 + 1, that share [0, 0]. The handles beside it, [-40,
// -160] and [40, 160], lie opposite each other, so the curve passes through the middle without a
// kink.
constexpr const char* garlandTemplate = R"({
    "BezierSpline": {"points": [[-270, -330], [-300, 60], [-40, -160], [0, 0], [40, 160], [300, -60], [270, 330]]},
    "children": [
        {"name": "Items", "SplineDecorator": {"spline": "Garland", "items": ["GarlandCoin", "GarlandHeart"], "frequency": 7}},
        {"SplineWalker": {"spline": "Garland", "duration": 5, "mode": "loop", "lookForward": true}, "children": [
            {"angle": -90, "Image": {"sprite": "reward_rocket_stk"}}]}
    ]
})";

class SampleInfoPopup final : public game::SequentialInfoPopup {
public:
    SampleInfoPopup() : SequentialInfoPopup("SampleInfoPopup") {}

    void OnDidEnter(const ui::AnyValue& param) override {
        SequentialInfoPopup::OnDidEnter(param);
        StartRoutine(Explain());
    }

private:
    // A routine of its own because the tutorial takes time; the tap hint waits until it has ended.
    Task<> Explain() {
        co_await ShowTutorial();
        AppearTapToClaim();
    }
};

class DayCounter final : public Component, public game::RegulatEventInvoker::IDayChangedEvent {
public:
    int days = 0;

    void OnDayChanged() override { ++days; }
};

class Lamp final : public game::LeafBadgeView {
public:
    bool IsBadgeOn() const override { return isLit; }
    // Searches upwards, so a lamp must sit somewhere below the LampCounter that is to count it.
    game::IParentBadge* GetParentBadge() override { return Object().GetAbove<game::IParentBadge>(); }

private:
    // The one place that writes isLit, which keeps the picture and the answer of IsBadgeOn in
    // step.
    void SetBadgeView(bool isOn) override {
        isLit = isOn;
        Object().Get<Image>()->SetSprite(isOn ? "star" : "star_empty");
    }

    bool isLit = false;
};

class LampCounter final : public game::ParentBadgeView {
public:
    // The badge field belongs to the base class, so it is assigned in the body and can't go in the
    // initializer list.
    explicit LampCounter(game::NumberBadge* shown) { badge = shown; }

    int CalculateNotiCount() override {
        // Counts afresh from the lamps below instead of keeping a tally, so there is no number to
        // fall out of step. With the starting lamps lit, lit, unlit it gives 2.
        return static_cast<int>(std::ranges::count_if(Object().AllBelow<Lamp>(), &Lamp::IsBadgeOn));
    }
};

void AddCountdowns(SceneObject& page) {
    using namespace std::chrono_literals;
    const Moment now = platform::ServerTimeManager::GetUtcCurrentServerTime();
    page.GetScene().Assets().templates.Add("HandCountdown", handCountdownTemplate);
    AddTemplate(page, "Countdown", {-130, 210}).Get<game::BaseTimerHolder>()->StartTimer(now + 25h + 5s);
    AddTemplate(page, "HandCountdown", {150, 210}).Get<game::BaseTimerHolder>()->StartTimer(now + 10s);

    auto& counter = page.Add<DayCounter>();
    // Registered before Begin, so the counter is already listed when the worker starts.
    game::RegulatEventInvoker::Worker::AddEvent(counter);
    game::RegulatEventInvoker::Worker::Instance().Begin();
    AddReadout(page, {0, 130}, [&counter] { return fmt::format("new days: {}", counter.days); });
}

void AddLamps(SceneObject& page) {
    SceneObject& lamps = page.AddChild("Lamps");
    // The counter is in place before the first lamp, since SetBadge below may already look for it.
    lamps.Add<LampCounter>(AddTemplate(page, "NumberBadge", {190, 20}).Get<game::NumberBadge>());
    for (const float x : {-170.f, -50.f, 70.f}) {
        SceneObject& star = AddImage(lamps, "star", Rect::Around({x, 20}, {100, 100})).Object();
        Lamp& lamp = star.Add<Lamp>();
        // Lights the stars at -170 and -50 and leaves the one at 70 dark.
        lamp.SetBadge(x < 0);
        OnClick(star.Add<Button>(), [&lamp] { lamp.SetBadge(!lamp.IsBadgeOn()); });
    }
}

}  // namespace

void ShowWidgets(SceneObject& page) {
    RegisterComponent<SampleInfoPopup>("SampleInfoPopup");
    TemplateLibrary& templates = page.GetScene().Assets().templates;
    templates.Add("SampleInfo", infoPopupTemplate);
    templates.Add("Pulsing", R"({"InfiniteScaler": {}, "children": [
        {"ScaleOnActivate": {}, "Image": {"sprite": "txt_booster_rainbow"}}]})");

    AddTray(page, {-330, -480, 660, 980});
    game::Gauge& gauge = *AddTemplate(page, "Gauge", {0, 420}).Get<game::Gauge>();
    gauge.UpdateGaugeInstantly(3, 10);
    OnClick(AddButton(page, "Fill", Rect::Around({-130, 330}, {220, 84})),
            [&gauge] { gauge.AnimPopupGauge(12, 10); });
    OnClick(AddButton(page, "Empty", Rect::Around({130, 330}, {220, 84})),
            [&gauge] { gauge.AnimIconGauge(0, 10); });
    AddCountdowns(page);
    AddLamps(page);
    AddTemplate(page, "Pulsing", {0, -130});
    OnClick(AddButton(page, "Toast", Rect::Around({-130, -300}, {220, 84})),
            [&page] { game::ToastMessageAnim::Show("Fresh from the oven!", page); });
    OnClick(AddButton(page, "Info", Rect::Around({130, -300}, {220, 84})),
            [] { ui::PopupManager::Show("SampleInfo"); });
}

void ShowSplines(SceneObject& page) {
    TemplateLibrary& templates = page.GetScene().Assets().templates;
    templates.Add("Garland", garlandTemplate);
    templates.Add("GarlandCoin", R"({"scale": 0.7, "Image": {"sprite": "icon_coin_ui"}})");
    templates.Add("GarlandHeart", R"({"scale": 0.7, "Image": {"sprite": "icon_heart_ui"}})");
    AddTray(page, {-330, -420, 660, 840});
    // Build comes after the two item templates are registered, because the decorator names them as
    // its items.
    AddTemplate(page, "Garland", {}).GetBelow<game::SplineDecorator>()->Build();
}

}  // namespace tools
