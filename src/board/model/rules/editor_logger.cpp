#include "board/model/rules/editor_logger.h"

#include "foundation/diagnostics/debugger.h"

namespace board {

void EditorLogger::LogWarning(std::string_view message) {
    foundation::Debugger::Verbose(message);
}

void EditorLogger::LogError(std::string_view message) {
    foundation::Debugger::Verbose(message);
}

}  // namespace board
