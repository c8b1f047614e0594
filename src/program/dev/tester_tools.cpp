#include "program/dev/tester_tools.h"

#include "tools/editor/page/components.h"
#include "tools/hot_keys/hot_key_helper.h"

namespace program {

void RegisterToolComponents() {
    tools::RegisterHotKeyComponents();
    tools::RegisterEditorComponents();
}

void StartTools() {
    RegisterToolComponents();
    tools::HotKeyHelper::Initialize();
}

}  // namespace program
