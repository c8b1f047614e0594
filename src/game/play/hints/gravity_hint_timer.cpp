/*
 * Shows from time to time which way the pieces fall, on boards where not every tile drops straight
 * down. UpdateTimer waits until the last hint is over and the interval has passed, then starts
 * ShowHint. That follows the way from each tile with a creator and sets an arrow on the visible
 * tiles along it, each a little later than the one before.
 */
#include "game/play/hints/gravity_hint_timer.h"

#include "board/model/grid/tile.h"
#include "board/view/play_game_view.h"
#include "engine/core/tasks/task_scope.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/views/board/custom_tile_extension.h"

#include <algorithm>
#include <set>

namespace game {
namespace {

using board::Direction;
using board::Tile;
using engine::Task;

constexpr double gravityHintInterval = 10;

bool FallsStraightDown(const Tile* tile) {
    return tile->DropDirections() == board::Directions{Direction::DOWN};
}

// Where a tile has several ways on, only the first is followed. Null marks the end of the way.
Tile* NextOnTheWay(const Tile& tile) {
    return tile.DropDirectionTiles().empty() ? nullptr : tile.DropDirectionTiles().front();
}

EffectHandler* CreateGravityArrow(const board::PlayGameView& view, const Tile& tile) {
    // With several directions the first of the set counts. A tile with none gets the same angle as
    // UP.
    const Direction direction =
        tile.DropDirections().empty() ? Direction::UP : *tile.DropDirections().begin();
    const float angle = direction == Direction::DOWN    ? 180
                        : direction == Direction::LEFT  ? 90
                        : direction == Direction::RIGHT ? -90
                                                        : 0;
    return EffectHandler::CreateEffect("GravityArrow", view.EffectParent(), view.GetTilePosition(tile),
                                       {0, 0, angle});
}

Task<> ShowGravityArrow(double delay, board::PlayGameView& view, Tile& tile, Tile& origin) {
    co_await engine::Delay(delay);
    // The holder keeps the arrow for as long as this task runs, through all the waits below.
    const EffectHolder arrow(CreateGravityArrow(view, tile));
    co_await engine::Delay(0.3);
    // Held tiles would refuse the player's tap.
    if (!tile.IsLocked() && tile.CanMove()) co_await CustomTileExtension::Nudge(tile, view, origin, 0.5f);
    co_await engine::Delay(1);
}

}  // namespace

void GravityHintTimer::Initialize() {
    showHint = {};
    disabled = false;
    // Starts with a whole interval on the count, the same amount that each hint takes off.
    elapsedTime = gravityHintInterval;
}

void GravityHintTimer::UpdateTimer(board::PlayGameController& controller, board::PlayGameView& view) {
    if (disabled || !showHint.IsDone() || !HasWaited(controller, gravityHintInterval)) return;
    // Subtracted rather than set to 0, so any time beyond the interval counts towards the next
    // hint.
    elapsedTime -= gravityHintInterval;
    // Looked at only when a hint is due. Once all tiles fall straight down, no hints come until
    // the next Initialize.
    disabled = std::ranges::all_of(controller.Tiles(), FallsStraightDown);
    if (!disabled) showHint = ShowHint(controller, view);
}

Task<> GravityHintTimer::ShowHint(board::PlayGameController& controller, board::PlayGameView& view) {
    std::vector<Task<>> arrows;
    // Also those outside the camera, where a way may run in a circle.
    std::set<const Tile*> passed;
    for (Tile* origin : controller.Tiles()) {
        if (!origin->HasCreator()) continue;
        double delay = 0;
        // A tile that was passed before ends the walk, which stops circles and also ways that join
        // an earlier one. Each step makes the old tile the origin of the next: from A by B to C, B
        // gets an arrow with origin A, and C one with origin B. The tile with the creator is not
        // marked by its own way.
        for (Tile* tile = NextOnTheWay(*origin); tile && passed.insert(tile).second;
             origin = std::exchange(tile, NextOnTheWay(*tile))) {
            // Skipped tiles add no delay, so the arrows that are seen follow each other without
            // gaps, but the walk goes on past them.
            if (!controller.IsInsideCurrentCamera(*tile) || !tile->Visible()) continue;
            arrows.push_back(ShowGravityArrow(delay, view, *tile, *origin));
            delay += 0.05;
        }
    }
    return engine::WaitAll(std::move(arrows));
}

}  // namespace game
