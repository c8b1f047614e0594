/*
 * Colour decides what these blockers do when hit. The constructors choose how a piece moves and
 * which splashes reach it, and the shared bases do the wearing down. AbsorbPiece has two ways in,
 * CheckHit for a direct hit and SplashHit for one from next door; both look for a colour and meet
 * in Absorb, which turns the breaking hit into a coloured piece.
 */
#include "board/entities/blockers/color_blockers.h"

#include "board/abilities/placing/create_entity_abilities.h"
#include "board/model/controller/play_game_controller.h"

namespace board {

ThinColorBlocker::ThinColorBlocker(EntityIndex index, Mobility mobility, ColorIndex color)
    : ColorBlocker(index, mobility, Splashes::MatchAndRainbow) {
    parameter->color = color;
}

FixedColorBlockerPiece::FixedColorBlockerPiece(ColorIndex color)
    : EntityKind(EntityIndex::FIXED_COLOR_BLOCKER_PIECE, Mobility::Fixed, color) {}

MovableColorBlockerPiece::MovableColorBlockerPiece(ColorIndex color)
    : EntityKind(EntityIndex::MOVABLE_COLOR_BLOCKER_PIECE, Mobility::FallsUnswappable, color) {}

FixedDurableColorBlockerPiece::FixedDurableColorBlockerPiece(ColorIndex color, int durability)
    : EntityKind(EntityIndex::FIXED_DURABLE_COLOR_BLOCKER_PIECE, Mobility::Fixed, Splashes::MatchAndRainbow,
                 durability) {
    parameter->color = color;
    SetShield(Shield::WhenWorn);
}

AbsorbPiece::AbsorbPiece(int durability, EntityIndex absorbedColorEntityIndex)
    : EntityKind(EntityIndex::ABSORB_PIECE, Mobility::Falls, Splashes::MatchAndRainbow, durability),
      absorbedColorEntityIndex(absorbedColorEntityIndex) {}

// A direct hit takes its colour from the ability behind it. Without a coloured ability the hit
// still wears the piece down, but with NO_COLOR.
HitResult AbsorbPiece::CheckHit(const IncomingHit& hit) {
    const IColor* const colored = hit.ability ? hit.ability->AsColor() : nullptr;
    return Absorb(hit, colored ? colored->Color() : ColorIndex::NO_COLOR);
}

// Here the colour comes from the entity that was hit next door, not from the ability. A neighbour
// without colour does not count at all, unlike a direct hit without one.
HitResult AbsorbPiece::SplashHit(PlayGameController& controller, Tile&, HitType hitType, Entity* hitEntity,
                                 Tile& parentTile, board::Ability* hitAbility) {
    const IColor* const colored = hitEntity ? hitEntity->As<IColor>() : nullptr;
    if (!colored || !CanSplashHitByHitType(hitType)) return HitResult::NONE;
    return Absorb({controller, parentTile, hitType, hitAbility}, colored->Color());
}

HitResult AbsorbPiece::Absorb(const IncomingHit& hit, ColorIndex color) {
    // The base wears the piece first, since its result tells whether this was the last layer.
    // Earlier hits leave nothing, whatever their colour.
    const HitResult result = EntityKind::CheckHit(hit);
    if (!result.Destroyed || !color.IsRealColor()) return result;
    // If no piece can be made, the blocker still breaks and leaves no ability.
    if (Entity* const absorbed = hit.controller.CreateNeededEntity(absorbedColorEntityIndex)) {
        if (IColor* const colored = absorbed->As<IColor>()) colored->SetColor(color);
        SetAbility(hit.controller.Arena().Make<CreateEntityAbilityWithDelay>(*absorbed));
    }
    return result;
}

bool AbsorbPiece::IsAchievableMission(const Tile* tile, const Entity* missionEntity) const {
    return (missionEntity && missionEntity->Index() == EntityIndex::ABSORBED_COLOR_PIECE) ||
           EntityKind::IsAchievableMission(tile, missionEntity);
}

AbsorbedColorPiece::AbsorbedColorPiece(ColorIndex color)
    : EntityKind(EntityIndex::ABSORBED_COLOR_PIECE, ColorParameter(color)) {
    Answer(Rule::CanMatch, true);
    Answer(Rule::PreventSendSplashHit, false);
}

HitResult AbsorbedColorPiece::Hit(PlayGameController&, Tile&, HitType, board::Ability*) {
    // There are no layers to count, so one hit is enough. Outside READY both flags stay false, and
    // a further hit changes nothing.
    const bool isReady = MatchState() == MatchState::READY;
    return {.Changed = isReady, .Destroyed = isReady};
}

}  // namespace board
