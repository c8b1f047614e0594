/*
 * Declares a family of hit abilities that differ mainly in the tiles they pick. Each overrides
 * GetAffectedTiles and takes the measures of its area through its constructor. What they declare
 * is held by value, so Clone needs no more than the copy constructor, and a changed copy leaves
 * its original alone. The one that goes by colour also narrows when it may fire.
 */
#pragma once

#include "board/abilities/colored_ability.h"
#include "board/abilities/hit_ability.h"
#include "board/abilities/tile_search_utility.h"
#include "board/level/model/entity_parameters.h"

namespace board {

// Hits every tile in play.
class HitAllAbility : public HitAbility {
public:
    Ability* Clone(Arena& arena) const override { return arena.Make<HitAllAbility>(*this); }
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;
};

// Hits a row or a column, with or without the tile that it fires on.
class RemoveLineAbility : public HitAbility {
public:
    // Both values are fixed for the life of the ability, as there is no setter for either.
    RemoveLineAbility(board::LineDirection lineDirection, bool includeCenter)
        : lineDirection(lineDirection), includeCenter(includeCenter) {}

    // The type is written with its namespace because this method's name hides the enum's inside
    // the class.
    board::LineDirection LineDirection() const { return lineDirection; }

    // Reports a hit by this ability as a line hit; the other classes here keep the type that their
    // base gives.
    board::HitType HitType() const override { return HitType::LINE; }
    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveLineAbility>(*this); }
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;

private:
    board::LineDirection lineDirection;
    // False leaves the firing tile out of the list that GetAffectedTiles starts with, so that only
    // tiles found along the line are hit.
    bool includeCenter;
};

// Hits a diamond, or a square with cut corners, around the tile that it fires on.
class RemoveRhombusBombAbility : public HitAbility {
public:
    RemoveRhombusBombAbility(int explosionRange, bool isRhombus)
        : explosionRange(explosionRange), isRhombus(isRhombus) {}

    int ExplosionRange() const { return explosionRange; }
    // Takes effect at the next GetAffectedTiles, which reads the range afresh on each call; a list
    // already returned stays as it was.
    void SetExplosionRange(int range) { explosionRange = range; }
    bool IsRhombus() const { return isRhombus; }
    void SetIsRhombus(bool rhombus) { isRhombus = rhombus; }

    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveRhombusBombAbility>(*this); }
    std::string ToString() const override;
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;

private:
    int explosionRange;
    // Handed to TileSearchUtility::FindTileWithRange together with the range, to choose between
    // the two shapes.
    bool isRhombus;
};

// Hits the square around the tile that it fires on, wherever the camera is.
class RemoveAroundAbility : public HitAbility {
public:
    // Without options given, the search runs with the defaults of FindSquareOptions.
    explicit RemoveAroundAbility(int explosionRange, FindSquareOptions options = {})
        : explosionRange(explosionRange), options(options) {}

    int ExplosionRange() const { return explosionRange; }

    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveAroundAbility>(*this); }
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;

private:
    // Counted from the target tile, which the search receives as a rectangle of 1 by 1.
    int explosionRange;
    FindSquareOptions options;
};

// The same around a rectangle, wherever it fires.
class RemoveAroundRectAbility : public HitAbility {
public:
    // The order matters, as five plain integers in a row would let a swapped pair compile without
    // complaint.
    RemoveAroundRectAbility(int centerX, int centerY, int width, int height, int explosionRange,
                            FindSquareOptions options)
        : centerX(centerX),
          centerY(centerY),
          width(width),
          height(height),
          explosionRange(explosionRange),
          options(options) {}

    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveAroundRectAbility>(*this); }
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;

private:
    // Together with centerY, the board position that is searched from in place of the target's;
    // the target must still exist, or there is no answer.
    int centerX;
    int centerY;
    int width;
    int height;
    // How far the hit reaches around the rectangle, which has its own size in width and height.
    int explosionRange;
    FindSquareOptions options;
};

// Hits every loose piece of one colour. Only a piece that has a colour fires it.
class HitSameColorAbility : public ColoredAbility<HitAbility> {
public:
    explicit HitSameColorAbility(ColorIndex color) : ColoredAbility(color) {}

    // Adds to the base check that the first target holds a piece with the colour trait. That
    // colour need not be the one that is hit: the list goes by Color() of the ability.
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<HitSameColorAbility>(*this); }
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;
};

}  // namespace board
