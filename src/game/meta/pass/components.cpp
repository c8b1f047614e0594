/*
 * Ties each component class of the pass to the text by which it is registered with the engine. The
 * one function makes no component itself; it only fills the engine's register, so it has to run
 * before anything looks up one of these names.
 */
#include "game/meta/pass/components.h"

#include "engine/scene/template_library.h"
#include "game/meta/pass/offers/premium_pass_banners.h"
#include "game/meta/pass/offers/premium_pass_store_item.h"
#include "game/meta/pass/places/premium_pass_fail_info_gauge.h"
#include "game/meta/pass/places/premium_pass_icon.h"
#include "game/meta/pass/popups/activation_popups.h"
#include "game/meta/pass/popups/last_reward_popup.h"
#include "game/meta/pass/popups/season_popups.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/meta/pass/track/premium_pass_popup_activate_button.h"
#include "game/meta/pass/track/premium_pass_popup_gauge.h"
#include "game/meta/pass/track/premium_pass_popup_lock_line.h"
#include "game/meta/pass/track/premium_pass_popup_reward_drawer.h"
#include "game/meta/pass/track/premium_pass_popup_step_items.h"
#include "game/meta/pass/track/premium_pass_popup_step_left_side.h"
#include "game/meta/pass/track/premium_pass_popup_step_state_view_handler.h"
#include "game/meta/pass/track/premium_pass_popup_steps_area_handler.h"
#include "game/meta/pass/track/premium_pass_popup_unlock.h"
#include "game/meta/pass/track/premium_pass_small_reward_chest.h"

namespace game {

// The class and the text are separate arguments, and the compiler checks only the class. Whoever
// renames a class has to decide about the text too, because it stays as it was and whatever refers
// to the component by name depends on it. The entries are in the order of the alphabet, capitals
// before small letters.
void RegisterPassComponents() {
    // This is the strip that holds the banner, while PremiumPassHeartStorePopupBanner below is the
    // banner itself. Both are needed for the offer under the heart store.
    engine::RegisterComponent<HeartStorePopupBottomBannerHandler>("HeartStorePopupBottomBannerHandler");
    // Its base, PremiumPassPopupBanner, has no entry: Buy is pure virtual there, so no object of
    // it can be made.
    engine::RegisterComponent<PremiumPassContinuePopupBanner>("PremiumPassContinuePopupBanner");
    engine::RegisterComponent<PremiumPassEndPopup>("PremiumPassEndPopup");
    engine::RegisterComponent<PremiumPassFailInfoGauge>("PremiumPassFailInfoGauge");
    engine::RegisterComponent<PremiumPassGainPopup>("PremiumPassGainPopup");
    engine::RegisterComponent<PremiumPassHeartStorePopupBanner>("PremiumPassHeartStorePopupBanner");
    engine::RegisterComponent<PremiumPassIcon>("PremiumPassIcon");
    engine::RegisterComponent<PremiumPassInfoPopup>("PremiumPassInfoPopup");
    engine::RegisterComponent<PremiumPassLastRewardPopup>("PremiumPassLastRewardPopup");
    engine::RegisterComponent<PremiumPassLastRewardPopupRewardDrawer>(
        "PremiumPassLastRewardPopupRewardDrawer");
    engine::RegisterComponent<PremiumPassLastRewardPopupRewardDrawerHolder>(
        "PremiumPassLastRewardPopupRewardDrawerHolder");
    // Not a popup but a part of one: the heart store's banner holds a pointer to it and calls its
    // Init.
    engine::RegisterComponent<PremiumPassMaxHeartPicture>("PremiumPassMaxHeartPicture");
    engine::RegisterComponent<PremiumPassOpenPopup>("PremiumPassOpenPopup");
    engine::RegisterComponent<PremiumPassPopup>("PremiumPassPopup");
    engine::RegisterComponent<PremiumPassPopupActivateButton>("PremiumPassPopupActivateButton");
    engine::RegisterComponent<PremiumPassPopupGauge>("PremiumPassPopupGauge");
    engine::RegisterComponent<PremiumPassPopupLockLine>("PremiumPassPopupLockLine");
    engine::RegisterComponent<PremiumPassPopupRewardDrawer>("PremiumPassPopupRewardDrawer");
    engine::RegisterComponent<PremiumPassPopupSpecialRewardStepItem>("PremiumPassPopupSpecialRewardStepItem");
    engine::RegisterComponent<PremiumPassPopupStepItem>("PremiumPassPopupStepItem");
    engine::RegisterComponent<PremiumPassPopupStepLeftSide>("PremiumPassPopupStepLeftSide");
    // Easily confused with the next entry, which has Steps in place of Step.
    engine::RegisterComponent<PremiumPassPopupStepStateViewHandler>("PremiumPassPopupStepStateViewHandler");
    engine::RegisterComponent<PremiumPassPopupStepsAreaHandler>("PremiumPassPopupStepsAreaHandler");
    engine::RegisterComponent<PremiumPassPopupUnlock>("PremiumPassPopupUnlock");
    engine::RegisterComponent<PremiumPassPurchasePopup>("PremiumPassPurchasePopup");
    engine::RegisterComponent<PremiumPassPurchaseSuccessPopup>("PremiumPassPurchaseSuccessPopup");
    // Used outside the pass's own popup as well: PremiumPassFailInfoGauge shows its reward in one.
    engine::RegisterComponent<PremiumPassSmallRewardChest>("PremiumPassSmallRewardChest");
    engine::RegisterComponent<PremiumPassSpecialRewardPopup>("PremiumPassSpecialRewardPopup");
    // PremiumPassStoreBundleInfo, which belongs to it, is a plain struct and no component, so it
    // is not registered.
    engine::RegisterComponent<PremiumPassStoreItemBundle>("PremiumPassStoreItemBundle");
}

}  // namespace game
