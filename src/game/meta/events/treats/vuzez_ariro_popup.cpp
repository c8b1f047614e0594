/*
 * Shows the treats' ladder and turns what was collected into steps the player can claim. The
 * manager holds all progress and reward states, and the popup reads them anew for each redraw
 * instead of keeping a copy. AnimUpdateGauge passes the filled steps one after another, then flies
 * the small bowl to the last of them and brings in the next bowl. A claim goes through the step's
 * box to the manager, and the description is set again afterwards. Once the event has ended,
 * closing first claims what still waits.
 */
#include "game/meta/events/treats/vuzez_ariro_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/graphics/units.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/events/treats/vuzez_ariro_reward_state_object.h"
#include "game/startup/newest_game.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/haptic_helper.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "resources/cache/sprite_cache_helper.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>
#include <cctype>

namespace game {

using namespace engine;

namespace {

VuzezAriroManager& Treats() {
    return VuzezAriroManager::Instance();
}

// The bar grows by 124.5 for each step before the current one: its width is 0 at index 0 and 249
// at index 2.
Vec2 LadderBarSize() {
    return {124.5f * static_cast<float>(Treats().Index()), 20};
}

}  // namespace

CollectEventController& VuzezAriroPopup::TargetEvent() const {
    return Treats();
}

// The index is copied into each handler as it is made, so the first box keeps 0 and the second 1,
// whatever step becomes later. This relies on the boxes being listed in the order of the steps.
void VuzezAriroPopup::WhenCreated() {
    int step = 0;
    for (VuzezAriroRewardStateObject* box : vuzezAriroRewardStateObjects)
        claims.push_back(box->ClaimButton().OnClick([this, index = step++] { OnClickRewardClaim(index); }));
}

void VuzezAriroPopup::OnDidEnter(const ui::AnyValue& param) {
    CollectEventPopup::OnDidEnter(param);
    StartRoutine(CheckTutorial());
}

// The base would reset an event that is over; this one reserves that for the next arrival.
void VuzezAriroPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    Treats().OnLeavePopup();
    // A claim starts its flight without waiting for it, so rewards may still be in the air when
    // the popup leaves.
    for (VuzezAriroRewardStateObject* box : vuzezAriroRewardStateObjects)
        box->Release();
    BubbleHelper::Instance().UnInit();
}

// -- what it shows

void VuzezAriroPopup::Redraw() {
    CollectEventPopup::Redraw();
    SetGauge();
    SetGaugeBowl();
    SetBowl(BowlEntrance::Idle);
    SetRewards();
    // Must follow SetRewards, because Init clears the selection of each box.
    SetCurrentStep();
    SetDescription();
}

void VuzezAriroPopup::SetFillAmount(int value, int maxValue) {
    currGauge->UpdateGaugeInstantly(value, maxValue);
}

void VuzezAriroPopup::SetButtons() {
    goInfoButton->SetActive(!IsEventEndPopup());
}

// Also puts the small bowl back to its place and size, since AnimBowlToStep leaves it at the
// ladder with a scale of 0.
void VuzezAriroPopup::SetGauge() {
    currGauge->Object().SetActive(!Treats().IsAllClear());
    tsReward->SetLocalPosition({167, 7, 0});
    tsReward->SetLocalScale(0.8f);
}

void VuzezAriroPopup::SetGaugeBowl() {
    imageBowl->SetSprite(
        resources::SpriteCacheHelper::Get("feedingbowl_" + Treats().GetBowlSpriteName() + "_s"));
}

// Builds the animation's name from the bowl's colour with a capital first letter: "red" would give
// "bowlRedIdle" at rest and "bowlRed" for the entrance. The colour's name must not be empty, as
// its first character is overwritten.
void VuzezAriroPopup::SetBowl(BowlEntrance entrance) {
    std::string colour = Treats().GetBowlSpriteName();
    colour[0] = static_cast<char>(std::toupper(colour[0]));
    animatorBowl->Play("bowl" + colour + (entrance == BowlEntrance::Idle ? "Idle" : ""));
}

void VuzezAriroPopup::SetRewards() {
    int step = 0;
    for (VuzezAriroRewardStateObject* box : vuzezAriroRewardStateObjects)
        box->Init(step++);
}

// Marks the current step's box, or leaves it unmarked when every step is reached. It does not
// clear an older mark, so SetRewards has to run first. The lookup throws if the ladder has no box
// for the index.
void VuzezAriroPopup::SetCurrentStep() {
    vuzezAriroRewardStateObjects.at(Treats().Index())->SetSelect(!Treats().IsAllClear());
    rtRewardGauge->SetSizeDelta(LadderBarSize());
}

