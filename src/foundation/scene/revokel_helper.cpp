/*
 * Moves edits between two shared stacks: Do adds a command to the first, Undo carries its last one
 * to the second, and Redo carries it back. Both ways run through Move, told which stacks and which
 * action to use.
 */
#include "foundation/scene/revokel_helper.h"

#include "engine/scene/scene.h"
#include "foundation/diagnostics/singleton.h"

#include <utility>
#include <vector>

namespace foundation {
namespace {

// The newest command last.
struct History : Singleton<History> {
    std::vector<Command> done;
    std::vector<Command> undone;
};

void Move(std::vector<Command>& from, std::vector<Command>& to, std::function<void()> Command::*action) {
    if (from.empty()) return;
    Command command = std::move(from.back());
    from.pop_back();
    // Only the local holds the command here, so an action that throws takes it along and neither
    // stack gets it.
    if (command.*action) (command.*action)();
    to.push_back(std::move(command));
}

}  // namespace

void RevokelHelper::Do(Command command) {
    // First into the history, so that an edit that fails half-way can still be taken back.
    const std::function<void()> redo = command.redo;
    // This move empties command, hence the copy of redo above. The copy also stays valid if redo
    // itself changes the history.
    History::Instance().done.push_back(std::move(command));
    if (redo) redo();
}

void RevokelHelper::Undo() {
    if (engine::Scene::HasCurrent() && engine::Scene::Current().Input().IsKeyHeld("Left Shift")) return;
    Move(History::Instance().done, History::Instance().undone, &Command::undo);
}

void RevokelHelper::Redo() {
    Move(History::Instance().undone, History::Instance().done, &Command::redo);
}

void RevokelHelper::Reset() {
    History::Instance().done.clear();
    History::Instance().undone.clear();
}

const std::vector<Command>& RevokelHelper::DoStack() {
    return History::Instance().done;
}

const std::vector<Command>& RevokelHelper::UndoStack() {
    return History::Instance().undone;
}

}  // namespace foundation
