/*
 * Registers the components of the testers' tools and starts the tools themselves. StartTools
 * relies on the registration, which it does itself, and on a current scene.
 */
#include "program/dev/tester_tools.h"

#include "engine/scene/scene.h"
#include "program/dev/screen_tools.h"
#include "tools/console/console_log_cheat_view.h"
#include "tools/develop/components.h"
#include "tools/editor/page/components.h"
#include "tools/home_cheats/home_tools.h"
#include "tools/hot_keys/hot_key_helper.h"
#include "tools/panel/components.h"
#include "tools/panel/tinkerdeck_manager.h"
#include "tools/runner/tabs/runner_tools.h"

namespace program {

void RegisterToolComponents() {
    tools::RegisterHotKeyComponents();
    tools::RegisterPanelComponents();
    tools::RegisterRunnerComponents();
    tools::RegisterConsoleComponents();
    tools::RegisterDevelopComponents();
    tools::RegisterEditorComponents();
    tools::RegisterHomeCheatComponents();
}

void StartTools() {
    tools::ConsoleLogger::Activate();
    RegisterToolComponents();
    engine::Scene& scene = engine::Scene::Current();
    // Follows the registration, so that the template can be built from tool components.
    scene.Assets().templates.Create("CheatParameters", scene.Root());
    tools::HotKeyHelper::Initialize();
    tools::TinkerdeckManager::CreateTinkerdeckManager();
    tools::StartRunnerTools();
    tools::StartHomeTools();
    // Last, so that the first screen to attach its tools finds the hot keys initialized and the
    // panel created.
    FollowScreensWithTools();
}

}  // namespace program
