/*
 * Works out which tiles each area ability hits: all in play, a line, a range around a tile or a
 * rectangle, or the loose pieces of one colour. The overrides only build the list, mostly through
 * TileSearchUtility, and hit nothing themselves. Without a target each answers nullopt, which
 * callers can tell from an empty list, meaning that it fired but found no tile.
 */
#include "board/abilities/area_hit_abilities.h"

#include "board/abilities/tile_search_utility.h"
#include "board/model/controller/play_game_controller.h"

#include <fmt/format.h>

namespace board {

std::optional<std::vector<Tile*>> HitAllAbility::GetAffectedTiles(PlayGameController& controller,
                                                                  std::span<Tile* const> targets) const {
    if (targets.empty()) return std::nullopt;
    const std::span<Tile* const> playing = controller.PlayingTiles();
    // Copies the span, so that later changes to the controller's tiles do not alter the list.
    return std::vector<Tile*>(playing.begin(), playing.end());
}

std::optional<std::vector<Tile*>> RemoveLineAbility::GetAffectedTiles(PlayGameController& controller,
                                                                      std::span<Tile* const> targets) const {
    if (targets.empty()) return std::nullopt;
    std::vector<Tile*> tiles;
    // The centre goes in first, if at all; each direction of the line then adds to the same list.
    if (includeCenter) tiles.push_back(targets[0]);
    for (const Direction direction : TileSearchUtility::GetDirections(lineDirection))
        TileSearchUtility::FindAdjacentTile(controller, targets[0], direction, tiles);
    return tiles;
}

std::optional<std::vector<Tile*>> RemoveRhombusBombAbility::GetAffectedTiles(
    PlayGameController& controller, std::span<Tile* const> targets) const {
    if (targets.empty()) return std::nullopt;
    // The centre is hit whatever the range, since it is listed before the search starts.
    std::vector<Tile*> tiles{targets[0]};
    TileSearchUtility::FindTileWithRange(controller, targets[0], tiles, explosionRange, isRhombus);
    return tiles;
}

std::string RemoveRhombusBombAbility::ToString() const {
    return fmt::format("(RemoveRhombusBombAbility: {}, {})", explosionRange, isRhombus);
}

std::optional<std::vector<Tile*>> RemoveAroundAbility::GetAffectedTiles(
    PlayGameController& controller, std::span<Tile* const> targets) const {
    if (targets.empty()) return std::nullopt;
    std::vector<Tile*> tiles;
    // A width and height of 1 shrink the rectangle to the target tile itself, so the range counts
    // from that tile.
    TileSearchUtility::FindSquareTiles(controller, tiles, explosionRange, targets[0]->X(), targets[0]->Y(), 1,
                                       1, options);
    return tiles;
}

std::optional<std::vector<Tile*>> RemoveAroundRectAbility::GetAffectedTiles(
    PlayGameController& controller, std::span<Tile* const> targets) const {
    if (targets.empty()) return std::nullopt;
    std::vector<Tile*> tiles;
    // The target's position plays no part here: the rectangle comes from the fields alone.
    TileSearchUtility::FindSquareTiles(controller, tiles, explosionRange, centerX, centerY, width, height,
                                       options);
    return tiles;
}

bool HitSameColorAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return HitAbility::CanUseAbility(controller, targets) && targets[0]->Piece() &&
           targets[0]->Piece()->Has(Trait::Color);
}

std::optional<std::vector<Tile*>> HitSameColorAbility::GetAffectedTiles(
    PlayGameController& controller, std::span<Tile* const> targets) const {
    if (targets.empty()) return std::nullopt;
    std::vector<Tile*> tiles;
    for (Tile* tile : controller.PlayingTiles()) {
        const Entity* const piece = tile->Piece();
        const IColor* const colored = piece ? piece->As<IColor>() : nullptr;
        // A matching colour is not enough. The piece must also be destroyable and movable, must
        // not be a FILL_COLOR_PIECE, and its tile must not prevent moves. An empty tile drops out
        // at the first test, as it leaves the colour pointer null.
        if (colored && colored->Color() == Color() && piece->Index() != EntityIndex::FILL_COLOR_PIECE &&
            piece->Answers(Rule::CanDestroy) && piece->Answers(Rule::CanMove) && !tile->PreventMove()) {
            tiles.push_back(tile);
        }
    }
    return tiles;
}

}  // namespace board
