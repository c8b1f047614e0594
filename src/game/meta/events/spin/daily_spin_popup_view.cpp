/*
 * Turns one of the popup's two wheels and plays its states; the coin wheel adds the coin bar on
 * top. Init puts the wheel upright and fills the drawers from the manager's current table, and
 * must be matched by UnInit. AnimSpin then turns the wheel to a slot chosen by its caller, while
 * AnimRotateArrow watches the same wheel's angle and ticks until the same duration has run out.
 * ShowUI and HideUI only play animator states; the slots and the angle stay as they are.
 */
#include "game/meta/events/spin/daily_spin_popup_view.h"

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/meta/events/spin/daily_spin_lights.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/ui/rewards/reward_drawer.h"
#include "game/ui/status/status_overlay.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"

#include <cmath>

#include <fmt/format.h>

namespace game {

using namespace engine;

// 45 degrees a slot, as the header has it; the float literal keeps this from being an integer
// division.
constexpr float sliceAngle = 360.f / DailySpinManager::MaxPieCount;

void DailySpinPopupView::Init() {
    lightHandler->AnimNormal();
    ResetRotation();
    RefreshItems();
}

void DailySpinPopupView::UnInit() {
    lightHandler->UnInit();
}

Task<> DailySpinPopupView::ShowUI() {
    // The wait is by the clock, not by the animator: the task ends after UIAnimDuration whatever
    // length the idle state has.
    IdleView();
    co_await Delay(UIAnimDuration);
}

void DailySpinPopupView::Play(const std::string& animName) {
    Object().GetAbove<Animator>()->Play(animName);
}

void DailySpinPopupView::RefreshItems() {
    auto drawer = rewardDrawers.begin();
    for (const DailySpinRewardInfo& slot : DailySpinManager::Instance().CurrentTable()) {
        if (drawer == rewardDrawers.end()) return;
        // A jackpot slot uses up no drawer, so drawers match the remaining slots in table order:
        // with the jackpot in slot 0, slot 1 goes to the first drawer. Only a slot's first reward
        // is drawn, and at(0) throws if there is none.
        if (slot.IsJackpot()) continue;
        (*drawer++)->Init(slot.rewardInfos.at(0), RewardDrawer::TextType::NoTextWhenCount1,
                          RewardDrawer::RibbonType::OnlyTimerReward, RewardDrawer::GlowType::None);
    }
}

// -- turning

void DailySpinPopupView::ResetRotation() {
    wheel->SetLocalAngle(0);
}

float DailySpinPopupView::WheelAngle() const {
    const float angle = wheel->LocalAngles().z;
    // floor, unlike a cast, rounds down below zero too: -112.5 becomes -112.5 + 360 = 247.5.
    return angle - 360 * std::floor(angle / 360);
}

Task<> DailySpinPopupView::AnimSpin(int rewardIndex) {
    HapticHelper::VibrateRepeat(24, HapticHelper::Interval::Medium, HapticHelper::Power::Medium);
    lightHandler->AnimRotate(SpinDuration);
    // The turns of the last spin are forgotten, so that this one has as many.
    wheel->SetLocalAngle(WheelAngle());
    // Negative is clockwise, which brings slot i to the pointer. Slot 2 gives -(1800 + 112.5) =
    // -1912.5. From a wheel resting at 247.5 the turn is -2160, six whole turns, so the same slot
    // comes up again.
    const float end = -(5 * 360 + (static_cast<float>(rewardIndex) + 0.5f) * sliceAngle);
    Task<> ticks = AnimRotateArrow();
    co_await RotateBy(*wheel, end - WheelAngle(), SpinDuration).SetEase(Ease::OutQuad);
    // The turn and the arrow must both be done before the spin counts as over.
    co_await ticks;
}

// The pointer is knocked aside by each slot that passes, and sinks back.
Task<> DailySpinPopupView::AnimRotateArrow() {
    const double end = FrameLoop::Current().Time() + SpinDuration;
    const auto slotAtPointer = [this] { return static_cast<int>(WheelAngle() / sliceAngle); };
    Tween tick;
    // The continue below still runs NextFrame, so the loop looks once a frame. Only a change of
    // the number matters, and several borders passed within one frame make one tick.
    for (int segment = slotAtPointer(); FrameLoop::Current().Time() < end; co_await NextFrame()) {
        if (segment == slotAtPointer()) continue;
        segment = slotAtPointer();
        resources::QJSoundHelper::Play("daily_wheel");
        // A knock lasts 0.5 seconds, but early in the spin a slot passes about every 0.05, so the
        // running one has to end before the next moves the arrow.
        tick.Kill();
        tick = Sequence()
                   .Append(RotateTo(*arrow, 45, 0.1))
                   .Append(RotateTo(*arrow, 0, 0.4))
                   .SetEase(Ease::Linear);
    }
}

void DailySpinPopupView::Describe(Fields& fields) {
    fields.Add("rewardDrawers", rewardDrawers)
        .Add("lightHandler", lightHandler)
        .Add("wheel", wheel)
        .Add("arrow", arrow);
}

// -- the two wheels

std::string DailySpinGlintWheel::AnimPrefix() const {
    return AnimatorConstant::DailySpinGlintWheel;
}

std::string DailySpinCoinWheel::AnimPrefix() const {
    return AnimatorConstant::DailySpinCoinWheel;
}

std::string DailySpinCoinWheel::ButtonText() const {
    const DailySpinManager& spin = DailySpinManager::Instance();
    // Index and cost are read at the call, so the text must be asked for again after a spin.
    return fmt::format("Spin! <size=43>({}/{})</size> <sprite=0> {}",
                       DailySpinData::SpinsADay - spin.SpinIndex(), DailySpinManager::MaxSpinIndex,
                       spin.CurrentCost());
}

void DailySpinCoinWheel::Init() {
    DailySpinPopupView::Init();
    // The callback holds this view, so the bar must be taken down by UnInit before the view goes.
    StatusOverlay::ShowUpOnPopup(CoinStatusParam(true, [this] { IdleView(); }), SelectStatus::CoinStatus);
}

void DailySpinCoinWheel::UnInit() {
    DailySpinPopupView::UnInit();
    StatusOverlay::ShowDownUnderPopup();
}

void DailySpinCoinWheel::HideUI() {
    DailySpinPopupView::HideUI();
    StatusOverlay::AnimHide(UIAnimDuration);
}

Task<> DailySpinCoinWheel::ShowUI() {
    // The bar's fade is started first and runs beside the wait in the base's task, which has the
    // same duration.
    StatusOverlay::AnimShow(UIAnimDuration);
    return DailySpinPopupView::ShowUI();
}

}  // namespace game
