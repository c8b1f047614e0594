/*
 * Implements blockers whose state changes with turns or hits: one heals, one alternates between
 * taking and refusing hits, one toggles its mobility. Turn changes arrive through OnChangeTurn and
 * hits through CheckHit. The last two keep their state in the active flag of their parameter,
 * while the first has members of its own.
 */
#include "board/entities/blockers/changing_blockers.h"

#include <algorithm>
#include <utility>

namespace board {

RegenerateBlockerPiece::RegenerateBlockerPiece(board::RegenerateType regenerateType, int durability)
    : EntityKind(EntityIndex::REGENERATE_BLOCKER_PIECE, Mobility::Falls, Splashes::Match, durability),
      regenerateType(regenerateType),
      maxDurability(durability) {
    SetShield(Shield::Never);
}

void RegenerateBlockerPiece::SetDurability(int durability) {
    // Capped here, so healing by one at full durability changes nothing.
    EntityKind::SetDurability(std::min(durability, maxDurability));
}

HitResult RegenerateBlockerPiece::CheckHit(const IncomingHit& hit) {
    const HitResult result = EntityKind::CheckHit(hit);
    // Only a hit that changed something counts as damage; a refused one does not delay the
    // healing.
    isDamaged = isDamaged || result.Changed;
    return result;
}

bool RegenerateBlockerPiece::Regenerate() {
    // The turn with the damage only clears the mark. A piece with 1 of 3 left that was just hit
    // stays at 1, and after the next quiet turn has 2, or 3 with RegenerateAll.
    if (std::exchange(isDamaged, false)) return false;
    const int before = Durability();
    SetDurability(regenerateType == RegenerateType::RegenerateAll ? maxDurability : before + 1);
    return Durability() != before;
}

MovableTurnInvincibleBlockerPiece::MovableTurnInvincibleBlockerPiece(bool isInvincibleOnSpawn, int durability)
    : EntityKind(EntityIndex::MOVABLE_TURN_INVINCIBLE_BLOCK_PIECE, Mobility::FallsUnswappable,
                 Splashes::MatchAndRainbow, durability) {
    SetIsInvincible(isInvincibleOnSpawn);
}

void MovableTurnInvincibleBlockerPiece::SetIsInvincible(bool isInvincible) {
    if (parameter) parameter->isActive = isInvincible;
}

bool MovableTurnInvincibleBlockerPiece::CanSplashHitByHitType(HitType hitType) const {
    return !IsInvincible() && EntityKind::CanSplashHitByHitType(hitType);
}

HitResult MovableTurnInvincibleBlockerPiece::CheckHit(const IncomingHit& hit) {
    // Refused before the base class sees the hit, so the durability stays untouched.
    return IsInvincible() ? HitResult::PREVENT : EntityKind::CheckHit(hit);
}

bool MovableTurnInvincibleBlockerPiece::OnChangeTurn(PlayGameController&) {
    SetIsInvincible(!IsInvincible());
    return true;
}

HitReactionMobilityChangeableBlockerPiece::HitReactionMobilityChangeableBlockerPiece(bool isMovableWhenSpawn,
                                                                                     int durability)
    : EntityKind(EntityIndex::HIT_REACTION_MOBILITY_CHANGEABLE_BLOCKER_PIECE, Mobility::Fixed,
                 Splashes::MatchAndRainbow, durability) {
    // Mobility::Fixed has just answered CanMove with no; from here on AnswerNow decides by the
    // flag. PreventSwap stays on in both states.
    AnswerByState(Rule::CanMove);
    SetIsMovable(isMovableWhenSpawn);
}

void HitReactionMobilityChangeableBlockerPiece::SetIsMovable(bool isMovable) {
    if (parameter) parameter->isActive = isMovable;
}

HitResult HitReactionMobilityChangeableBlockerPiece::CheckHit(const IncomingHit& hit) {
    const HitResult result = EntityKind::CheckHit(hit);
    // Toggles only when the hit had an effect, so refused hits leave the mobility alone.
    if (result.Changed) SetIsMovable(!IsMovable());
    return result;
}

}  // namespace board
