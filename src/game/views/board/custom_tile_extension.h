#pragma once

#include "engine/core/tasks/task.h"

namespace board {
class PlayGameView;
class Tile;
}  // namespace board

namespace game::CustomTileExtension {

// Explosions spread from tile to tile: waits until one has come that far.
engine::Task<> DelayFromDistance(board::Tile& tile, board::Tile& originTile);

// Pushes what stands on the tile away from an explosion when its wave arrives there. The wave sets out
// `distanceOffset` tiles from the origin. Nothing falls into or out of the tile meanwhile.
engine::Task<> DoShockWaveMove(board::Tile& tile, board::PlayGameView& view, board::Tile* originTile,
                               int distanceOffset, float strengthMultiplier);

// Pushes only the picture, and lets the tile take taps.
engine::Task<> Nudge(board::Tile& tile, board::PlayGameView& view, const board::Tile& originTile,
                     float strengthMultiplier);

}  // namespace game::CustomTileExtension
