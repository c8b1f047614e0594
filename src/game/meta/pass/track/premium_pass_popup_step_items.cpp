/*
 * Holds the rows of the pass list: a common base with dimming and a state view, the ordinary step,
 * and the special reward. Init draws a row by the looks that PremiumPassPopup reports, which may
 * lag behind the real progress. The Anim methods then bring the same row up to date, called in the
 * order of the popup's flow: AnimTierComplete first, AnimPrevStep and AnimTierUnlock after the
 * scroll. Claims on ordinary steps are made here, while the special reward is passed on by closing
 * the popup.
 */
#include "game/meta/pass/track/premium_pass_popup_step_items.h"

#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/meta/pass/track/premium_pass_popup_reward_drawer.h"
#include "game/meta/pass/track/premium_pass_popup_step_left_side.h"
#include "game/meta/pass/track/premium_pass_popup_step_state_view_handler.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/widgets/animator_constant.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;
using resources::QJSoundHelper;

void PremiumPassPopupRow::SetWidth(float stepWidth) {
    LayoutRect& rect = *Object().Rect();
    rect.SetSize({stepWidth, rect.Size().y});
}

void PremiumPassPopupRow::Init(int stepIndex, const PremiumPassStep& step) {
    shown = {stepIndex, &step};
    SetBg();
    stateViewHandler->Init(shown);
}

void PremiumPassPopupRow::SetBg() {
    // During a tier unlock, a row that the player has in fact reached is still dimmed, which gives
    // FadeDimming something to fade.
    lockBgImage->SetOpacity(PremiumPassPopup::LooksUnreached(shown.index) ? 0.6f : 0);
}

void PremiumPassPopupRow::FadeDimming() {
    FadeTo(*lockBgImage, 0, 0.66);
}

void PremiumPassPopupRow::Describe(Fields& fields) {
    fields.Add("lockBgImage", lockBgImage).Add("stateViewHandler", stateViewHandler);
}

// -- an ordinary step

void PremiumPassPopupStepItem::Init(int stepIndex, const PremiumPassStep& step) {
    PremiumPassPopupRow::Init(stepIndex, step);
    // Lets the row take a claim again, as it may have been used for another step before.
    onClicked = false;
    goLight->SetActive(shown.IsInProgress());
    goPattern->SetActive(step.IsPremium());
    leftSide->Init(shown);
    rewardDrawer->Init(shown);
    rewardDrawer->SetShine(CanShowShine());
    stateViewHandler->AddButtonListener([this] { OnClickClaimButton(); });
}

void PremiumPassPopupStepItem::UnInit() {
    rewardDrawer->UnInit();
}

// Redraws the sides from the step already held. The shine, the light and the click guard stay as
// they are.
void PremiumPassPopupStepItem::Refresh() {
    leftSide->Init(shown);
    stateViewHandler->Init(shown);
}

void PremiumPassPopupStepItem::AnimTierComplete() {
    FadeDimming();
    // Only a chest has its shadow animated; a single reward just loses the dimming.
    if (shown->IsChest()) rewardDrawer->AnimShadow();
}

// The step just completed now shines if its reward can be taken, and hands the light over to the
// row that gets AnimTierUnlock.
void PremiumPassPopupStepItem::AnimPrevStep() {
    if (CanShowShine()) rewardDrawer->AnimShowShine();
    stateViewHandler->AnimChange(shown);
    goLight->SetActive(false);
}

void PremiumPassPopupStepItem::AnimTierUnlock() {
    goLight->SetActive(true);
}

void PremiumPassPopupStepItem::AnimPremiumUnlock() {
    // Rows of the free track look the same before and after an activation.
    if (!shown->IsPremium()) return;
    leftSide->AnimPremiumUnlock();
    StartRoutine(ChangeAfterLockFell());
}

// Gives the lock on the left side time to fall before the button changes.
Task<> PremiumPassPopupStepItem::ChangeAfterLockFell() {
    co_await Delay(0.5);
    stateViewHandler->AnimChange(shown);
}

void PremiumPassPopupStepItem::OnClickClaimButton() {
    // This comes before the click guard, so a player who turns the offer down can press again.
    if (shown.NeedsActivation()) return PremiumPassPopup::OnClickActivateButton();
    // A second tap stops here, so one press leads to one claim.
    if (std::exchange(onClicked, true)) return;
    // The start step is claimed by its reward type, the others by their index.
    if (shown->IsStart()) {
        PremiumPassHelper::OnClaimStartReward(shown->RewardType());
    } else {
        PremiumPassHelper::OnClaim(shown.index);
    }
    // The row changes only if the step now counts as received; after a claim that did not go
    // through it keeps its look.
    if (shown.IsReceived()) AnimClaim();
}

