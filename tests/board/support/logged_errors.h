#pragma once

#include "engine/core/console.h"
#include "foundation/diagnostics/debugger.h"

#include <string>

namespace board {

// Notes, while it lives, the errors that rules report and those that their tasks fail with.
class LoggedErrors {
public:
    const std::string& Text() const { return text; }

private:
    std::string text;
    engine::Subscription ofRules = foundation::Debugger::OnSendAllowedLog().Add(
        [this](foundation::LogLevel level, const std::string& message) {
            if (level == foundation::LogLevel::Error) text += message + '\n';
        });
    engine::Subscription ofTasks =
        engine::Console::Listen([this](engine::ConsoleEntry kind, std::string_view message) {
            if (kind == engine::ConsoleEntry::Error) text.append(message) += '\n';
        });
};

}  // namespace board
