/*
 * Ties the component names that templates use for level popups to the C++ types behind them, in a
 * single call that also covers the continue components.
 */
#include "game/play/popups/components.h"

#include "engine/scene/template_library.h"
#include "game/play/continues/components.h"
#include "game/play/popups/banners/banner_popup.h"
#include "game/play/popups/banners/ready_ribbon_popup.h"
#include "game/play/popups/entry/booster_holder.h"
#include "game/play/popups/entry/main_play_button_holder.h"
#include "game/play/popups/entry/missions_holder.h"
#include "game/play/popups/entry/picnic_basket_tutorial_popup.h"
#include "game/play/popups/entry/play_buttons_holder.h"
#include "game/play/popups/entry/ready_booster_handler.h"
#include "game/play/popups/entry/ready_popup.h"
#include "game/play/popups/losses/fail_info.h"
#include "game/play/popups/losses/quit_popup.h"

namespace game {

// Has to run before a template that uses one of these names is built, since the name is all that
// links the template to its type.
void RegisterLevelPopupComponents() {
    RegisterContinueComponents();
    // The string is what templates refer to. A class can be renamed freely as long as its string
    // stays, but a changed string has to be changed in the templates too.
    engine::RegisterComponent<BoosterHolder>("BoosterHolder");
    engine::RegisterComponent<EventPopupPlayButtonHolder>("EventPopupPlayButtonHolder");
    engine::RegisterComponent<FailInfoGaugeHandler>("FailInfoGaugeHandler");
    engine::RegisterComponent<FailInfoHolder>("FailInfoHolder");
    // BannerPopup has no entry, being only the base of this popup and of ReadyRibbonPopup.
    engine::RegisterComponent<LevelCompletePopup>("LevelCompletePopup");
    engine::RegisterComponent<MainPlayButtonHolder>("MainPlayButtonHolder");
    engine::RegisterComponent<MissionsHolder>("MissionsHolder");
    engine::RegisterComponent<PicnicBasketTutorialPopup>("PicnicBasketTutorialPopup");
    engine::RegisterComponent<PlayButtonsHolder>("PlayButtonsHolder");
    engine::RegisterComponent<QuitPopup>("QuitPopup");
    engine::RegisterComponent<QuitPopupDepthHandler>("QuitPopupDepthHandler");
    engine::RegisterComponent<ReadyBoosterHandler>("ReadyBoosterHandler");
    engine::RegisterComponent<ReadyPopup>("ReadyPopup");
    engine::RegisterComponent<ReadyRibbonPopup>("ReadyRibbonPopup");
}

}  // namespace game