void PremiumPassPopupStepItem::AnimClaim() {
    rewardDrawer->AnimHideShine();
    stateViewHandler->AnimChange(shown);
    rewardDrawer->AnimClaim();
}

void PremiumPassPopupStepItem::Describe(Fields& fields) {
    PremiumPassPopupRow::Describe(fields);
    fields.Add("goPattern", goPattern)
        .Add("goLight", goLight)
        .Add("leftSide", leftSide)
        .Add("rewardDrawer", rewardDrawer);
}

// -- the special reward

void PremiumPassPopupSpecialRewardStepItem::Init(int stepIndex, const PremiumPassStep& step) {
    PremiumPassPopupRow::Init(stepIndex, step);
    goParticle->SetActive(false);
    // Still shown to a player who has just paid, so that AnimPremiumUnlock has a lock to drop.
    goLock->SetActive(PremiumPassPopup::LooksLocked());
    SetDescription();
}

void PremiumPassPopupSpecialRewardStepItem::UnInit() {
    BubbleHelper::Instance().UnInit();
}

// Picks the text by the first case that holds: received, locked, reached, and last the call for
// more keys. The two texts for a waiting activation or prize are raised by 40 to leave room for
// the button; the others sit at height 0.
void PremiumPassPopupSpecialRewardStepItem::SetDescription() {
    const auto show = [this](std::string text, float height) {
        description->SetText(std::move(text));
        description->Object().Rect()->SetAnchoredPosition({0, height});
    };
    constexpr float aboveButton = 40;
    if (shown.IsReceived()) return show("You have already been\ncollected this reward!", 0);
    if (PremiumPassPopup::LooksLocked()) {
        const std::string title =
            PremiumPassHelper::CurrentPlayingSeasonalUIData().StyleTitleInSpecialPrize();
        return show("Activate the " + title + " to\nunlock the Special prize\nat the end of stages!",
                    aboveButton);
    }
    if (shown.IsReached() && PremiumPassHelper::IsPremiumUser())
        return show("Congratulations!\nYou can get special prizes!", aboveButton);
    show("Collect more keys\nto get special prizes!", 0);
}

void PremiumPassPopupSpecialRewardStepItem::AnimTierUnlock() {
    QJSoundHelper::Play("collection_complete");
    // While the special step is still ahead, only the particles start; text and ticket stay as
    // they are.
    if (!shown.IsReached()) return goParticle->SetActive(true);
    // A free player's ticket changes too: the reward now waits behind it.
    goParticle->SetActive(!PremiumPassHelper::IsPremiumUser());
    SetDescription();
    stateViewHandler->AnimChange(shown);
}

// The popup clears the Purchase type before this call. Otherwise LooksLocked would still hold, and
// SetDescription would ask for the activation again.
void PremiumPassPopupSpecialRewardStepItem::AnimPremiumUnlock() {
    lockAnimator->Play(AnimatorConstant::PremiumPassDrop);
    SetDescription();
    stateViewHandler->AnimChange(shown);
}

// A free player gets the offer instead. For a premium player the popup closes with SpecialReward
// as its answer, and no claim is made here.
void PremiumPassPopupSpecialRewardStepItem::OnClickClaim() {
    if (!PremiumPassHelper::IsPremiumUser()) return PremiumPassPopup::OnClickActivateButton();
    ui::PopupManager::Close(PremiumPassPopupCloseParam{PremiumPassPopupCloseParam::Type::SpecialReward});
}

void PremiumPassPopupSpecialRewardStepItem::OnClickSpecialRewardStep() const {
    if (!PremiumPassPopup::OnTop()) return;
    const BubblePlacement placement{.requester = bubbleRequester,
                                    .distanceYFromRequester = 50,
                                    .horizontalBubbleType = HorizontalBubbleType::Left,
                                    .verticalBubbleType = VerticalBubbleType::Top};
    // A tap shows the contents even while the prize is locked or out of reach; only a received one
    // gets the text.
    if (shown.IsReceived()) {
        BubbleHelper::Instance().ShowTextBubble({PremiumPassPopupRewardDrawer::collectedText, placement,
                                                 PremiumPassPopupRewardDrawer::textBubble});
    } else {
        BubbleHelper::Instance().ShowRewardBubble({shown->RewardInfos(), placement});
    }
}

void PremiumPassPopupSpecialRewardStepItem::Describe(Fields& fields) {
    PremiumPassPopupRow::Describe(fields);
    fields.Add("description", description)
        .Add("bubbleRequester", bubbleRequester)
        .Add("goParticle", goParticle)
        .Add("goLock", goLock)
        .Add("lockAnimator", lockAnimator)
        .Operation("OnClickClaim", OnClickClaim)
        .Operation("OnClickSpecialRewardStep", [this] { OnClickSpecialRewardStep(); });
}

}  // namespace game
