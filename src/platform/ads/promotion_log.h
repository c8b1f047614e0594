#pragma once

#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"

#include <functional>
#include <string>

namespace platform::promotion {

// Writes to the logger, and before that to a hook where one is set.
class PromotionLog : public foundation::Singleton<PromotionLog> {
public:
    static void Verbose(const std::string& message);
    static void Warning(const std::string& message);
    // The logger gets a warning: a failing ad is no reason for a crash report.
    static void Error(const std::string& message);
    static void Assert(bool condition, const std::string& message);

    std::function<void(const std::string&)> LogVerboseAction, LogWarningAction, LogErrorAction;
};

// How the ads write their own lines, past those hooks.
template <typename... Args>
void LogLine(std::string_view pattern, const Args&... args) {
    foundation::QorviLogger::Log(foundation::Format(pattern, args...));
}
template <typename... Args>
void WarnLine(std::string_view pattern, const Args&... args) {
    foundation::QorviLogger::LogWarning(foundation::Format(pattern, args...));
}
template <typename... Args>
void FailAssertion(std::string_view pattern, const Args&... args) {
    PromotionLog::Assert(false, foundation::Format(pattern, args...));
}

}  // namespace platform::promotion
