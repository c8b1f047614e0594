/*
 * Draws a collect event's button from the event's counters. Redraw puts every part in its resting
 * state, with the gauge at the count the icon has already shown, and AnimProgressUI then moves it
 * up to the real total. Subclasses supply the event and the sprite and may replace single steps.
 */
#include "game/meta/events/core/quest_button.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"

#include <algorithm>

namespace game {

void QuestButton::Redraw() {
    BeforeRedraw();
    SetAlert();
    SetSprite();
    SetRoot();
    SetTimer();
    SetGaugeBeforeAnim();
}

void QuestButton::SetAlert() {
    // The dot stays on until the unlock popup has been shown, and comes back when the event counts
    // as finished by its total.
    goAlert->SetActive(!TargetEvent().HasShowUnlockPopup() || TargetEvent().IsFinished(ProgressType::Total));
}

void QuestButton::SetRoot() {
    // Asked once for both roots, so exactly one of them is on.
    const bool isFull = CanShowFullRoot();
    normalRoot->SetActive(!isFull);
    fullRoot->SetActive(isFull);
}

void QuestButton::SetTimer() {
    // The time left gives way to the full look while a reward waits. A hidden holder is given no
    // timer.
    const bool isShown = CanShowNormalRoot();
    timerHolder->Object().SetActive(isShown);
    if (isShown) timerHolder->SetTimerText(TargetEvent().GetUserEventTimer().get());
}

void QuestButton::SetGaugeBeforeAnim() {
    // IconCount, not TotalCount: drawing the total here would leave the collect animation nothing
    // to count up.
    gauge->UpdateGaugeInstantly(TargetEvent().IconCount(), TargetEvent().GoalCount());
}

engine::Task<> QuestButton::AnimProgressUI() {
    const int goal = TargetEvent().GoalCount();
    // The total may pass the goal. With 130 of 100 the gauge stops at 100.
    co_await gauge->AnimIconGauge(std::min(TargetEvent().TotalCount(), goal), goal);
}

void QuestButton::SetProgressReset() {
    gauge->UpdateGaugeInstantly(0, TargetEvent().GoalCount());
}

void QuestButton::Describe(engine::Fields& fields) {
    fields.Add("normalRoot", normalRoot)
        .Add("fullRoot", fullRoot)
        .Add("gauge", gauge)
        .Add("timerHolder", timerHolder)
        .Add("goAlert", goAlert)
        .Add("gainIcon", gainIcon)
        .Add("gainCountText", gainCountText)
        .Add("collectAnimStrategy", collectAnimStrategy);
}

}  // namespace game
