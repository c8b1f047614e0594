#include "program/dev/tester_tools.h"

#include "program/dev/screen_tools.h"
#include "tools/editor/page/components.h"
#include "tools/hot_keys/hot_key_helper.h"
#include "tools/panel/components.h"
#include "tools/panel/tinkerdeck_manager.h"
#include "tools/runner/tabs/runner_tools.h"

namespace program {

void RegisterToolComponents() {
    tools::RegisterHotKeyComponents();
    tools::RegisterPanelComponents();
    tools::RegisterRunnerComponents();
    tools::RegisterEditorComponents();
}

void StartTools() {
    RegisterToolComponents();
    tools::HotKeyHelper::Initialize();
    tools::TinkerdeckManager::CreateTinkerdeckManager();
    tools::StartRunnerTools();
    FollowScreensWithTools();
}

}  // namespace program
