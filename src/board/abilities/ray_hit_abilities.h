/*
 * Declares a family of hits that differ mainly in which tiles they pick. The base class turns
 * targets into a tile list through the AddTiles hook, and the concrete classes supply that hook,
 * some by extending the diagonal version. Of the values they hold, only includeCenter and the line
 * flags shape the list; the colour, the kind and the fly flag are just carried along.
 */
#pragma once

#include "board/abilities/colored_ability.h"
#include "board/abilities/hit_ability.h"
#include "board/model/grid/entity_index.h"
#include "board/model/grid/flags.h"

// Crosses and stars: rays from the tile where the ability fires, as far as the camera area goes.

namespace board {

// The target check is shared here. A concrete class has to supply AddTiles, and its own Clone so
// that copies keep their type.
class RayHitAbility : public HitAbility {
public:
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;

protected:
    // Called with the first target as centre and an empty list. An override adds to that list and
    // may call its base version first to extend the shape.
    virtual void AddTiles(const PlayGameController& controller, Tile& center,
                          std::vector<Tile*>& tiles) const = 0;
    // A merge fires on three tiles.
    virtual bool NeedsSingleTarget() const { return false; }
};

// A row and a column.
class RemoveCrossAbility : public RayHitAbility {
public:
    explicit RemoveCrossAbility(bool includeCenter) : includeCenter(includeCenter) {}

    board::HitType HitType() const override { return HitType::LINE; }
    // Copies the whole object into the arena under its own type. A derived class without such an
    // override would be cloned as its parent and lose its own fields and AddTiles.
    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveCrossAbility>(*this); }

protected:
    void AddTiles(const PlayGameController& controller, Tile& center,
                  std::vector<Tile*>& tiles) const override;

private:
    // When set, the firing tile itself is put first in the list.
    bool includeCenter;
};

// Three rows and three columns.
class RemoveWideCrossAbility : public RayHitAbility {
public:
    board::HitType HitType() const override { return HitType::LINE; }
    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveWideCrossAbility>(*this); }

protected:
    void AddTiles(const PlayGameController& controller, Tile& center,
                  std::vector<Tile*>& tiles) const override;
};

// All eight directions.
class RemoveLineAndCrossAbility : public RayHitAbility {
public:
    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveLineAndCrossAbility>(*this); }

protected:
    void AddTiles(const PlayGameController& controller, Tile& center,
                  std::vector<Tile*>& tiles) const override;
};

// Both diagonals. The colour is for the view.
class RemoveDiagonalCrossAbility : public ColoredAbility<RayHitAbility> {
public:
    // The colour is handed to ColoredAbility and does not affect which tiles are hit.
    explicit RemoveDiagonalCrossAbility(ColorIndex color) : ColoredAbility(color) {}

    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveDiagonalCrossAbility>(*this); }

protected:
    // Does not push the centre; a derived class that wants it listed has to do so.
    void AddTiles(const PlayGameController& controller, Tile& center,
                  std::vector<Tile*>& tiles) const override;
};

// The same tiles, for a view that shows it in another way.
class RemoveDiagonalCrossWithColorAbility : public RemoveDiagonalCrossAbility {
public:
    using RemoveDiagonalCrossAbility::RemoveDiagonalCrossAbility;

    // Without this override a copy would be a plain RemoveDiagonalCrossAbility, and a view could
    // no longer tell the two apart by type.
    Ability* Clone(Arena& arena) const override {
        return arena.Make<RemoveDiagonalCrossWithColorAbility>(*this);
    }
};

// The values are separate bits, so one Flags value can hold both: 1 | 2 = 3.
enum class FlagLineDirection : uint8_t { HORIZONTAL = 1, VERTICAL = 2 };

// Both diagonals, with the row, the column or both.
class RemoveLineAndDiagonalCrossAbility : public RemoveDiagonalCrossAbility {
public:
    RemoveLineAndDiagonalCrossAbility(ColorIndex color, Flags<FlagLineDirection> line)
        : RemoveDiagonalCrossAbility(color), line(line) {}

    Flags<FlagLineDirection> Line() const { return line; }
    Ability* Clone(Arena& arena) const override {
        return arena.Make<RemoveLineAndDiagonalCrossAbility>(*this);
    }

protected:
    void AddTiles(const PlayGameController& controller, Tile& center,
                  std::vector<Tile*>& tiles) const override;

private:
    // With neither flag set only the diagonals are hit; with both, the rays go in all eight
    // directions.
    Flags<FlagLineDirection> line;
};

// Three diagonals each way.
class RemoveWideDiagonalCrossAbility : public RemoveDiagonalCrossAbility {
public:
    using RemoveDiagonalCrossAbility::RemoveDiagonalCrossAbility;

    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveWideDiagonalCrossAbility>(*this); }

protected:
    // Also pushes the centre and those of its four neighbours that exist.
    void AddTiles(const PlayGameController& controller, Tile& center,
                  std::vector<Tile*>& tiles) const override;
};

// The four neighbours, whatever stands there. The kind tells the view who fired it.
class RemoveSameAdjacentPieceAbility : public RayHitAbility {
public:
    explicit RemoveSameAdjacentPieceAbility(board::EntityIndex entityIndex) : entityIndex(entityIndex) {}

    board::EntityIndex EntityIndex() const { return entityIndex; }
    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveSameAdjacentPieceAbility>(*this); }

protected:
    // Takes the same tiles as RemoveShortCrossAbility, but accepts a merge too and then works from
    // its first tile.
    void AddTiles(const PlayGameController& controller, Tile& center,
                  std::vector<Tile*>& tiles) const override;

private:
    // Kept for EntityIndex() alone; AddTiles does not filter by it, in spite of the class name.
    board::EntityIndex entityIndex;
};

// The four neighbours.
class RemoveShortCrossAbility : public RayHitAbility {
public:
    explicit RemoveShortCrossAbility(bool hasFlyAbility) : hasFlyAbility(hasFlyAbility) {}

    // For the view.
    bool HasFlyAbility() const { return hasFlyAbility; }
    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveShortCrossAbility>(*this); }

protected:
    void AddTiles(const PlayGameController& controller, Tile& center,
                  std::vector<Tile*>& tiles) const override;
    // Given the three targets of a merge, the ability yields no tile list at all.
    bool NeedsSingleTarget() const override { return true; }

private:
    bool hasFlyAbility;
};

// Two tiles along each diagonal.
class RemoveShortDiagonalAbility : public RayHitAbility {
public:
    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveShortDiagonalAbility>(*this); }

protected:
    void AddTiles(const PlayGameController& controller, Tile& center,
                  std::vector<Tile*>& tiles) const override;
    // As with the short cross, it takes exactly one target or gives no list.
    bool NeedsSingleTarget() const override { return true; }
};

}  // namespace board
