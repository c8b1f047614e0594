#include "game/meta/popups/components.h"

#include "engine/scene/scene.h"
#include "game/meta/popups/notices/notice_popups.h"
#include "game/meta/popups/settings/setting_button_handler.h"
#include "game/meta/popups/stores/booster_store_unlock_popup.h"
#include "game/meta/popups/stores/heart_store_popup.h"
#include "game/meta/popups/team/team_tutorial_popup.h"

namespace game {

void RegisterGamePopupComponents() {
    using engine::RegisterComponent;
    RegisterComponent<BoosterStoreUnlockPopup>("BoosterStoreUnlockPopup");
    RegisterComponent<BuySuccessPopup>("BuySuccessPopup");
    RegisterComponent<HeartStorePopup>("HeartStorePopup");
    RegisterComponent<InternetConnectionPopup>("InternetConnectionPopup");
    RegisterComponent<NoAdsPopup>("NoAdsPopup");
    RegisterComponent<SettingButtonHandler>("SettingButtonHandler");
    RegisterComponent<TeamTutorialPopup>("TeamTutorialPopup");
}

}  // namespace game
