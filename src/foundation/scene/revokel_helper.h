#pragma once

#include <functional>
#include <vector>

namespace foundation {

// An edit that can be taken back. Either action may be absent.
struct Command {
    std::function<void()> redo;
    std::function<void()> undo;
};

// The undo history of the level editor. What was taken back stays ready for Redo until it is redone, also
// after new edits.
class RevokelHelper {
public:
    // Makes the edit.
    static void Do(Command command);
    // Both do nothing when there is no such edit. An edit that fails on the way leaves the history. Undo also
    // does nothing while the left Shift key is held: its key with Shift means Redo.
    static void Undo();
    static void Redo();
    static void Reset();

    // What Undo and what Redo would work through, from the last on.
    static const std::vector<Command>& DoStack();
    static const std::vector<Command>& UndoStack();
};

}  // namespace foundation
