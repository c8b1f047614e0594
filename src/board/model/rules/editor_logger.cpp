/*
 * Passes a message on only when the shared Filter admits its level. All three levels end in the
 * same verbose output, so the level decides whether a line appears, not how.
 */
#include "board/model/rules/editor_logger.h"

#include "foundation/diagnostics/debugger.h"

namespace board {

void EditorLogger::Log(std::string_view message) {
    if (EnableLog()) foundation::Debugger::Verbose(message);
}

void EditorLogger::LogWarning(std::string_view message) {
    if (EnableLogWarning()) foundation::Debugger::Verbose(message);
}

void EditorLogger::LogError(std::string_view message) {
    if (EnableLogError()) foundation::Debugger::Verbose(message);
}

}  // namespace board
