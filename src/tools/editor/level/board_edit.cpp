/*
 * Makes an edit on the board and finds out what it did by comparing the stored tiles from before
 * and after. Undoing writes the differing tiles back, redoing runs the recorded changes again. The
 * history's callbacks share ownership of the edit, and isMade keeps either step from being done
 * twice in a row.
 */
#include "tools/editor/level/board_edit.h"

#include "foundation/scene/revokel_helper.h"
#include "tools/editor/level/edit_game_controller.h"

#include <utility>

namespace tools {

std::shared_ptr<BoardEdit> BoardEdit::Record(EditGameController& controller, Change change,
                                             std::function<void()> onChanged, WhenIdle whenIdle) {
    const std::shared_ptr<BoardEdit> edit(new BoardEdit(controller));
    edit->Extend(std::move(change));
    // An idle edit that is to be forgotten never reaches the history, and onChanged isn't called
    // for it.
    if (edit->before.empty() && whenIdle == WhenIdle::Forgotten) return edit;
    const auto telling = [&](void (BoardEdit::*step)()) {
        return [edit, onChanged, step] {
            (*edit.*step)();
            onChanged();
        };
    };
    foundation::RevokelHelper::Do({.redo = telling(&BoardEdit::Redo), .undo = telling(&BoardEdit::Undo)});
    return edit;
}

void BoardEdit::Extend(Change change) {
    if (!isMade) return;
    Make(change);
    // Added only once it has succeeded, so a redo doesn't repeat a change that threw.
    changes.push_back(std::move(change));
}

void BoardEdit::Make(const Change& change) {
    const EditGameController::StoredTiles was = controller.SaveTiles();
    try {
        change();
    } catch (...) {
        controller.ReplaceTiles(was);
        throw;
    }
    const EditGameController::StoredTiles is = controller.SaveTiles();
    for (size_t index = 0; index < was.size(); ++index) {
        // The first value for an index stays: if tile 5 goes from A to B and an extension makes it
        // C, undoing restores A.
        if (was[index] != is[index]) before.emplace(index, *was[index]);
    }
}

void BoardEdit::Undo() {
    if (!std::exchange(isMade, false)) return;
    EditGameController::StoredTiles all = controller.SaveTiles();
    for (const auto& [index, tile] : before)
        all.at(index) = tile;
    controller.ReplaceTiles(std::move(all));
}

void BoardEdit::Redo() {
    if (std::exchange(isMade, true)) return;
    // The values of the earlier run must go first, as emplace wouldn't replace them.
    before.clear();
    for (const Change& change : changes)
        Make(change);
}

}  // namespace tools
