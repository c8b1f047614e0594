#pragma once

#include "foundation/diagnostics/colored_debug.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/setup/define.h"

namespace game {

// A line for developers: in colour in the editor, and elsewhere one that the log's level may hide.
struct ColoredDebugger {
    static void Log(std::string_view message, foundation::DebugColor color) {
        if (Define::IsEngineEditor()) return foundation::ColoredDebug::Log(message, color);
        foundation::Debugger::Verbose(message);
    }
};

}  // namespace game
