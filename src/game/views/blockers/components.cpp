/*
 * Hands the engine the component classes of the blockers, each under a string equal to its class
 * name. One call of the function does it all, and the entries don't depend on one another or on
 * their order. Nearly all are views built on BlockerView; CustomMixedBlockerEffectHandler is a
 * bare component for an effect.
 */
#include "game/views/blockers/components.h"

#include "engine/scene/template_library.h"
#include "game/views/blockers/changing_blocker_views.h"
#include "game/views/blockers/container_views.h"
#include "game/views/blockers/custom_movable_blocker_piece_view.h"
#include "game/views/blockers/custom_movable_color_blocker_piece_view.h"
#include "game/views/blockers/growing_views.h"
#include "game/views/blockers/rabbit_views.h"
#include "game/views/blockers/waffle_views.h"

namespace game {

void RegisterBlockerViewComponents() {
    using engine::RegisterComponent;
    // The string isn't derived from the type, so the compiler can't tell when the two drift apart:
    // renaming a class leaves its string as it was. ContainerView and AnimatedBlockerView are
    // absent because they serve here only as bases, while FixedBlockerPieceView is both a base and
    // a view of its own.
    RegisterComponent<CustomFixedColorBlockerPieceView>("CustomFixedColorBlockerPieceView");
    RegisterComponent<CustomGrowPieceView>("CustomGrowPieceView");
    RegisterComponent<CustomHitMissionBlockerPieceView>("CustomHitMissionBlockerPieceView");
    RegisterComponent<CustomHitReactionMobilityChangeableBlockerPieceView>(
        "CustomHitReactionMobilityChangeableBlockerPieceView");
    RegisterComponent<CustomMixedBlockerEffectHandler>("CustomMixedBlockerEffectHandler");
    RegisterComponent<CustomMixedBlockerPieceView>("CustomMixedBlockerPieceView");
    RegisterComponent<CustomMixedColorBlockerPieceView>("CustomMixedColorBlockerPieceView");
    RegisterComponent<CustomMovableBlockerPieceView>("CustomMovableBlockerPieceView");
    RegisterComponent<CustomMovableColorBlockerPieceView>("CustomMovableColorBlockerPieceView");
    RegisterComponent<CustomMovableSpecialBlockerPieceView>("CustomMovableSpecialBlockerPieceView");
    RegisterComponent<CustomMovableTurnInvincibleBlockerPieceView>(
        "CustomMovableTurnInvincibleBlockerPieceView");
    RegisterComponent<CustomPropagatePieceView>("CustomPropagatePieceView");
    RegisterComponent<CustomRegenerateBlockerPieceView>("CustomRegenerateBlockerPieceView");
    RegisterComponent<CustomSpinHitPieceView>("CustomSpinHitPieceView");
    RegisterComponent<FixedBlockerPieceView>("FixedBlockerPieceView");
    RegisterComponent<FixedSpecialRectBlockerPieceView>("FixedSpecialRectBlockerPieceView");
}

}  // namespace game
