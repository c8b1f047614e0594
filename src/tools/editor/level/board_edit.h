#pragma once

#include <functional>

namespace tools {

class EditGameController;

enum class IdleEdit { Remembered, Forgotten };

// Makes an edit of the tiles and puts it into the undo history; `onChanged` is called now and at each undo
// and redo. An edit reaches further than its tile (a large piece, a group, a path), so the history holds what
// really became different, as a file would. It must be reset before the controller goes.
void RecordEdit(EditGameController& controller, const std::function<void()>& edit,
                std::function<void()> onChanged, IdleEdit whenNothingChanged = IdleEdit::Remembered);

}  // namespace tools
