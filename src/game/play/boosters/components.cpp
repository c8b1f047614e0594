/*
 * Ties the names that templates use to the component types of the boosters on the board.
 */
#include "game/play/boosters/components.h"

#include "engine/scene/scene.h"
#include "game/play/boosters/booster_mask_handler.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/play/boosters/tool_animation_handlers.h"

namespace game {

// The string is a key of its own: renaming a class doesn't change it, and a template that holds
// the old string needs it to stay.
void RegisterIngameBoosterComponents() {
    engine::RegisterComponent<BoosterMaskHandler>("BoosterMaskHandler");
    engine::RegisterComponent<HammerAnimationHandler>("HammerAnimationHandler");
    engine::RegisterComponent<HoneyBrushAnimationHandler>("HoneyBrushAnimationHandler");
    engine::RegisterComponent<IngameBoosterHandler>("IngameBoosterHandler");
    engine::RegisterComponent<MagicWandAnimationHandler>("MagicWandAnimationHandler");
    engine::RegisterComponent<SwitchAnimationHandler>("SwitchAnimationHandler");
}

}  // namespace game
