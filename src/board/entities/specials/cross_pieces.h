#pragma once

#include "board/entities/blockers/blocker.h"
#include "board/entities/special_pieces.h"

namespace board {

// Clears both diagonals.
class CrossPiece : public EntityKind<CrossPiece, FiringPiece<ColorParameter>> {
public:
    explicit CrossPiece(ColorIndex color) : EntityKind(EntityIndex::CROSS_PIECE, ColorParameter(color)) {}

    void OnBeforeDestroy(PlayGameController& controller) override;
};

// Hits its four neighbours. A tap alone never sets it off, so a colourless one waits for a hit.
class ShortCrossPiece : public EntityKind<ShortCrossPiece, FiringPiece<ColorParameter>> {
public:
    explicit ShortCrossPiece(ColorIndex color);

    void OnBeforeDestroy(PlayGameController& controller) override;

protected:
    bool AnswerNow(Rule rule) const override {
        return rule == Rule::CanMatch && Color() != ColorIndex::NO_COLOR;
    }
};

// A blocker that blows up two tiles along each diagonal when it breaks.
class CrossExplosionPiece : public EntityKind<CrossExplosionPiece, DurableBlocker<>> {
public:
    explicit CrossExplosionPiece(int durability)
        : EntityKind(EntityIndex::CROSS_EXPLOSION_PIECE, Mobility::FixedButSwappable, Splashes::Match,
                     durability) {}

    void OnBeforeDestroy(PlayGameController& controller) override;
};

}  // namespace board
