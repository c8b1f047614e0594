/*
 * Answers at run time whether the program runs in the editor and whether cheats are on, which they
 * are not until SetEnableCheat says so.
 */
#include "foundation/diagnostics/define.h"

#include "engine/core/application.h"
#include "foundation/diagnostics/singleton.h"

namespace foundation {
namespace {

struct CheatSwitch : Singleton<CheatSwitch> {
    bool isOn = false;
};

}  // namespace

bool Define::IS_EDITOR() {
    return engine::Application::IsEditor();
}

bool Define::IsEnableCheat() {
    return CheatSwitch::Instance().isOn;
}

void Define::SetEnableCheat(bool enabled) {
    CheatSwitch::Instance().isOn = enabled;
}

}  // namespace foundation
