/*
 * Answers the board's questions for a plain coloured piece: how it takes a hit, whether it counts
 * for a mission, and how it compares with others. All of this rests on its match state and its
 * colour.
 */
#include "board/model/grid/normal_piece.h"

#include <fmt/format.h>

namespace board {

NormalPiece::NormalPiece(ColorIndex color) : Piece(EntityIndex::NORMAL_PIECE, ColorParameter(color)) {
    SetTraits({Trait::Color, Trait::NormalPiece});
    Answer({Rule::CanMatch, Rule::CanGrow, Rule::CanPropagate, Rule::CanShuffle}, true);
    Answer({Rule::PreventSendSplashHit, Rule::PreventGrow, Rule::PreventPropagate}, false);
}

void NormalPiece::SetColor(ColorIndex color) {
    if (!parameter) parameter.emplace();
    parameter->color = color;
}

// Only reports the outcome and changes no state itself. A piece that is no longer READY gives
// NONE, so a second hit in the same turn does not count again.
HitResult NormalPiece::Hit(PlayGameController&, Tile&, HitType, board::Ability*) {
    if (MatchState() != board::MatchState::READY) return HitResult::NONE;
    return {.Changed = true, .Destroyed = true, .PreventHit = false};
}

bool NormalPiece::IsValidMission(const Tile*, const Entity* missionEntity) const {
    // A mission of colour ALL accepts a piece of any colour. No mission, or one for another class,
    // is not met.
    const NormalPiece* const wanted = missionEntity ? missionEntity->As<NormalPiece>() : nullptr;
    return wanted && (wanted->Color() == ColorIndex::ALL || wanted->Color() == Color());
}

int NormalPiece::CompareTo(const Entity* other) const {
    const NormalPiece* const piece = other ? other->As<NormalPiece>() : nullptr;
    // Null or an entity of another class is never equal, so Tile::HasEntityByCompareTo does not
    // take it for a match.
    if (!piece) return -1;
    if (const int byKind = Entity::CompareTo(other)) return byKind;
    return Difference(Color().Value(), piece->Color().Value());
}

std::string NormalPiece::ToString() const {
    return fmt::format("(Entity: {}, {}, {})", Name(Index()), Name(MatchState()), Color().Value());
}

}  // namespace board
