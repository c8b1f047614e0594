#include "tools/editor/level/board_edit.h"

#include "foundation/scene/revokel_helper.h"
#include "tools/editor/level/edit_game_controller.h"

namespace tools {

std::shared_ptr<BoardEdit> BoardEdit::Record(EditGameController& controller, const Change& change,
                                             std::function<void()> onChanged, WhenIdle whenIdle) {
    const std::shared_ptr<BoardEdit> edit(new BoardEdit(controller));
    edit->Extend(change);
    if (edit->before.empty() && whenIdle == WhenIdle::Forgotten) return edit;
    const auto goingTo = [&](const TilesByIndex& tiles) {
        return [edit, onChanged, &tiles] {
            edit->GoTo(tiles);
            onChanged();
        };
    };
    foundation::RevokelHelper::Do({.redo = goingTo(edit->after), .undo = goingTo(edit->before)});
    return edit;
}

void BoardEdit::Extend(const Change& change) {
    if (current != &after) return;
    const EditGameController::StoredTiles was = controller.SaveTiles();
    try {
        change();
    } catch (...) {
        controller.ReplaceTiles(was);
        throw;
    }
    const EditGameController::StoredTiles is = controller.SaveTiles();
    for (size_t index = 0; index < was.size(); ++index) {
        if (was[index] == is[index]) continue;
        before.emplace(index, *was[index]);
        after[index] = *is[index];
    }
}

void BoardEdit::GoTo(const TilesByIndex& tiles) {
    if (current == &tiles) return;
    EditGameController::StoredTiles all = controller.SaveTiles();
    for (const auto& [index, tile] : tiles)
        all.at(index) = tile;
    controller.ReplaceTiles(std::move(all));
    current = &tiles;
}

}  // namespace tools
