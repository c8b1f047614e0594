/*
 * Shows one of two objects, depending on whether the player is premium, and controls whether the
 * offer can be pressed.
 */
#include "game/meta/pass/track/premium_pass_popup_activate_button.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/pass/premium_pass_helper.h"

namespace game {

using namespace engine;

void PremiumPassPopupActivateButton::Init() {
    goWhenPremiumUser->SetActive(PremiumPassHelper::IsPremiumUser());
    goWhenNotPremiumUser->SetActive(!PremiumPassHelper::IsPremiumUser());
    // Once all levels are cleared, the offer stays in view for a free player but takes no press.
    goWhenNotPremiumUser->Get<Button>()->SetInteractable(!LevelInformer::IsClearAllLevel());
}

void PremiumPassPopupActivateButton::Close() {
    goWhenNotPremiumUser->Get<Button>()->SetInteractable(false);
}

void PremiumPassPopupActivateButton::Describe(Fields& fields) {
    fields.Add("goWhenNotPremiumUser", goWhenNotPremiumUser).Add("goWhenPremiumUser", goWhenPremiumUser);
}

}  // namespace game
