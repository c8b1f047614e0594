/*
 * Draws the pass's icon and answers its tap. Redraw reads everything anew from PremiumPassHelper,
 * so it can be called after any change. Two kinds of progress matter here: Icon is what the icon
 * has shown so far, and Total is what has been reached. InitGainIcon writes how many keys were
 * gained, and AnimProgressUI fills the gauge from the first towards the second.
 */
#include "game/meta/pass/places/premium_pass_icon.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/pass/places/premium_pass_checks.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/timers/base_timer_holder.h"
#include "resources/cache/sprite_cache_helper.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

std::string PremiumPassIcon::PopupName() const {
    return PremiumPassPopup::Name;
}

bool PremiumPassIcon::CanShow() const {
    return PremiumPassHelper::CanShowIcon();
}

void PremiumPassIcon::Redraw() {
    const int waiting = PremiumPassHelper::CountUnreceivedReward(ProgressType::Icon);
    goRewardCountBadge->SetActive(waiting > 0);
    badgeCount->SetText(std::to_string(waiting));

    // Two separate questions: the normal look needs a no to both.
    const bool isOpenView = PremiumPassHelper::CanShowIconOpenView(),
               hasEnded = PremiumPassHelper::IsSeasonEnd();
    bgImage->SetSprite(resources::SpriteCacheHelper::Get(isOpenView ? "bg_btn_complete_RovudirOvuz"
                                                                    : "btn_mainiconbg_RovudirOvuz"));
    // The two backgrounds need not be equally large, so the image takes the size of the one just
    // set.
    bgImage->UseSpriteSize();
    normalRoot->SetActive(!isOpenView && !hasEnded);
    openRoot->SetActive(isOpenView);
    finishRoot->SetActive(hasEnded);

    const auto timer = PremiumPassHelper::Timer();
    timerHolder->Object().SetActive(timer && !isOpenView);
    timerHolder->SetTimerText(timer.get());
    // Drawn at once and from the Icon progress, so that a redraw doesn't give away keys that are
    // still to be animated.
    gauge->UpdateGaugeInstantly(PremiumPassHelper::GetLocalCount(ProgressType::Icon),
                                PremiumPassHelper::GetLocalGoal(ProgressType::Icon));
    goShineKey->SetActive(!ui::PopupManager::CurrentPopup() && !PremiumPassHelper::IsLastRewardPopupTime());
}

Task<ui::AnyValue> PremiumPassIcon::ShowPopup() {
    // A start or an end that is due comes before the pass's own popup, and the start is asked
    // first. The check lives in this coroutine until its awaited flow is done.
    if (PremiumPassOpenPopupCheck start; start.CanShow()) co_return co_await start.ShowPopup();
    if (PremiumPassEndPopupCheck end; end.CanShow()) co_return co_await end.ShowPopup();
    // Only a player without the premium track can still buy it, so only then is the tap noted,
    // before the popup opens.
    if (!PremiumPassHelper::IsPremiumUser()) {
        LogHelper::CreateChanceLoggerIfNotExist(
            PremiumPassHelper::GetCommonLogWhere(PremiumPassBuyPlaceType::MainPopup),
            LogHelper::How::ICON_TOUCH);
    }
    co_return co_await BaseIcon::ShowPopup();
}

// -- collecting

bool PremiumPassIcon::CanAnimIcon() const {
    return PremiumPassHelper::CanAnimIcon();
}

ICollectForIconAnim& PremiumPassIcon::CollectForIconAnim() {
    return PremiumPassHelper::CollectProgress();
}

void PremiumPassIcon::InitGainIcon() {
    const int keys = PremiumPassHelper::DeltaCount();
    // A single key gets no number: 1 leaves the text empty, and 3 gives +3.
    gainCountText->SetText(keys >= 2 ? fmt::format("+{0}", keys) : "");
}

bool PremiumPassIcon::CanPlayCompleteAnim() const {
    return PremiumPassHelper::CanShowIconOpenView();
}

Task<> PremiumPassIcon::AnimProgressUI() {
    // If the icon shows step 2 with a goal of 10 and the total is already in step 3, the gauge
    // fills to 10 of 10. If both are in step 2 with a count of 4, it stops at 4.
    const int shown = PremiumPassHelper::GetStepIndex(ProgressType::Icon);
    const int goal = PremiumPassHelper::GetLocalGoal(shown);
    const bool isFinished = shown < PremiumPassHelper::GetStepIndex(ProgressType::Total);
    const int count = isFinished ? goal : PremiumPassHelper::GetLocalCount(ProgressType::Total);
    const Tween filling = gauge->AnimIconGauge(count, goal);
    // At a count of 0 there is no filling to watch, so it goes straight on.
    if (count != 0) co_await filling;
    // Comes after the wait, so that the open look is not considered before the gauge has filled.
    PremiumPassHelper::CheckIconOpenView();
}

void PremiumPassIcon::Describe(Fields& fields) {
    fields.Add("normalRoot", normalRoot)
        .Add("openRoot", openRoot)
        .Add("finishRoot", finishRoot)
        .Add("bgImage", bgImage)
        .Add("gauge", gauge)
        .Add("timerHolder", timerHolder)
        .Add("goRewardCountBadge", goRewardCountBadge)
        .Add("badgeCount", badgeCount)
        .Add("goShineKey", goShineKey)
        .Add("gainCountText", gainCountText)
        .Add("collectAnimStrategy", collectAnimStrategy);
}

}  // namespace game
