/*
 * Ties the names that templates use to the parts of a continue: its popups, their badges, and the
 * views and drawers that show rewards.
 */
#include "game/play/continues/components.h"

#include "engine/scene/template_library.h"
#include "game/play/continues/continue_ad_reward_popup.h"
#include "game/play/continues/continue_popup.h"
#include "game/play/continues/continue_popup_views.h"
#include "game/play/continues/continue_reward_row.h"
#include "game/play/continues/continue_ribbon_popup.h"
#include "game/play/continues/move_badges.h"

namespace game {

// The compiler doesn't compare a string with the type beside it, so a wrong pair still builds and
// shows only when the game runs.
void RegisterContinueComponents() {
    engine::RegisterComponent<ContinueAdMoveBadge>("ContinueAdMoveBadge");
    engine::RegisterComponent<ContinueAdRewardPopup>("ContinueAdRewardPopup");
    // Three badge holders have names that differ only in their place: this one, that of
    // ContinuePopup and that of the play page. They are separate types, and each needs its own
    // name.
    engine::RegisterComponent<ContinueAdRewardPopupAdBadgeHolder>("ContinueAdRewardPopupAdBadgeHolder");
    engine::RegisterComponent<ContinueButtonHandler>("ContinueButtonHandler");
    engine::RegisterComponent<ContinueMissionsHolder>("ContinueMissionsHolder");
    engine::RegisterComponent<ContinueMoveBadge>("ContinueMoveBadge");
    engine::RegisterComponent<ContinuePopup>("ContinuePopup");
    engine::RegisterComponent<ContinuePopupAdBadgeHolder>("ContinuePopupAdBadgeHolder");
    engine::RegisterComponent<ContinuePopupDepthHandler>("ContinuePopupDepthHandler");
    engine::RegisterComponent<ContinuePopupMovesAndRewardView>("ContinuePopupMovesAndRewardView");
    engine::RegisterComponent<ContinuePopupRewardDrawerHolder>("ContinuePopupRewardDrawerHolder");
    // Element1 and Element2 are two types, not one used twice, so both are registered.
    engine::RegisterComponent<ContinuePopupRewardDrawerHolderElement1>(
        "ContinuePopupRewardDrawerHolderElement1");
    engine::RegisterComponent<ContinuePopupRewardDrawerHolderElement2>(
        "ContinuePopupRewardDrawerHolderElement2");
    engine::RegisterComponent<ContinueRibbonPopup>("ContinueRibbonPopup");
    engine::RegisterComponent<PlayPageContinueAdBadgeHolder>("PlayPageContinueAdBadgeHolder");
    engine::RegisterComponent<PlayPageContinueAdMoveBadge>("PlayPageContinueAdMoveBadge");
}

}  // namespace game
