/*
 * Sets the starting type, splash and movement rules of small blockers; what happens on a hit is
 * otherwise left to their base classes.
 */
#include "game/board/pieces/blockers/simple_blockers.h"

namespace game {

using namespace board;

CustomMovableBlockerPiece::CustomMovableBlockerPiece(int durability, Type type)
    : EntityKind(durability, true) {
    SetDisplayType(static_cast<int>(type));
}

CustomRegenerateBlockerPiece::CustomRegenerateBlockerPiece(board::RegenerateType regenerateType,
                                                           int durability)
    : EntityKind(regenerateType, durability) {
    SetSplashes(Splashes::MatchAndRainbow);
}

CustomHitReactionMobilityChangeableBlockerPiece::CustomHitReactionMobilityChangeableBlockerPiece(
    int durability)
    : EntityKind(EntityIndex::HIT_REACTION_MOBILITY_CHANGEABLE_BLOCKER_PIECE, Mobility::FallsUnswappable,
                 Splashes::MatchAndRainbow, durability) {
    // AnswerNow ignores which rule it is asked about, so CanMove has to stay the only one
    // registered here. With durability 3 or 2 the piece can move, with 1 it cannot.
    AnswerByState(Rule::CanMove);
}

bool CustomHitMissionBlockerPiece::CanSplashHitByHitType(HitType hitType) const {
    // TEST34 refuses splash hits of every type before the base class is asked.
    return DisplayType() != static_cast<int>(Type::TEST34) && EntityKind::CanSplashHitByHitType(hitType);
}

CustomGrowPiece::CustomGrowPiece(int durability, int maxDurability) : EntityKind(durability, maxDurability) {}

}  // namespace game
