#pragma once

#include "board/abilities/spreading_hit_abilities.h"

namespace board {

// A blast that carries spread outward. A merge gives it the colour of one of its pieces, for the view.
class SpreadingExplosionAbility : public ColoredAbility<SpreadingHitAbility> {
public:
    int ExplosionRange() const { return explosionRange; }

    board::HitType HitType() const override { return HitType::ABILITY; }
    void OnMerge(PlayGameController& controller, MergeCondition& mergeCondition) override;

protected:
    SpreadingExplosionAbility(ColorIndex color, int explosionRange)
        : ColoredAbility(color), explosionRange(explosionRange) {}

private:
    int explosionRange;
};

// A diamond, or a square with cut corners. Spread travels along its row and its column.
class RemoveRhombusBombWithSpreadAbility : public SpreadingExplosionAbility {
public:
    RemoveRhombusBombWithSpreadAbility(ColorIndex color, int explosionRange, bool isRhombus,
                                       bool includeCenter)
        : SpreadingExplosionAbility(color, explosionRange),
          isRhombus(isRhombus),
          includeCenter(includeCenter) {}

    Ability* Clone(Arena& arena) const override {
        return arena.Make<RemoveRhombusBombWithSpreadAbility>(*this);
    }
    std::vector<TileGroup> GetTileGroups(const PlayGameController& controller, Tile& center) const override;

private:
    bool isRhombus;
    bool includeCenter;
};

// Hits in the name of the ability that made the bomb: what several such bombs reach takes one hit.
class ConvertedBombAbility : public RemoveRhombusBombWithSpreadAbility {
public:
    ConvertedBombAbility(Ability& convertAbility, ColorIndex color, int explosionRange, bool isRhombus,
                         bool includeCenter, const Arena& board)
        : RemoveRhombusBombWithSpreadAbility(color, explosionRange, isRhombus, includeCenter),
          convertAbility(&convertAbility),
          board(&board) {}

    Ability* Clone(Arena& arena) const override;

protected:
    Ability& HittingAbility() override { return *convertAbility; }

private:
    Ability* convertAbility;
    const Arena* board;  // on which convertAbility lives
};

// A full square, wherever the camera is. Spread flows outward from every tile of it that holds some.
class RemoveSquareWithSpreadAbility : public SpreadingExplosionAbility {
public:
    explicit RemoveSquareWithSpreadAbility(int explosionRange)
        : SpreadingExplosionAbility(ColorIndex::NO_COLOR, explosionRange) {}

    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveSquareWithSpreadAbility>(*this); }
    // Each tile is a group of its own.
    std::vector<TileGroup> GetTileGroups(const PlayGameController& controller, Tile& center) const override;

private:
    void GetAffectedTilesDataRecursively(const Tile& center, Tile* tile, bool inheritsSpread,
                                         std::vector<TileGroup>& groups) const;
};

// Three by three tiles.
class RemoveSquareAbility : public RemoveSquareWithSpreadAbility {
public:
    RemoveSquareAbility() : RemoveSquareWithSpreadAbility(1) {}

    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveSquareAbility>(*this); }
};

}  // namespace board
