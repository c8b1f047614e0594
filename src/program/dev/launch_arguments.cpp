/*
 * Lets a test harness steer the program with words such as RunGroup=night. ReadLaunchArgument
 * collects the words while the options are read and adapts the options to them;
 * FollowLaunchArguments later hands the same words to the handlers and starts what they ask for.
 */
#include "program/dev/launch_arguments.h"

#include "engine/core/frame_loop.h"
#include "program/dev/tester_options.h"
#include "program/program.h"
#include "tools/editor/page/game_editor_host.h"
#include "tools/runner/runs/solver_config_helper.h"
#include "tools/runner/runs/solver_handler.h"
#include "tools/runner/runs/tamblin_solver.h"

#include <stdexcept>

namespace program {
namespace {

using tools::EnvironmentArgumentHelper;
using UnattendedRun = tools::TamblinSolverEnvironmentArgumentHandler;

class EditorLaunch final : public tools::LevelEditorEnvironmentArgumentHandler {
    void Activate(const tools::EnvironmentArguments&) override { tools::GameEditorHost::Open(""); }
};

}  // namespace

bool ReadLaunchArgument(std::string_view argument, TesterOptions& options) {
    options.launchArguments.emplace_back(argument);
    // Parses all words so far, because a run is asked for by several that arrive one at a time,
    // such as RunGroup=night and then Levels=1-3.
    const tools::EnvironmentArguments all =
        EnvironmentArgumentHelper::ParseArguments(options.launchArguments);
    if (UnattendedRun::IsAskedFor(all)) {
        options.isDriven = options.isUnattended = true;
        options.width = 90;
        options.height = 160;
        // So that what the stand-in servers receive outlasts the run.
        const std::optional<std::filesystem::path> folder = UnattendedRun::FolderOf(all);
        if (folder && options.dataFolder.empty()) options.dataFolder = *folder / "data";
    }
    // Looks at the newest word alone. With all of them, each word after the editor's would set the
    // window size again and undo a size given in between.
    const bool opensEditor = EditorLaunch::IsAskedFor(
        EnvironmentArgumentHelper::ParseArguments(std::span(options.launchArguments).last(1)));
    if (opensEditor) options.UseEditorWindow();
    // Any word with an equals sign is accepted here. If no handler turns out valid,
    // FollowLaunchArguments throws.
    return opensEditor || argument.find('=') != argument.npos;
}

bool FollowLaunchArguments(Program& program, const TesterOptions& options) {
    const auto run = std::make_shared<UnattendedRun>(std::make_shared<tools::SheetHeader>(),
                                                     std::make_shared<tools::SolverHandler>(), 1);
    EnvironmentArgumentHelper::StartApplication(options.launchArguments);
    EnvironmentArgumentHelper::AddHandler(std::make_shared<EditorLaunch>());
    EnvironmentArgumentHelper::AddHandler(run);
    if (!EnvironmentArgumentHelper::HasValidHandler()) {
        if (options.launchArguments.empty()) return false;
        throw std::invalid_argument("A run of the solver needs both RunGroup=NAME and Levels=LIST.");
    }
    program.OpenTool({});
    if (options.isUnattended) tools::SolverConfigHelper::WithView.Set(false);
    EnvironmentArgumentHelper::ActivateHandler();
    if (!options.isUnattended) return true;
    program.Loop().Run();
    // The run is shared with the helper, so its failure can still be read once the loop has ended.
    if (!run->Failure().empty()) throw std::runtime_error("The run has failed: " + run->Failure());
    return true;
}

}  // namespace program
