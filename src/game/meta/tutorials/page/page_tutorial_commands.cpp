/*
 * Turns the rows of a page tutorial's script into calls on its view roots. Execute, shared by the
 * commands, runs the Play of the one named in the row, which resets some roots, finds the one it
 * needs and hands it the row's values. The commands keep no state, so one instance of each serves
 * all rows.
 */
#include "game/meta/tutorials/page/page_tutorial_commands.h"

#include "foundation/diagnostics/debugger.h"
#include "game/meta/tutorials/dialogue/dialogue_manager.h"
#include "game/meta/tutorials/dialogue/dialogue_object_handler.h"
#include "game/meta/tutorials/page/page_tutorial_roots.h"

#include <fmt/format.h>

namespace game::page_tutorial {
namespace {

using dialogue::Dialogue;
using dialogue::IDialogueObjectHandler;
using engine::Task;

class PageCommand : public dialogue::IDialogueCommand {
public:
    Task<> Execute(dialogue::DialogueManager& manager, IDialogueObjectHandler& handler, const Dialogue& row,
                   engine::CancellationToken) const final {
        try {
            // Awaited inside the try, so that it covers both a failed lookup of a root and an
            // error that comes later, while a mask is being placed.
            co_await Play(handler, row);
        } catch (const std::exception& error) {
            foundation::Debugger::Warning(
                fmt::format(R"({}, "{}": {})", manager.NameOfCurrentRow(), row.command, error.what()));
        }
    }

private:
    virtual Task<> Play(IDialogueObjectHandler& handler, const Dialogue& row) const = 0;
};

class TutorialCommand final : public PageCommand {
    Task<> Play(IDialogueObjectHandler& handler, const Dialogue& row) const override {
        // Resets box, mask and hand together, so a step's mask and hand rows have to come after
        // this one. It is also all that "TutorialHide" needs.
        handler.InitObjectRoots<TutorialObjectRoot, TutorialMaskObjectRoot, TutorialHandObjectRoot>();
        if (row.Value(0) == "TutorialHide") return {};
        // The values are the root's name, then position, sentence and the switch for the done
        // button.
        handler.RequireObjectRoot<TutorialObjectRoot>(row.Value(0), "Tutorial_1")
            .SetTutorial(row.Value(1), row.Value(2), row.Value(3));
        return {};
    }
};

class TutorialSetMaskCommand final : public PageCommand {
    Task<> Play(IDialogueObjectHandler& handler, const Dialogue& row) const override {
        // Resets the mask alone, so the box of the step stays. The task of SetMask is passed on,
        // and Execute waits until the mask is in place.
        handler.InitObjectRoots<TutorialMaskObjectRoot>();
        return handler.RequireObjectRoot<TutorialMaskObjectRoot>(row.Value(0), "Mask_1")
            .SetMask(row.Value(1));
    }
};

class TutorialSetHandCommand final : public PageCommand {
    Task<> Play(IDialogueObjectHandler& handler, const Dialogue& row) const override {
        handler.InitObjectRoots<TutorialHandObjectRoot>();
        handler.RequireObjectRoot<TutorialHandObjectRoot>(row.Value(0), "Hand_1")
            .SetHand(row.Value(1), row.Value(2));
        return {};
    }
};

}  // namespace

dialogue::CommandList PageCommands() {
    return {{"TutorialCommand", std::make_shared<TutorialCommand>()},
            {"TutorialSetMaskCommand", std::make_shared<TutorialSetMaskCommand>()},
            {"TutorialSetHandCommand", std::make_shared<TutorialSetHandCommand>()}};
}

}  // namespace game::page_tutorial
