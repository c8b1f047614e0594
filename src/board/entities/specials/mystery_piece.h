#pragma once

#include "board/entities/matchable_piece.h"
#include "board/level/model/entity_parameters.h"

namespace board {

// Matches like a cube, layer by layer. Under the last one lies what the level's mystery setting draws.
class MysteryPiece : public EntityKind<MysteryPiece, MatchablePiece<DurabilityAndColorParameter>>,
                     public IDurability {
public:
    MysteryPiece(ColorIndex color, int durability);

    int Durability() const override { return parameter ? parameter->durability : 1; }
    void SetDurability(int durability) override {
        if (parameter) parameter->durability = durability;
    }
    IDurability* AsDurability() override { return this; }

    // Levels that store no layers mean one.
    void SetParameter(const Parameter* newParameter) override;
    void OnCreateAfterLoad(GameController& controller, Tile& tile) override;
    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override;
    void OnBeforeDestroy(PlayGameController& controller) override;
};

}  // namespace board
