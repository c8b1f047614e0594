/*
 * Ties the spin's scene components to the text names under which the engine registers them. One
 * call does it all, and it keeps no state.
 */
#include "game/meta/events/spin/components.h"

#include "engine/scene/scene.h"
#include "game/meta/events/spin/daily_spin_icon.h"
#include "game/meta/events/spin/daily_spin_lights.h"
#include "game/meta/events/spin/daily_spin_popup.h"
#include "game/meta/events/spin/daily_spin_popup_view.h"
#include "game/meta/events/spin/daily_spin_reward_popup.h"
#include "game/meta/events/spin/daily_spin_unlock_popup.h"

namespace game {

// A component type without a line here isn't registered by this call, so a new one of the spin
// needs its own, with a name that matches its class.
void RegisterSpinComponents() {
    engine::RegisterComponent<DailySpinCoinWheel>("DailySpinCoinWheel");
    engine::RegisterComponent<DailySpinGlintWheel>("DailySpinGlintWheel");
    engine::RegisterComponent<DailySpinIcon>("DailySpinIcon");
    engine::RegisterComponent<DailySpinLight>("DailySpinLight");
    engine::RegisterComponent<DailySpinLightHandler>("DailySpinLightHandler");
    engine::RegisterComponent<DailySpinPopup>("DailySpinPopup");
    engine::RegisterComponent<DailySpinRewardPopup>("DailySpinRewardPopup");
    engine::RegisterComponent<DailySpinUnlockPopup>("DailySpinUnlockPopup");
}

}  // namespace game
