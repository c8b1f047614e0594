#pragma once

#include "engine/core/tasks/cancellation.h"
#include "engine/core/tasks/task.h"

#include <map>
#include <memory>
#include <string>

namespace game::dialogue {

struct Dialogue;
class DialogueManager;
class IDialogueObjectHandler;

// What a row of a script does. One object serves all scripts, so it keeps nothing.
class IDialogueCommand {
public:
    virtual ~IDialogueCommand() = default;
    // A tap cancels the token, which is no failure: the row ends as usual, only sooner.
    virtual engine::Task<> Execute(DialogueManager& manager, IDialogueObjectHandler& handler,
                                   const Dialogue& dialogue, engine::CancellationToken token) const = 0;
};

using CommandList = std::map<std::string, std::shared_ptr<const IDialogueCommand>>;

// The thirteen that every script has; docs/tutorials.md lists their values.
CommandList BuiltInCommands();

}  // namespace game::dialogue
