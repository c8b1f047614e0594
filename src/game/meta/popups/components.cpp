/*
 * Ties each popup class of the game, and a few helper components that work beside them, to a text
 * name through the engine's component registry. One function does it all in a single pass, with no
 * state of its own and no order needed between the entries. It has to run before anything asks the
 * registry for one of these names.
 */
#include "game/meta/popups/components.h"

#include "engine/scene/scene.h"
#include "game/meta/popups/level_end/clear_popup.h"
#include "game/meta/popups/level_end/fail_popup.h"
#include "game/meta/popups/notices/exit_popup.h"
#include "game/meta/popups/notices/notice_popups.h"
#include "game/meta/popups/notices/service_unavailable_notice.h"
#include "game/meta/popups/notices/update_popup.h"
#include "game/meta/popups/notices/welcome_back_popup.h"
#include "game/meta/popups/rating/rating_popups.h"
#include "game/meta/popups/settings/account_remover.h"
#include "game/meta/popups/settings/setting_button_handler.h"
#include "game/meta/popups/settings/setting_popup.h"
#include "game/meta/popups/stores/booster_store_unlock_popup.h"
#include "game/meta/popups/stores/heart_store_popup.h"

namespace game {

// Each name is spelled exactly like its class, and the list is alphabetical. A new popup needs its
// own line here. RatingQuestion has no entry because it is abstract; the three questions derived
// from it are listed instead.
void RegisterGamePopupComponents() {
    using engine::RegisterComponent;
    RegisterComponent<AccountRemover>("AccountRemover");
    RegisterComponent<BoosterStoreUnlockPopup>("BoosterStoreUnlockPopup");
    RegisterComponent<BuySuccessPopup>("BuySuccessPopup");
    RegisterComponent<ClearPopup>("ClearPopup");
    RegisterComponent<ComingSoonPopup>("ComingSoonPopup");
    RegisterComponent<ExitPopup>("ExitPopup");
    RegisterComponent<FailPopup>("FailPopup");
    RegisterComponent<HavingFunPopup>("HavingFunPopup");
    RegisterComponent<HeartStorePopup>("HeartStorePopup");
    RegisterComponent<InternetConnectionPopup>("InternetConnectionPopup");
    RegisterComponent<NoAdsPopup>("NoAdsPopup");
    RegisterComponent<RateUsPopup>("RateUsPopup");
    RegisterComponent<SendUsFeedbackPopup>("SendUsFeedbackPopup");
    RegisterComponent<ServiceUnavailableNoticeView>("ServiceUnavailableNoticeView");
    RegisterComponent<SettingButtonHandler>("SettingButtonHandler");
    RegisterComponent<SettingPopup>("SettingPopup");
    RegisterComponent<UpdatePopup>("UpdatePopup");
    RegisterComponent<WelcomeBackPopup>("WelcomeBackPopup");
}

}  // namespace game
