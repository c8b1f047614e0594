#pragma once

#include "board/entities/paths/treasure.h"

namespace game {

// The cake: collected where falling pieces end, once it has come to rest there.
class CustomTreasurePiece final : public board::EntityKind<CustomTreasurePiece, board::TreasurePiece> {
public:
    // ALL is what creators offer: they drop the type that the missions lack.
    enum class Type { Cake = 0, ALL = 6 };

    explicit CustomTreasurePiece(Type type, int width = 1, int height = 1) : EntityKind(width, height) {
        SetDisplayType(static_cast<int>(type));
    }

    bool IsTreasureArrived(const board::Tile& tile, board::PlayGameController& controller) const override {
        return tile.Piece() && !tile.Piece()->IsMoving() && EntityKind::IsTreasureArrived(tile, controller);
    }
    bool CanAchievedWhenArrivedEndTiles() const override { return true; }
};

}  // namespace game
