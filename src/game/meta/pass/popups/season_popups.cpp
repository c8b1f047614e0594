/*
 * Puts the season's title and wording into the popups for its start, its end, its explanation and
 * the activation. The season is looked up at each opening, so a popup that is used again shows the
 * current one. The start and end popups share SetView and differ in their sentence and their
 * timer. The gain popup also bars escape while its title is animated.
 */
#include "game/meta/pass/popups/season_popups.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/ui/title_holder.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"

namespace game {

void PremiumPassNoticePopup::SetView(const char* sentence) {
    const PremiumPassSeasonalUIData& season = PremiumPassHelper::CurrentPlayingSeasonalUIData();
    titleHolder->SetTitle(season.title);
    // The sentence is joined straight to the title, so it must bring its own leading space, as
    // both callers do.
    description->SetText(season.StyleTitleInNormalPopup() + sentence);
}

void PremiumPassNoticePopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("titleHolder", titleHolder).Add("description", description).Add("popupTimer", popupTimer);
}

void PremiumPassOpenPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    SetView(" started!\nCollect keys to earn special rewards!");
    if (const auto timer = PremiumPassHelper::Timer()) popupTimer->StartTimer(*timer);
}

void PremiumPassEndPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    SetView(" has ended!\nNew Pass will start soon!");
    // Nothing is left to count down, so no timer is asked of the helper here.
    popupTimer->SetTimerWhenFinished();
}

void PremiumPassInfoPopup::OnWillEnter(const ui::AnyValue& param) {
    SequentialInfoPopup::OnWillEnter(param);
    const PremiumPassSeasonalUIData& season = PremiumPassHelper::CurrentPlayingSeasonalUIData();
    title->SetText(season.title);
    descText->SetText("You can activate the\n" + season.StyleTitleInNormalPopup() +
                      " to get\nspecial rewards!");
}

void PremiumPassInfoPopup::Describe(engine::Fields& fields) {
    SequentialInfoPopup::Describe(fields);
    fields.Add("title", title).Add("descText", descText);
}

void PremiumPassGainPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    // Set before the animation starts: set afterwards, it could overwrite an AnimEnd that had
    // already come, and the popup would refuse escape for good.
    isAnim = true;
    // Played from the start at each opening, since AnimEnd is the only thing that clears isAnim.
    titleAnimator->PlayFromStart(AnimatorConstant::On);
    descriptionText->SetText("You have activated the\n" +
                             PremiumPassHelper::CurrentPlayingSeasonalUIData().ColorTitle() +
                             "\nCheck your special rewards!");
}

void PremiumPassGainPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("titleAnimator", titleAnimator)
        .Add("descriptionText", descriptionText)
        .Operation("AnimEnd", [this] { isAnim = false; });
}

}  // namespace game
