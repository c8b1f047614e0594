#pragma once

#include "board/entities/matchable_piece.h"
#include "board/entities/paths/goal.h"

namespace board {

// Rises by one tile after every move (CheckClimberStep), and is matched like a cube.
class ClimberPiece : public EntityKind<ClimberPiece, MatchablePiece<>> {
public:
    explicit ClimberPiece(ColorIndex color) : EntityKind(EntityIndex::CLIMBER_PIECE, color) {}

    bool IsValidMission(const Tile*, const Entity* missionEntity) const override {
        return IsWantedAs(Index(), missionEntity);
    }
};

// A cube that stands on it may turn into a climber.
class ClimberChanger : public EntityKind<ClimberChanger, Goal> {
public:
    explicit ClimberChanger(board::Direction direction)
        : EntityKind(EntityIndex::CLIMBER_CHANGER, Layer::CLIMBER_CHANGER, direction) {}
};

}  // namespace board
