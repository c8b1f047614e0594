/*
 * Removes the rainbow, picks one colour from the pieces that beams can reach, and sends a beam to
 * each tile of that colour. The pieces aimed at are remembered, so a landing beam can tell them
 * from newcomers. The rainbow's own tile is activated last, after its lock is released, with
 * either a hit or a splash on its neighbours.
 */
#include "board/abilities/rainbow/rainbow_random_ability.h"

#include "board/abilities/ability_effect.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/rules/editor_logger.h"

#include <algorithm>

namespace board {

engine::Task<> RainbowRandomAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    Tile& start = *targets[0];
    SetTileOnActivated(start);
    start.DestroyEntity(Layer::PIECE);
    MergeSpread(start.CanInfectSpread());
    const std::vector<Tile*> affected = GetAffectedTiles(controller);
    if (affected.empty()) {
        EditorLogger::LogWarning("<color=yellow>Cannot found valid tiles</color>");
        co_return;
    }
    // These pointers are only compared, never followed, so it does no harm if a piece has gone by
    // the time a beam lands.
    std::vector<const Entity*> aimedAt;
    std::ranges::transform(affected, std::back_inserter(aimedAt), &Tile::Piece);
    const auto land = [&, this](Tile& tile) {
        // A match may have set the rainbow off and made its new piece in the meantime, which stays.
        const Entity* const standing = tile.Piece();
        // An empty tile is still activated. The piece is looked up among all those aimed at, so
        // one that has moved from one target tile to another is hit as well.
        if (!standing || std::ranges::count(aimedAt, standing) > 0) Activate(controller, tile);
    };
    // The beams start here: nothing falls into the tile before the last one has landed.
    TileLock startLock(start, TileLock::Kind::Drop);
    // Only a reference to land is passed on. It stays valid because this frame lives until the
    // wait has ended.
    engine::Task<> shown =
        ShowAbility(controller, *this, targets, affected, TileLock::Kind::Drop, std::cref(land));
    co_await shown;
    startLock.Release();
    if (controller.View()) Activate(controller, start);
}

bool RainbowRandomAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return CanFireFrom(controller, targets) &&
           std::ranges::any_of(controller.PlayingTiles(),
                               [this](const Tile* tile) { return CanAffectTile(*tile); });
}

bool RainbowRandomAbility::CanAffectTile(const Tile& tile) const {
    return !tile.PreventMatch() && !tile.IsLockedRainbow() && tile.Piece() &&
           tile.Piece()->GetColor().IsRealColor();
}

ColorIndex RainbowRandomAbility::PickColor(std::span<Tile* const> matchableTiles,
                                           PlayGameController& controller) const {
    // Draws a tile rather than a colour, which weights the colours: with six red tiles and two
    // blue ones, red comes up six times in eight. The list must not be empty.
    const int choice = controller.Random().Next(0, static_cast<int>(matchableTiles.size()));
    return matchableTiles[static_cast<size_t>(choice)]->Piece()->GetColor();
}

std::vector<Tile*> RainbowRandomAbility::GetAffectedTiles(PlayGameController& controller) const {
    std::vector<Tile*> tiles;
    std::ranges::copy_if(controller.PlayingTiles(), std::back_inserter(tiles),
                         [this](const Tile* tile) { return CanAffectTile(*tile); });
    if (tiles.empty()) return tiles;
    const ColorIndex color = PickColor(tiles, controller);
    // A given colour may match none of the tiles, and then the result is empty although the board
    // has reachable pieces. The tiles left keep their board order.
    std::erase_if(tiles, [&](const Tile* tile) { return tile->Piece()->GetColor() != color; });
    return tiles;
}

void RainbowRandomAbility::Activate(PlayGameController& controller, Tile& tile) {
    // TileOnActivated is set at the start of Run, so the splash can only happen on the rainbow's
    // own tile; the others get a plain hit.
    if (SplashOnActivatedTile() && &tile == TileOnActivated()) {
        PlayTileExtension::SendSplashHit(tile, controller, HitType::RAINBOW, tile.Piece(), this);
    } else {
        PlayTileExtension::Hit(tile, controller, HitType::RAINBOW, this, HasSpread());
    }
}

}  // namespace board
