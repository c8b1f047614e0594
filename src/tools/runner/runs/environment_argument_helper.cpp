/*
 * Turns the launch arguments into a map and offers it to the registered handlers. Arguments and
 * handlers live in one shared Launch, and after a change to either it works out anew whether some
 * handler accepts the arguments. The answer is kept in the game's AutomatedRun, where
 * HasValidHandler reads it. Activation is a separate step that asks the handlers once more.
 */
#include "tools/runner/runs/environment_argument_helper.h"

#include "engine/core/application.h"
#include "engine/core/encoding/utf8.h"
#include "game/board/setup/automated_run.h"

#include <algorithm>
#include <vector>

namespace tools {
namespace {

struct Launch : foundation::Singleton<Launch> {
    // Called after both kinds of change, so handlers may be added before or after the arguments
    // arrive.
    void TellTheGame() const {
        game::AutomatedRun::Instance().hasLaunchHandler = std::ranges::any_of(
            handlers, [this](const auto& handler) { return handler->IsValidArgument(environmentArguments); });
    }

    EnvironmentArguments environmentArguments;
    std::vector<std::shared_ptr<IEnvironmentArgumentHandler>> handlers;
};

}  // namespace

EnvironmentArguments EnvironmentArgumentHelper::ParseArguments(std::span<const std::string> arguments) {
    EnvironmentArguments parsed;
    for (const std::string& argument : arguments) {
        const std::vector<std::string_view> pieces = engine::Split(argument, '=');
        // "LevelEditor" becomes "leveleditor" with an empty value, "Seed=5" becomes "seed" with
        // "5". A name given twice keeps its last value.
        if (!pieces.empty()) parsed[engine::ToLower(pieces[0])] = pieces.size() > 1 ? pieces[1] : "";
    }
    return parsed;
}

void EnvironmentArgumentHelper::StartApplication(std::span<const std::string> arguments) {
    Launch::Instance().environmentArguments = ParseArguments(arguments);
    Launch::Instance().TellTheGame();
}

void EnvironmentArgumentHelper::SetEditorDebugArgument(std::span<const std::string> arguments) {
    if (engine::Application::IsEditor()) StartApplication(arguments);
}

void EnvironmentArgumentHelper::AddHandler(std::shared_ptr<IEnvironmentArgumentHandler> handler) {
    Launch::Instance().handlers.push_back(std::move(handler));
    Launch::Instance().TellTheGame();
}

bool EnvironmentArgumentHelper::HasValidHandler() {
    return game::AutomatedRun::Instance().hasLaunchHandler;
}

void EnvironmentArgumentHelper::ActivateHandler() {
    const Launch& launch = Launch::Instance();
    for (const auto& handler : launch.handlers) {
        if (handler->IsValidArgument(launch.environmentArguments))
            handler->Activate(launch.environmentArguments);
    }
}

}  // namespace tools
