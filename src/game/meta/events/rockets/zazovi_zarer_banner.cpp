/*
 * Draws the current mission's gauge and reward, and plays what a finished level has earned. At
 * rest, Refresh redraws the banner; PlayRocketSequence raises isAnimation to stop that while it
 * flies in the gain, passes completed missions, shows the reward popup and counts up the
 * remainder. Whether the reward holder is switched on is shared state: DisableRewardObject turns
 * it off for the popup, and the next Redraw finds it off and brings in the new reward.
 */
#include "game/meta/events/rockets/zazovi_zarer_banner.h"

#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/events/rockets/mission_reward_view.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/home/flow/popup_follow_up.h"
#include "game/startup/newest_game.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "resources/cache/sprite_cache_helper.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <optional>

#include <fmt/format.h>

namespace game {

using namespace engine;

static void ShowQuestIcon(Image& image) {
    image.SetSprite(
        resources::SpriteCacheHelper::Get(ZazoviZarerManager::Instance().GetQuestIconSpriteName()));
    image.UseSpriteSize();
}

CollectEventController& ZazoviZarerBanner::TargetEvent() const {
    return ZazoviZarerManager::Instance();
}

bool ZazoviZarerBanner::CanShow() const {
    return ZazoviZarerManager::Instance().CanShowIcon();
}

// -- at rest

void ZazoviZarerBanner::Initialize() {
    SetActive(CanShow());
    for (SceneObject* part : {goMissionEffect, goMissionShine, goRewardEffect, goGain})
        part->SetActive(false);
    // On and at full size, so that the first Redraw takes the reward as present and plays no
    // entrance. It also undoes a scale left at 0 by an entrance that was cut short.
    goReward->Object().SetActive(true);
    goReward->Object().SetLocalScale(1);
}

void ZazoviZarerBanner::Refresh() {
    const bool canShow = CanShow();
    SetActive(canShow);
    // A redraw during the sequence would set the gauge back to the count already shown, and switch
    // the reward on again while its popup is flying it off.
    if (canShow && !isAnimation) Redraw();
}

void ZazoviZarerBanner::SetSprite() {
    ShowQuestIcon(*imageMission);
    goReward->Show(ZazoviZarerManager::Instance().Index(), MissionRewardView::Contents::Hidden);
    SceneObject& holder = goReward->Object();
    // Every ordinary redraw ends here. Only a reward that was switched off gets the entrance
    // below.
    if (holder.IsSwitchedOn()) return;
    // The last one has flown off to its popup.
    holder.SetActive(true);
    // Checked before the scale is set to 0: without a running animation nothing would bring it
    // back to 1.
    if (!IsActive()) return;
    holder.SetLocalScale(0);
    StartRoutine(AnimRewardObject());
}

void ZazoviZarerBanner::SetTimer() {
    // Unlike the base, the time left stays visible while a reward waits, since the banner has no
    // full look.
    timerHolder->SetTimerText(TargetEvent().GetUserEventTimer().get());
}

// Not its own routine: the period may end, and hide it, while its popup is open.
void ZazoviZarerBanner::OnButton() {
    foundation::ApplicationScope().Run(ButtonAction(ShowPopup()));
}

Task<> ZazoviZarerBanner::ButtonAction(Task<ui::AnyValue> popup) {
    ui::AnyValue closeParam = co_await popup;
    co_await PopupFollowUp::Process(std::move(closeParam));
}

// -- after a level

Task<> ZazoviZarerBanner::PlayRocketSequence() {
    ZazoviZarerManager& event = ZazoviZarerManager::Instance();
    // The guard is tied to the coroutine's scope, so the flag falls on each way out and Refresh
    // may draw again.
    const RaisedFlag animating(isAnimation);
    // Held in an optional so that input can be given back in the middle of the sequence and locked
    // again afterwards.
    std::optional<ui::ScreenMultiLock> lock(std::in_place);
    if (event.CanGainAnim()) {
        co_await ui::PopupManager::ShowAsync("ZazoviZarerAnimPopup", Handle<ZazoviZarerBanner>(this));
        // Moves goGain, which must be on and in the middle by now: AnimShowGain is what puts it
        // there.
        co_await AnimMoveGain();
    }
    co_await PassCompleteMissions();
    co_await NewestGame::AwaitBeforeGift();
    if (event.CanClaimReward()) {
        // The reward popup needs the player's taps, so the lock is released before it and taken
        // again after it.
        lock.reset();
        DisableRewardObject();
        // The object is passed although its holder is off: it serves as the place to fly from.
        co_await event.ShowRewardPopup(&GetRewardTransform());
        lock.emplace();
    }
    // isAnimation holds back Refresh only, so this call does draw. It moves the gauge to the
    // current mission and lets the next reward grow in.
    Redraw();
    // What is left after the passed missions does not fill the gauge, but still has to be counted
    // up and marked as shown.
    if (event.CanAnimIcon()) {
        co_await AnimProgressUI();
        event.UpdateShownProgress();
    }
}

Task<> ZazoviZarerBanner::PassCompleteMissions() {
    ZazoviZarerManager& event = ZazoviZarerManager::Instance();
    // One level can complete several missions. A total of 130 against goals of 50, 60 and 100
    // passes two of them, leaving 80 and then 20.
    while (event.IsMissionClear()) {
        Redraw();
        co_await AnimProgressUI();
        // The server's copy may have come meanwhile.
        if (!event.IsMissionClear()) break;
        // Has to precede SetNextMission, which starts the shown counts anew. The other way round,
        // the surplus would count as shown before the gauge had moved.
        event.UpdateShownProgress();
        event.SetNextMission();
        co_await Delay(0.2);
    }
}

SceneObject& ZazoviZarerBanner::GetRewardTransform() const {
    return goReward->Shown();
}

void ZazoviZarerBanner::DisableRewardObject() {
    goReward->Object().SetActive(false);
}

void ZazoviZarerBanner::InitGainIcon(int count) {
    goGain->SetActive(true);
    // Starts at the world's origin and at scale 0, from where AnimShowGain lets it grow.
    goGain->SetWorldPosition({});
    goGain->SetLocalScale(0);
    ShowQuestIcon(*gainIcon);
    gainCountText->SetText(fmt::format("+{}", count));
}

Task<> ZazoviZarerBanner::AnimShowGain() {
    InitGainIcon(TargetEvent().DeltaCount());
    SFXSoundIntervalHelper::Play("mission_appear");
    goMissionShine->SetActive(true);
    co_await ScaleTo(*goGain, 1, 0.2).SetEase(Ease::OutBack);
    co_await Delay(0.4);
    goMissionShine->SetActive(false);
}

Task<> ZazoviZarerBanner::AnimMoveGain() {
    Sequence flight;
    // Both tweens are inserted at 0 and last 0.8 seconds, so the icon shrinks while it flies.
    // InBack draws back a little before it sets off.
    flight.Insert(0, MoveWorld(*goGain, imageMission->Object().WorldPosition(), 0.8).SetEase(Ease::InBack));
    flight.Insert(0, ScaleTo(*goGain, 0.4f, 0.8).SetEase(Ease::InBack));
    co_await flight;
    goMissionEffect->SetActive(true);
    goGain->SetActive(false);
    HapticHelper::VibrateLevel2();
}

Task<> ZazoviZarerBanner::AnimProgressUI() {
    const int total = TargetEvent().TotalCount(), goal = TargetEvent().GoalCount();
    co_await gauge->UpdateGaugeAnim(std::min(total, goal), goal, Gauge::Sound::Ticks, 0.5f);
    // The sound, the vibration and the bounce mark a full gauge only. With 30 of 100 it ends here.
    if (total < goal) co_return;
    SFXSoundIntervalHelper::Play("pass_tier");
    HapticHelper::VibrateLevel2();
    co_await AnimRewardObject();
}

Task<> ZazoviZarerBanner::AnimRewardObject() {
    goRewardEffect->SetActive(true);
    Sequence bounce;
    // Swells to 1.2 and settles at 1. From SetSprite it starts at 0, so the same bounce serves as
    // the entrance.
    bounce.Append(ScaleTo(goReward->Object(), 1.2f, 0.2)).Append(ScaleTo(goReward->Object(), 1, 0.1));
    co_await bounce;
    goRewardEffect->SetActive(false);
}

void ZazoviZarerBanner::Lift(int sortingOrder) {
    // One above the popup: for an order of 10 the banner is drawn at 11. The order takes effect
    // while the override is on, and PutBack ends it by clearing the override alone.
    canvas->SetSortingOrder(sortingOrder + 1);
    canvas->SetOverrideSorting(true);
}

void ZazoviZarerBanner::PutBack() {
    canvas->SetOverrideSorting(false);
}

void ZazoviZarerBanner::Describe(Fields& fields) {
    QuestButton::Describe(fields);
    fields.Add("canvas", canvas)
        .Add("imageMission", imageMission)
        .Add("goMissionEffect", goMissionEffect)
        .Add("goMissionShine", goMissionShine)
        .Add("goReward", goReward)
        .Add("goRewardEffect", goRewardEffect)
        .Add("goGain", goGain)
        .Operation("OnButton", [this] { OnButton(); });
}

}  // namespace game
