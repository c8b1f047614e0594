#pragma once

#include "board/entities/collectors/eat_color.h"
#include "board/entities/matchable_piece.h"

namespace board {

// Stands still and swallows the pieces of its colour that come to rest on it. When it is full it bursts, and
// hits all others of that colour. Nothing else breaks it.
class FillColorPiece : public EntityKind<FillColorPiece, BaseEatColorEntity>, public IDurability {
public:
    static constexpr int DURABILITY_MAX = 3;

    explicit FillColorPiece(ColorIndex color);

    // So many it still takes.
    int Durability() const override { return durability; }
    void SetDurability(int left) override { durability = left; }
    IDurability* AsDurability() override { return this; }

    std::span<const EntityIndex> CanEatTypes() const override;
    void Validate(Tile& tile, PlayGameController& controller) override;
    void OnBeforeDestroy(PlayGameController& controller) override;

private:
    engine::Task<> Eat(PlayGameController& controller, Tile& sourceTile, Tile& tile);

    int durability = DURABILITY_MAX;
};

// Matches like a cube, and widens the area of reverse gravity when it breaks.
class ReverseGravityFillPiece : public EntityKind<ReverseGravityFillPiece, MatchablePiece<>> {
public:
    explicit ReverseGravityFillPiece(ColorIndex color);

    bool IsValidMission(const Tile*, const Entity* missionEntity) const override {
        return IsWantedAs(Index(), missionEntity);
    }
    void OnBeforeDestroy(PlayGameController& controller) override;
};

}  // namespace board
