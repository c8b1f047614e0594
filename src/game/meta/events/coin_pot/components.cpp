/*
 * Ties five piggy bank components to string names in the engine's registry. The strings are
 * separate from the class names, so renaming a class does not change its key.
 */
#include "game/meta/events/coin_pot/components.h"

#include "engine/scene/scene.h"
#include "game/meta/events/coin_pot/piggy_bank_button.h"
#include "game/meta/events/coin_pot/piggy_bank_popup.h"
#include "game/meta/events/coin_pot/piggy_bank_popup_view.h"

namespace game {

void RegisterCoinPotComponents() {
    engine::RegisterComponent<PiggyBankButton>("PiggyBankButton");
    engine::RegisterComponent<PiggyBankCollectAnimStrategy>("PiggyBankCollectAnimStrategy");
    engine::RegisterComponent<PiggyBankInfoPopup>("PiggyBankInfoPopup");
    // Both popups' keys have the same text as their Name constants.
    engine::RegisterComponent<PiggyBankPopup>("PiggyBankPopup");
    engine::RegisterComponent<PiggyBankPopupView>("PiggyBankPopupView");
}

}  // namespace game
