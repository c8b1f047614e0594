#pragma once

#include "engine/core/console.h"
#include "foundation/diagnostics/debugger.h"

#include <string>
#include <utility>

namespace game {

// Notes, while it lives, all warnings and errors: among them each sprite, state, sound and effect that is
// asked for and doesn't exist.
class Complaints {
public:
    // What came since the last call.
    std::string Take() { return std::exchange(text, {}); }

private:
    std::string text;
    engine::Subscription ofModules = foundation::Debugger::OnSendAllowedLog().Add(
        [this](foundation::LogLevel level, const std::string& message) {
            if (level >= foundation::LogLevel::Warning && level != foundation::LogLevel::Info)
                text += message + '\n';
        });
    engine::Subscription ofEngine =
        engine::Console::Listen([this](engine::ConsoleEntry kind, std::string_view message) {
            if (kind != engine::ConsoleEntry::Log) text.append(message) += '\n';
        });
};

}  // namespace game
