#pragma once

#include "board/model/controller/game_view.h"
#include "board/model/grid/tile_lock.h"

#include <optional>
#include <vector>

namespace board {

class Ability;
class PlayGameController;

// One lock for each tile of the list, also for one that it names twice.
std::vector<TileLock> LockTiles(std::span<Tile* const> tiles, TileLock::Kind kind);

// Shows an ability and acts on each affected tile when the effect reaches it, which it is locked against
// until then. Without a view that is at once and nothing is locked.
//
// A tile is acted on as often as it is listed, however often the view names it. What the view has not reached
// when its effect ends comes then, so that no hit is lost.
engine::Task<> ShowAbility(PlayGameController& controller, Ability& ability, std::span<Tile* const> targets,
                           std::span<Tile* const> affectedTiles, std::optional<TileLock::Kind> lock,
                           TileCallback act);

// Starts an effect, giving it what to call for each tile that it reaches.
using ShowEffect = std::function<engine::Task<>(TileCallback)>;
// As ShowAbility, for any effect.
engine::Task<> ActWhenReached(std::span<Tile* const> tiles, std::optional<TileLock::Kind> lock,
                              TileCallback act, const ShowEffect& show);

// The stages of an ability that brings a view of its own. Without that view, or without the play's, each has
// ended when it returns.
namespace OwnView {

// As ShowAbility, with full locks.
engine::Task<> Prepare(PlayGameController& controller, Ability& ability, std::span<Tile* const> targets,
                       std::span<Tile* const> affectedTiles, TileCallback act);
engine::Task<> Run(PlayGameController& controller, Ability& ability, std::span<Tile* const> targets,
                   std::span<Tile* const> tiles);
engine::Task<> AfterRun(PlayGameController& controller, Ability& ability, std::span<Tile* const> targets,
                        std::span<Tile* const> tiles);

}  // namespace OwnView

}  // namespace board
