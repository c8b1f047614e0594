/*
 * Ties the runner's tabs to the engine and the panel. The first function makes four component
 * types known by name; the second hands SolverManager its sheet header and handler and sets the
 * play record following.
 */
#include "tools/runner/tabs/runner_tools.h"

#include "engine/scene/template_library.h"
#include "tools/panel/tinkerdeck_manager.h"
#include "tools/runner/runs/play_record_manager.h"
#include "tools/runner/runs/solver_handler.h"
#include "tools/runner/tabs/play_record_view.h"
#include "tools/runner/tabs/solver_config_view.h"
#include "tools/runner/tabs/solver_view.h"

namespace tools {

void RegisterRunnerComponents() {
    using engine::RegisterComponent;
    RegisterComponent<PlayRecordView>("PlayRecordView");
    RegisterComponent<SheetNameHandler>("SheetNameHandler");
    RegisterComponent<SolverConfigView>("SolverConfigView");
    RegisterComponent<SolverView>("SolverView");
}

void StartRunnerTools() {
    SolverManager::Instance().SheetHeader = std::make_shared<SheetHeader>();
    SolverManager::Instance().SetSolverHandler(std::make_shared<SolverHandler>());
    PlayRecordManager::Instance().FollowPlays();
    // The tab is added in a callback that receives the panel, so this function needs no panel at
    // hand.
    TinkerdeckManager::Instance().RegisterOnCreateTinkerdeckObject([](TinkerdeckObject& panel) {
        panel.AddTinkerdeckView(SolverConfigViewCreator(), std::nullopt, TabState::Off);
    });
}

}  // namespace tools
