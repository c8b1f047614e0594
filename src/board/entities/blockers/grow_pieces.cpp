/*
 * Grow pieces come into play through GrowPiece::Create, which MakeGrowPiece calls when it breaks.
 * A new piece records the frame of its creation, and CheckHit uses that to ignore hits from the
 * same frame.
 */
#include "board/entities/blockers/grow_pieces.h"

#include "board/abilities/placing/create_entity_abilities.h"
#include "board/model/controller/play_game_controller.h"

namespace board {

GrowPiece::GrowPiece(int durability, int maxDurability)
    : EntityKind(EntityIndex::GROW_PIECE, Mobility::Fixed, Splashes::MatchAndRainbow, durability),
      maxDurability(maxDurability) {
    SetShield(Shield::Never);
}

GrowPiece* GrowPiece::Create(PlayGameController& controller) {
    auto* const piece = controller.CreateEntity<GrowPiece>(EntityIndex::GROW_PIECE);
    if (!piece) return nullptr;
    // A new piece starts with one layer, whatever the created entity came with.
    piece->SetDurability(1);
    piece->OnCreateInGame(controller);
    return piece;
}

void GrowPiece::OnCreateInGame(PlayGameController& controller) {
    justCreated = true;
    createdFrame = controller.FrameCount();
}

bool GrowPiece::CanSplashHitByHitType(HitType hitType) const {
    return hitType == HitType::ABILITY || hitType == HitType::LINE ||
           EntityKind::CanSplashHitByHitType(hitType);
}

HitResult GrowPiece::CheckHit(const IncomingHit& hit) {
    // A piece made in frame 120 ignores hits in 120 and can be worn from 121 on. Without this, the
    // blast that made it could break it again at once.
    return createdFrame == hit.controller.FrameCount() ? HitResult::NONE : EntityKind::CheckHit(hit);
}

GenerateGrowPiece::GenerateGrowPiece()
    : EntityKind(EntityIndex::GENERATE_GROW_PIECE, Mobility::Fixed, Splashes::None) {
    Answer(Rule::PreventSplashHit, true);
    Answer(Rule::CanDestroy, false);
}

MakeGrowPiece::MakeGrowPiece(int durability)
    : EntityKind(EntityIndex::MAKE_GROW_PIECE, Mobility::Falls, Splashes::None, durability) {}

HitResult MakeGrowPiece::CheckHit(const IncomingHit& hit) {
    const HitResult result = EntityKind::CheckHit(hit);
    // Only the breaking hit creates a piece. If Create returns null, this one breaks and leaves
    // nothing.
    if (const GrowPiece* const grown = result.Destroyed ? GrowPiece::Create(hit.controller) : nullptr)
        SetAbility(hit.controller.Arena().Make<CreateEntityAbility>(*grown));
    return result;
}

PropagatePiece::PropagatePiece(EntityIndex index) : EntityKind(index) {
    // This kind carries no parameter record, so code that reads one must allow for null.
    parameter.reset();
}

}  // namespace board
