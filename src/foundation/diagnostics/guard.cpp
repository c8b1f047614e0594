/*
 * Words and routes the reports of the guards: the code family picks the logger, and for a failure
 * also whether it counts as a warning or an error.
 */
#include "foundation/diagnostics/guard.h"

#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"

#include <fmt/format.h>

namespace foundation::detail {

void LogFailure(CodeFamily family, std::string_view operation, const std::exception_ptr& error) {
    // Built on demand, since the Platform branch hands over the exception itself, which lets
    // listeners receive it and not just its description.
    const auto text = [&] { return fmt::format("{}: {}", operation, engine::Describe(error)); };
    switch (family) {
        case CodeFamily::Game:
            return QorviLogger::LogWarning(text());
        case CodeFamily::Platform:
            return QorviLogger::LogError(error, operation);
        case CodeFamily::Utility:
            return Debugger::Warning(text());
    }
}

void LogIfSlow(CodeFamily family, std::string_view operation, double start) {
    // LogProfiling measures and compares for itself, so this goes ahead of the check below.
    if (family == CodeFamily::Platform) return QorviLogger::LogProfiling(start, operation);
    const double elapsed = QorviTime::UnscaledTime() - start;
    // A call that took exactly the threshold is not reported.
    if (elapsed <= QorviConstants::ExecThreshold) return;
    const std::string text = fmt::format("[Profiler] {} took {}s (exceeded QorviConstants.ExecThresholds)",
                                         operation, static_cast<float>(elapsed));
    if (family == CodeFamily::Game) {
        QorviLogger::LogWarning(text);
    } else {
        Debugger::Warning(text);
    }
}

}  // namespace foundation::detail
