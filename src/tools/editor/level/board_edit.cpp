#include "tools/editor/level/board_edit.h"

#include "foundation/scene/revokel_helper.h"
#include "tools/editor/level/edit_game_controller.h"

#include <map>

namespace tools {
namespace {

using TilesByIndex = std::map<size_t, board::TileData>;

void PutBack(EditGameController& controller, const TilesByIndex& tiles) {
    EditGameController::StoredTiles all = controller.SaveTiles();
    for (const auto& [index, tile] : tiles)
        all.at(index) = tile;
    controller.ReplaceTiles(std::move(all));
}

}  // namespace

void RecordEdit(EditGameController& controller, const std::function<void()>& edit,
                std::function<void()> onChanged, IdleEdit whenNothingChanged) {
    const EditGameController::StoredTiles wholeBefore = controller.SaveTiles();
    try {
        edit();
    } catch (...) {
        controller.ReplaceTiles(wholeBefore);
        throw;
    }
    const EditGameController::StoredTiles wholeAfter = controller.SaveTiles();
    TilesByIndex before, after;
    for (size_t index = 0; index < wholeBefore.size(); ++index) {
        if (wholeBefore[index] == wholeAfter[index]) continue;
        before[index] = *wholeBefore[index];
        after[index] = *wholeAfter[index];
    }
    if (before.empty() && whenNothingChanged == IdleEdit::Forgotten) return;

    const auto isMade = std::make_shared<bool>(true);
    const auto goTo = [&controller, onChanged, isMade](TilesByIndex tiles, bool made) {
        return [=, &controller] {
            if (std::exchange(*isMade, made) != made) PutBack(controller, tiles);
            onChanged();
        };
    };
    foundation::RevokelHelper::Do(
        {.redo = goTo(std::move(after), true), .undo = goTo(std::move(before), false)});
}

}  // namespace tools