// The end of the event takes precedence over a full ladder. In both cases the second line depends
// on whether a reward still waits, so this has to run again after each claim.
void VuzezAriroPopup::SetDescription() {
    const bool canClaim = Treats().CanClaimReward();
    std::string text = "Collect Vuze'z ariro in levels\nand get awesome rewards!";
    if (IsEventEndPopup()) {
        text = std::string("Vuze'z ariro is ended!\n") +
               (canClaim ? "Claim all rewards!" : "See you next time!");
    } else if (Treats().IsAllClear()) {
        text = std::string("You collected all of vuze'z ariro!") + (canClaim ? "\nClaim all rewards!" : "");
    }
    description->SetText(std::move(text));
}

// -- treats become steps

Task<> VuzezAriroPopup::AnimUpdateGauge() {
    // Held until the routine ends, so that no tap comes between the passing of a step and its
    // show.
    const ui::ScreenMultiLock lock;
    if (Treats().IsMissionClear()) {
        const int startIndex = Treats().Index();
        int reached = startIndex;
        while (Treats().IsMissionClear()) {
            // Read before the step is passed, so it ends as the last step reached and not the one
            // after it. If steps 1 and 2 are both filled, the gauge fills twice, but the bowl
            // flies once, to step 2.
            reached = Treats().Index();
            co_await AnimFillStep();
        }
        co_await AnimBowlToStep(reached);
        co_await AnimNextBowl(startIndex);
    }
    SetDescription();
    MustPressClaim();
    // With all steps reached, SetGauge has hidden the gauge, and there is nothing left to fill.
    if (!Treats().IsAllClear()) co_await AnimGaugeToTotal();
}

// Caps the shown count at the goal: a total of 25 with a goal of 20 fills the gauge to 20 of 20,
// and the rest is left for the next step.
Task<> VuzezAriroPopup::AnimGaugeToTotal() {
    const int goal = Treats().GoalCount();
    co_await currGauge->UpdateGaugeAnim(std::min(Treats().TotalCount(), goal), goal, Gauge::Sound::Ticks,
                                        0.5f);
    Treats().UpdateShownProgress();
}

// Fills the gauge from the count last shown up to the goal, then passes the step. AnimUpdateGauge
// loops on IsMissionClear, so it is the SetNextMission in here that lets that loop end.
Task<> VuzezAriroPopup::AnimFillStep() {
    SetGaugeBowl();
    SetFillAmount(Treats().PopupCount(), Treats().GoalCount());
    co_await AnimGaugeToTotal();
    // Comes after the gauge's animation, because the bowl and the goal used above are those of the
    // step that is being passed.
    Treats().SetNextMission();
    SFXSoundIntervalHelper::Play("pass_tier");
    HapticHelper::VibrateLevel2();
    animatorCurrGauge->PlayFromStart("gaugeOn");
    co_await Delay(0.5);
}

Task<> VuzezAriroPopup::AnimBowlToStep(int step) {
    co_await Delay(0.5);
    VuzezAriroRewardStateObject& box = *vuzezAriroRewardStateObjects.at(step);
    const Vec3 start = tsReward->WorldPosition();
    // Bends the flight: to the first three steps it swings up and to the left, from step 3 on only
    // upwards.
    const Vec3 swing = Vec3{step < 3 ? -4.0f : 0.0f, 4, 0} * worldUnit;
    SFXSoundIntervalHelper::Play("reward_move");
    HapticHelper::VibrateLevel2();
    Sequence flight;
    // Both tweens start at 0 and last 0.8 seconds, so the bowl grows from the 0.8 of SetGauge to
    // full size while it flies.
    flight.Insert(
        0,
        CurveWorld(*tsReward, start, start + swing, box.Object().WorldPosition(), 0.8).SetEase(Ease::InQuad));
    flight.Insert(0, ScaleTo(*tsReward, 1, 0.8));
    co_await flight;
    // Hides the bowl once it has landed; SetGauge brings it back.
    tsReward->SetLocalScale(0);

    // Refreshes all boxes, so steps passed on the way get their claim buttons too. Init plays the
    // idle animation, which is why the box's own animation has to start after this.
    SetRewards();
    box.PlayAnimation("rewardGauge");
    SFXSoundIntervalHelper::Play("collection_complete");
    co_await Delay(0.2);
}

