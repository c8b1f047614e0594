#pragma once

#include "board/level/convert/level_data.h"

#include <functional>
#include <map>
#include <memory>

namespace tools {

class EditGameController;

// One step of the undo history. An edit reaches further than its tile (a large piece, a group, a path), so a
// step holds the tiles that really became different, as a file would. The history must be reset before the
// controller goes.
class BoardEdit {
public:
    using Change = std::function<void()>;
    enum class WhenIdle { Remembered, Forgotten };

    // Makes the change; `onChanged` is called now and at each undo and redo.
    static std::shared_ptr<BoardEdit> Record(EditGameController& controller, const Change& change,
                                             std::function<void()> onChanged,
                                             WhenIdle whenIdle = WhenIdle::Remembered);
    // Makes one more change that is undone together with this step, unless the step has been undone.
    void Extend(const Change& change);

private:
    using TilesByIndex = std::map<size_t, board::TileData>;

    explicit BoardEdit(EditGameController& controller) : controller(controller) {}
    void GoTo(const TilesByIndex& tiles);

    EditGameController& controller;
    TilesByIndex before, after;
    const TilesByIndex* current = &after;
};

}  // namespace tools
