/*
 * Sets up portals and edits their index and direction from wheel input. An edit writes the
 * parameter record first and then reports the tile as changed.
 */
#include "board/entities/paths/portals.h"

#include "board/entities/editor_wheel.h"
#include "board/model/controller/game_controller.h"

namespace board {

Portal::Portal(EntityIndex index, board::Layer layer, board::Direction direction, int targetIndex)
    : EntityWithParameter(index, layer) {
    // Written without a check, which relies on the base constructor having made the record.
    parameter->direction = direction;
    parameter->targetIndex = targetIndex;
    Answer({Rule::CanMove, Rule::CanMoveOnConveyor, Rule::PreventSendSplashHit, Rule::CanDestroy}, false);
}

bool Portal::OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount, int keyCode) {
    if (keyCode == 'q') SetDirection(controller, tile, scrollAmount);
    if (keyCode == 'p') SetTargetIndex(controller, tile, scrollAmount);
    return keyCode == 'q' || keyCode == 'p';
}

void Portal::SetTargetIndex(GameController& controller, Tile& tile, int scrollAmount) {
    // The overload with one argument stores the index; it is virtual, so a derived portal can
    // change how.
    SetTargetIndex(AddScroll(TargetIndex(), scrollAmount, 0));
    controller.OnChangeEntity(tile, *this);
}

void Portal::SetDirection(GameController& controller, Tile& tile, int scrollAmount) {
    Record().direction = TurnByWheel(Direction(), scrollAmount);
    controller.OnChangeEntity(tile, *this);
}

bool ReverseGravityPortal::OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                                    int keyCode) {
    // The base handling is not called, so the wheel changes the index alone and the direction
    // stays.
    if (keyCode == 'v') SetTargetIndex(controller, tile, scrollAmount);
    return keyCode == 'v';
}

}  // namespace board
