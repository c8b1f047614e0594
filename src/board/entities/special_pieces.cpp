/*
 * Gives the coloured special pieces their effect. A hit only reports such a piece as destroyed;
 * OnBeforeDestroy then sets the ability it fires, built at that moment from the piece's current
 * state. A line piece must have its direction drawn by then, which the two creation hooks see to.
 */
#include "board/entities/special_pieces.h"

#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/fly_away/fly_away_abilities.h"
#include "board/model/controller/play_game_controller.h"

#include <fmt/format.h>

namespace board {

void LinePiece::SetLineDirection(board::LineDirection lineDirection) {
    // A piece may have no parameter record yet, and writing through an empty one would be
    // undefined.
    if (!parameter) parameter.emplace();
    parameter->lineDirection = lineDirection;
}

LineDirection LinePiece::CalculateRandomLineDirection(PlayGameController& controller,
                                                      board::LineDirection lineDirection) {
    // A settled direction comes back unchanged, so running both creation hooks draws at most once.
    if (lineDirection != board::LineDirection::RANDOM) return lineDirection;
    return controller.Random().Next(0, 2) == 0 ? board::LineDirection::HORIZONTAL
                                               : board::LineDirection::VERTICAL;
}

void LinePiece::OnCreateInGame(PlayGameController& controller) {
    FiringPiece::OnCreateInGame(controller);
    SetLineDirection(CalculateRandomLineDirection(controller, LineDirection()));
}

void LinePiece::InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile&) {
    SetLineDirection(CalculateRandomLineDirection(controller, LineDirection()));
}

void LinePiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<RemoveLineAbility>(LineDirection(), false));
}

int LinePiece::CompareTo(const Entity* other) const {
    const LinePiece* const line = other ? other->As<LinePiece>() : nullptr;
    // Anything that is not a line piece, null included, compares as -1; direction decides only
    // between otherwise equal line pieces.
    if (!line) return -1;
    if (const int byKind = Entity::CompareTo(other)) return byKind;
    return static_cast<int>(LineDirection()) - static_cast<int>(line->LineDirection());
}

std::string LinePiece::ToString() const {
    return fmt::format("(LinePiece: {}, C:{})", Name(Index()), Color().Value());
}

void BombPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<RemoveRhombusBombAbility>(2, true));
}

void FlyAwayPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(
        controller.Arena().Make<FlyAwayAbility>(controller.Initializer().FlyCount(), departureAbility));
}

Entity* FlyAwayPiece::CopyTo(Arena& arena) const {
    auto* const copy = arena.Make<FlyAwayPiece>(*this);
    // The copy constructor took over the pointer. Without a clone in the target arena both pieces
    // would share one ability, even across copied boards.
    copy->departureAbility = Ability::CloneIfAny(departureAbility, arena);
    return copy;
}

}  // namespace board
