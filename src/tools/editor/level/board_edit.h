#pragma once

#include "board/level/convert/level_data.h"

#include <functional>
#include <map>
#include <memory>
#include <vector>

namespace tools {

class EditGameController;

// One step of the undo history. An edit reaches further than its tile (a large piece, a group, a path), so
// undoing puts back all tiles that really became different, as a file would hold them. Redoing makes the edit
// once more, as the board may have changed since it was undone. The history must be reset before the
// controller goes.
class BoardEdit {
public:
    // It is made again at each redo, when the tiles are others: so it finds them by their place.
    using Change = std::function<void()>;
    enum class WhenIdle { Remembered, Forgotten };

    // Makes the change; `onChanged` is called now and at each undo and redo.
    static std::shared_ptr<BoardEdit> Record(EditGameController& controller, Change change,
                                             std::function<void()> onChanged,
                                             WhenIdle whenIdle = WhenIdle::Remembered);
    // Makes one more change that is undone together with this step, unless the step has been undone.
    void Extend(Change change);

private:
    explicit BoardEdit(EditGameController& controller) : controller(controller) {}
    void Make(const Change& change);
    void Undo();
    void Redo();

    EditGameController& controller;
    std::vector<Change> changes;
    std::map<size_t, board::TileData> before;
    bool isMade = true;
};

}  // namespace tools
