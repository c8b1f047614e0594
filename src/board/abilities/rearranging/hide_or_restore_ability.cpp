/*
 * Hides or restores the entities of the stored tiles in the model first, then returns a task that
 * covers only the view's part. Run is no coroutine, so the first loop is done by the time the
 * caller gets the task.
 */
#include "board/abilities/rearranging/hide_or_restore_ability.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"

namespace board {

engine::Task<> HideOrRestoreAbility::Run(PlayGameController& controller, std::span<Tile* const>) {
    const std::vector<Tile*> tiles = targetTiles.On(controller);
    const bool isHide = action == Action::Hide;
    for (Tile* tile : tiles) {
        if (isHide) {
            tile->HideEntities();
        } else {
            tile->RestoreEntities(controller);
        }
        tile->SetChecked(true);
    }
    IPlayGameView* const view = controller.View();
    // Without a view there is nothing to wait for, so the task is empty.
    if (!view) return {};
    TaskGroup shown;
    for (Tile* tile : tiles) {
        shown.Add(LockWhile(*tile, TileLock::Kind::Full, [&] {
            return isHide ? view->OnHideEntities(*tile, reason) : view->OnRestoreHideEntities(*tile, reason);
        }));
    }
    return shown.End();
}

}  // namespace board
