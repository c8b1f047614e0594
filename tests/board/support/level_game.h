#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/level/verify/level_verify.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/piece.h"
#include "support/plain_game.h"

namespace board {

// Stands in the way until it has been hit so many times.
class Jar final : public EntityKind<Jar, Piece<DurabilityParameter>>, public IDurability {
public:
    explicit Jar(int hits);
    int Durability() const override { return parameter->durability; }
    void SetDurability(int durability) override { parameter->durability = durability; }
    IDurability* AsDurability() override { return this; }
};

// The plain game with what a level of cubes and special pieces can hold: the special pieces, all missions,
// the settings and the checks.
class LevelGame : public PlainGame {
public:
    LevelGame();
};

}  // namespace board
