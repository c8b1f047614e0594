/*
 * Sets the lock's rules and its editing by mouse: a drag gives its rectangle, and the wheel with a
 * key changes its durability or order.
 */
#include "board/entities/collectors/collect_color_lock.h"

namespace board {

CollectColorLock::CollectColorLock(int durability, ColorIndex color)
    : EntityKind(EntityIndex::COLLECT_COLOR_LOCK, Layer::LOCK, durability, color, 1, 1) {
    Answer({Rule::PreventMove, Rule::PreventSplashHit, Rule::PreventSingleTouch, Rule::PreventShuffle,
            Rule::PreventGrow, Rule::PreventPropagate, Rule::PreventClimberChange},
           true);
}

void CollectColorLock::DragFinished(GameController& controller, std::span<Tile* const> tiles) {
    if (tiles.empty()) return;
    Tile* start = tiles.front();
    const Tile* end = start;
    for (Tile* tile : tiles) {
        // Looks for the two opposite corners, whichever way the drag went. Tiles from (2, 1) to
        // (4, 2) give a width of 3 and a height of 2.
        if (tile->X() <= start->X() && tile->Y() <= start->Y()) start = tile;
        if (tile->X() >= end->X() && tile->Y() >= end->Y()) end = tile;
    }
    SetWidth(end->X() - start->X() + 1);
    SetHeight(end->Y() - start->Y() + 1);
    // Named through the base, since the lock's own Apply does nothing.
    EntityWithRect::Apply(controller, start);
}

bool CollectColorLock::OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                                int keyCode) {
    if (keyCode == 'x') SetTargetDurability(controller, tile, scrollAmount);
    if (keyCode == 'w') SetTargetOrder(controller, tile, scrollAmount);
    return keyCode == 'x' || keyCode == 'w';
}

}  // namespace board