Task<> VuzezAriroPopup::AnimNextBowl(int startIndex) {
    // With an unchanged index the bar already has its width and the large bowl its colour, so both
    // are left alone.
    const bool hasMoved = Treats().Index() != startIndex;
    // Runs before SetCurrentStep, which sets the same size at once and would leave nothing to
    // animate.
    if (hasMoved) co_await ResizeTo(*rtRewardGauge, LadderBarSize(), 0.6);
    SetGauge();
    SetCurrentStep();
    if (!Treats().IsAllClear()) {
        SetGaugeBowl();
        // The new bowl starts empty; AnimUpdateGauge then fills it with what was collected beyond
        // the last goal.
        SetFillAmount(0, Treats().GoalCount());
        animatorCurrGauge->PlayFromStart("gaugeGauge");
        SFXSoundIntervalHelper::Play("collection_appear");
    }
    if (hasMoved) SetBowl(BowlEntrance::Next);
}

// -- claims

void VuzezAriroPopup::OnClickRewardClaim(int index) {
    vuzezAriroRewardStateObjects.at(index)->OnClickRewardClaim();
    SetDescription();
    MustPressClaim();
}

// With rewards left after the end, the popup stays open for now, and OnClaimAnim closes it when it
// is through.
void VuzezAriroPopup::OnClickClose() {
    if (IsEventEndPopup() && !Treats().DidReceivedCurrentReward()) {
        StartRoutine(OnClaimAnim());
    } else {
        ui::PopupManager::Close();
    }
}

// Claims each waiting step in order, then closes the popup. The flights are not awaited, only
// spaced: three waiting steps take at least 3 * 0.7 + 1 = 3.1 seconds. The inner block ends the
// screen lock before the closing.
Task<> VuzezAriroPopup::OnClaimAnim() {
    {
        const ui::ScreenMultiLock lock;
        // Passes filled steps that were not shown yet, so that the loop finds them waiting as
        // well.
        Treats().UpdateState();
        for (int step = 0; step < Treats().MissionCount(); ++step) {
            if (Treats().GetRewardState(step) != VuzezAriroManager::RewardState::CAN_CLAIMED) continue;
            co_await NewestGame::AwaitBeforeGift();
            vuzezAriroRewardStateObjects.at(step)->OnClickRewardClaim();
            co_await Delay(0.7);
        }
        co_await Delay(1);
        SetDescription();
    }
    ui::PopupManager::Close();
}

// -- explanations

void VuzezAriroPopup::OnClickBubble() {
    // These are the current step's rewards. Up to three get a centred bubble, four or more one of
    // the Right type.
    const std::vector<RewardInfo> rewards = Treats().GetRewardList();
    BubbleHelper::Instance().ShowRewardBubble(
        {rewards,
         {.requester = imageBowl->Object().Get<BubbleRequester>(),
          .distanceYFromRequester = 30,
          .horizontalBubbleType =
              rewards.size() < 4 ? HorizontalBubbleType::Center : HorizontalBubbleType::Right,
          .verticalBubbleType = VerticalBubbleType::Bottom,
          .hasDuration = true,
          .scale = 0.95f}},
        BubbleEntrance::Growing);
}

// The end popup has no button to point at.
Task<> VuzezAriroPopup::CheckTutorial() {
    if (Treats().HasShownInfoTutorial() || IsEventEndPopup()) co_return;
    co_await NextFrame();
    co_await ui::PopupManager::ShowAsync("VuzezAriroInfoTutorialPopup");
    // Set only after the tutorial popup was awaited, so a routine that ends before this leaves the
    // tutorial due.
    Treats().SetHasShownInfoTutorial(true);
    co_await ShowInfoPopup();
}

void VuzezAriroPopup::OnClickInfo() {
    StartRoutine(ShowInfoPopup());
}

Task<> VuzezAriroPopup::ShowInfoPopup() {
    // The tutorial popup may still be on its way out when CheckTutorial gets here.
    co_await ui::PopupManager::WaitWhileChanging();
    const PopupUtility::Callback comeBack = [this] {
        resources::QJSoundHelper::Play(PopupInSFX());
        Redraw();
    };
    co_await PopupUtility::ShowSpuriously("VuzezAriroInfoPopup", this, comeBack);
}

// The names are plain strings, so renaming a member does not rename its entry here.
void VuzezAriroPopup::Describe(Fields& fields) {
    CollectEventPopup::Describe(fields);
    fields.Add("goInfoButton", goInfoButton)
        .Add("animatorCurrGauge", animatorCurrGauge)
        .Add("currGauge", currGauge)
        .Add("tsReward", tsReward)
        .Add("imageBowl", imageBowl)
        .Add("animatorBowl", animatorBowl)
        .Add("rtRewardGauge", rtRewardGauge)
        .Add("vuzezAriroRewardStateObjects", vuzezAriroRewardStateObjects)
        .Add("description", description)
        .Operation("OnClickInfo", [this] { OnClickInfo(); })
        .Operation("OnClickBubble", [this] { OnClickBubble(); });
}

}  // namespace game
