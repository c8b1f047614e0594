#include "foundation/diagnostics/define.h"

#include "foundation/diagnostics/singleton.h"

namespace foundation {
namespace {

struct CheatSwitch : Singleton<CheatSwitch> {
    bool isOn = false;
};

}  // namespace

bool Define::IsEnableCheat() {
    return CheatSwitch::Instance().isOn;
}

void Define::SetEnableCheat(bool enabled) {
    CheatSwitch::Instance().isOn = enabled;
}

}  // namespace foundation
