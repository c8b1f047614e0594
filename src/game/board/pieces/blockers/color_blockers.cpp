/*
 * Sets up the layered colour blockers, which differ in mobility and in how the last layer takes a
 * splash. The shared constructor gives both the same splashes and shield.
 */
#include "game/board/pieces/blockers/color_blockers.h"

namespace game {

using namespace board;

LayeredColorBlocker::LayeredColorBlocker(EntityIndex index, Mobility mobility, ColorIndex color,
                                         int durability)
    : ColorBlocker(index, mobility, Splashes::MatchAndRainbow, durability) {
    // The base constructor is not given the colour, so it is set here.
    parameter->color = color;
    SetShield(Shield::Never);
}

CustomFixedColorBlockerPiece::CustomFixedColorBlockerPiece(ColorIndex color, int durability)
    : EntityKind(EntityIndex::FIXED_COLOR_BLOCKER_PIECE, Mobility::Fixed, color, durability) {}

CustomMixedColorBlockerPiece::CustomMixedColorBlockerPiece(ColorIndex color, int durability)
    : EntityKind(EntityIndex::MIXED_COLOR_BLOCKER_PIECE, Mobility::FallsUnswappable, color, durability) {}

HitResult CustomMixedColorBlockerPiece::SplashHit(PlayGameController& controller, Tile& caller,
                                                  HitType hitType, Entity* hitEntity, Tile& parentTile,
                                                  board::Ability* hitAbility) {
    // Naming DurableBlocker goes past the colour rule of ColorBlocker. A pot of durability 3 keeps
    // that rule at 3 and 2, and drops it at 1.
    if (Durability() == 1)
        return DurableBlocker::SplashHit(controller, caller, hitType, hitEntity, parentTile, hitAbility);
    return ColorBlocker::SplashHit(controller, caller, hitType, hitEntity, parentTile, hitAbility);
}

}  // namespace game
