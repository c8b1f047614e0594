/*
 * Works out where pieces fall to and come from, and from that whether a tile is at rest or can
 * still be fed. Loading fills fixed lists of tiles; the first request after that turns them and
 * the gravity directions into cached lists that respect reverse-gravity panels. IsStable walks the
 * cached lists downstream, CanDropFromGravityRiseDirection upstream. The loading passes must be
 * complete first, since the checks behind the cached lists read the fixed lists of other tiles.
 */
#include "board/model/controller/game_controller.h"
#include "board/model/grid/rect.h"
#include "board/model/grid/tile.h"

namespace board {
namespace {

// A portal keeps the way of its tile, whatever panel lies there.
bool LetsPiecesRise(const Tile& tile) {
    return tile.IsReverseGravity() && !tile.HasLayer(Layer::PORTAL);
}

}  // namespace

bool Tile::IsRightBeforeReverseGravity() const {
    const std::span<Tile* const> neighbours = AdjacentTiles();
    return !IsReverseGravity() && std::any_of(neighbours.begin(), neighbours.end(),
                                              [](const Tile* tile) { return tile->IsReverseGravity(); });
}

// Two tiles never drop into each other.
bool Tile::CanRiseToOtherWithoutCheckCanDrop(const Tile& toTile) const {
    // Reads the fixed lists, not the cached gravity lists, because those are built through this
    // very check. If A drops into B, going from B to A fails, since A's list holds B.
    const std::span<Tile* const> back =
        toTile.IsReverseGravity() ? toTile.riseDirectionTiles : toTile.dropDirectionTiles;
    return std::find(back.begin(), back.end(), this) == back.end();
}

bool Tile::CanDroppedFromOther(const Tile& fromTile) const {
    return fromTile.CanDrop() && CanDropped() && fromTile.CanRiseToOtherWithoutCheckCanDrop(*this);
}

// Where reverse gravity ends above the floor, the two tiles would pass a piece up and down for ever.
bool Tile::IsDrainedBy(const Tile& neighbour) const {
    // A reversed neighbour above this tile with drop direction DOWN has DOWN as its gravity rise
    // direction: it draws its pieces from this tile, so it cannot be a source for it.
    return neighbour.IsReverseGravity() && !IsReverseGravity() &&
           neighbour.GravityRiseDirections().Contains(neighbour.GetDirection(*this));
}

std::span<Tile*> Tile::Keep(std::span<Tile* const> found) const {
    const std::span<Tile*> kept = controller->Arena().MakeArray<Tile*>(found.size());
    std::copy(found.begin(), found.end(), kept.begin());
    return kept;
}

std::vector<Tile*> Tile::GetGravityDirectionTiles() const {
    if (HasLayer(Layer::PORTAL)) return {dropDirectionTiles.begin(), dropDirectionTiles.end()};
    std::vector<Tile*> found;
    for (const Direction direction : GravityDirections()) {
        Tile* const tile = Neighbor(direction);
        if (tile && tile->CanDroppedFromOther(*this)) found.push_back(tile);
    }
    return found;
}

std::vector<Tile*> Tile::GetGravityRiseDirectionTiles() const {
    std::vector<Tile*> found;
    if (HasLayer(Layer::PORTAL)) {
        found.assign(riseDirectionTiles.begin(), riseDirectionTiles.end());
    } else {
        for (const Direction direction : GravityRiseDirections()) {
            Tile* const tile = Neighbor(direction);
            if (tile && tile->CanRiseToOther(*this) && !IsDrainedBy(*tile)) found.push_back(tile);
        }
    }
    // Nothing falls out of a tile on which pieces rise: it would take the piece back, for ever.
    if (!LetsPiecesRise(*this)) std::erase_if(found, [](const Tile* tile) { return LetsPiecesRise(*tile); });
    return found;
}

std::span<Tile* const> Tile::GravityDirectionTiles() const {
    // The flag is kept apart from the list because an empty list is a valid answer, which would
    // otherwise be worked out again on each call.
    if (!knowsGravityDirectionTiles) {
        knowsGravityDirectionTiles = true;
        gravityDirectionTiles = Keep(GetGravityDirectionTiles());
    }
    return gravityDirectionTiles;
}

std::span<Tile* const> Tile::GravityRiseDirectionTiles() const {
    if (!knowsGravityRiseDirectionTiles) {
        knowsGravityRiseDirectionTiles = true;
        gravityRiseDirectionTiles = Keep(GetGravityRiseDirectionTiles());
    }
    return gravityRiseDirectionTiles;
}

std::vector<Tile*> Tile::GravityRiseDirectionTilesExceptPortal() const {
    std::vector<Tile*> tiles = IsReverseGravity() ? controller->GetDropDirectionTilesExceptPortal(*this)
                                                  : controller->GetRiseDirectionTilesExceptPortal(*this);
    std::erase_if(tiles, [&](const Tile* tile) { return !tile->CanRiseToOtherWithoutCheckCanDrop(*this); });
    return tiles;
}

std::vector<Tile*> Tile::DropDirectionTilesInARow() const {
    return controller->GetDropDirectionTilesInARow(*this);
}

std::vector<Tile*> Tile::DropFromSideDirectionTiles() const {
    std::vector<Tile*> tiles;
    for (const Direction direction : GravityDirections()) {
        if (!IsOrthogonal(direction)) continue;
        // Neighbours outside the board stay in as null to keep the pairs aligned: DOWN, then LEFT,
        // give four entries, the last two for LEFT. Callers must check each entry.
        tiles.push_back(Neighbor(NextClockwise(direction)));
        tiles.push_back(Neighbor(NextCounterclockwise(direction)));
    }
    return tiles;
}

void Tile::CalculateDropDirectionTiles() {
    std::vector<Tile*> tiles = controller->GetDropDirectionTiles(*this);
    std::erase_if(tiles, [](const Tile* tile) { return !tile->CanDropped(); });
    dropDirectionTiles = Keep(tiles);
}

void Tile::CalculateRiseDirections() {
    riseDirections = {};
    for (const Tile* tile : AdjacentTiles()) {
        // Two neighbours that drop into each other get no rise direction between them, so neither
        // counts as the other's source.
        const bool isBelow = std::any_of(dropDirections.begin(), dropDirections.end(),
                                         [&](Direction direction) { return Neighbor(direction) == tile; });
        if (isBelow) continue;
        for (const Direction direction : tile->dropDirections) {
            if (tile->Neighbor(direction) == this) riseDirections.Add(Opposite(direction));
        }
    }
}

void Tile::CalculateRiseDirectionTiles() {
    std::vector<Tile*> tiles = controller->GetRiseDirectionTiles(*this);
    std::erase_if(tiles, [](const Tile* tile) { return !tile->CanDrop(); });
    riseDirectionTiles = Keep(tiles);
    // The cached gravity lists derive from the fixed ones, so any built before this pass are
    // stale.
    knowsGravityDirectionTiles = knowsGravityRiseDirectionTiles = false;
    ++controller->gravityChanges;
}

bool Tile::IsStable() const {
    TileSet visited;
    return IsStable(visited);
}

// Drop directions and portals of a level may form a ring: a tile that was visited counts as blocked.
bool Tile::IsStable(TileSet& visited) const {
    if (IsLocked() || CanPlacePiece()) return false;
    if (!CanMove()) return true;
    for (Tile* below : GravityDirectionTiles()) {
        // The visited test stands last: a tile shut off from here by a wall stays unmarked and can
        // still be reached from another side.
        if (WallChecker::HasWall(*this, *below) || !RectChecker::HasSpace(*controller, *below, *this) ||
            !visited.Add(*below)) {
            continue;
        }
        if (!below->IsStable(visited)) return false;
    }
    return true;
}

bool Tile::CanDropFromGravityRiseDirection() const {
    TileSet visited;
    return CanDropFromGravityRiseDirection(visited);
}

bool Tile::CanDropFromGravityRiseDirection(TileSet& visited) const {
    if (IsLocked()) return true;
    // An occupied tile that neither accepts a piece nor lets one through settles the answer by
    // itself. Otherwise the tiles upstream decide, and with no open way left the answer is false.
    if (!entities.empty() && !CanPlacePiece() && !CanPassThrough()) return HasCreator() || CanMove();
    for (Tile* above : GravityRiseDirectionTiles()) {
        if (WallChecker::HasWall(*this, *above) || !RectChecker::HasSpace(*controller, *above, *this) ||
            !visited.Add(*above)) {
            continue;
        }
        if (above->CanDropFromGravityRiseDirection(visited)) return true;
    }
    return false;
}

Tile* Tile::SelectDropFromTile(std::span<Tile* const> candidates) const {
    // A lone candidate must be taken here, even if it fed the tile last, because the search below
    // would skip it. With A and B the choice alternates as long as the caller records it; an empty
    // list gives null.
    if (candidates.size() == 1) return candidates.front();
    const auto other = std::find_if(candidates.begin(), candidates.end(),
                                    [&](const Tile* tile) { return tile != lastDropFromTile; });
    return other == candidates.end() ? nullptr : *other;
}

}  // namespace board
