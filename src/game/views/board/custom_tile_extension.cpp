/*
 * Times the push that an explosion gives to the tiles around it. DoShockWaveMove waits for the
 * wave, locks the tile and then runs Nudge, which leaves the motion to the tile's view; Nudge by
 * itself neither waits nor locks.
 */
#include "game/views/board/custom_tile_extension.h"

#include "board/model/grid/tile_lock.h"
#include "board/view/play_game_view.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/views/board/custom_tile_view.h"

#include <algorithm>
#include <cstdlib>

namespace game::CustomTileExtension {

namespace {

// Steps along rows and columns, so a diagonal neighbour is 2 away.
int Distance(const board::Tile& a, const board::Tile& b) {
    return std::abs(a.X() - b.X()) + std::abs(a.Y() - b.Y());
}

}  // namespace

engine::Task<> DelayFromDistance(board::Tile& tile, board::Tile& originTile) {
    co_await engine::Delay(Distance(tile, originTile) * 0.05);
}

engine::Task<> DoShockWaveMove(board::Tile& tile, board::PlayGameView& view, board::Tile* originTile,
                               int distanceOffset, float strengthMultiplier) {
    if (!originTile || tile.IsLocked() || !tile.CanMove()) co_return;
    const GameParametersManager& parameters = GameParametersManager::Instance();
    const double secondsPerTile = parameters.shockWaveDuration * parameters.shockWaveTransmissionTiming;
    // With an offset of 2, a tile at distance 5 waits for three steps, and one at distance 1
    // starts at once instead of getting a negative delay.
    co_await engine::Delay(secondsPerTile * std::max(0, Distance(tile, *originTile) - distanceOffset));

    // Taken only after the wait, so pieces can still fall while the wave is on its way. It's held
    // until the push has ended.
    const board::TileLock lock(tile, board::TileLock::Kind::Drop);
    co_await Nudge(tile, view, *originTile, strengthMultiplier);
}

engine::Task<> Nudge(board::Tile& tile, board::PlayGameView& view, const board::Tile& originTile,
                     float strengthMultiplier) {
    auto* const tileView = dynamic_cast<CustomTileView*>(view.GetTileView(tile));
    const board::TileView* const originView = view.GetTileView(originTile);
    if (!tileView || !originView) co_return;
    co_await tileView->AnimateShockWave(strengthMultiplier, originView->Object().WorldPosition());
}

}  // namespace game::CustomTileExtension
