/*
 * Forwards the ads' messages by level, each method reading its own hook from the one shared
 * instance at the moment of the call, so that a hook set later counts from the next message on;
 * assertions meet no hook.
 */
#include "platform/ads/promotion_log.h"

#include "foundation/diagnostics/assertion.h"

namespace platform::promotion {

void PromotionLog::Verbose(const std::string& message) {
    if (Instance().LogVerboseAction) Instance().LogVerboseAction(message);
    foundation::QorviLogger::Log(message);
}

void PromotionLog::Warning(const std::string& message) {
    if (Instance().LogWarningAction) Instance().LogWarningAction(message);
    foundation::QorviLogger::LogWarning(message);
}

void PromotionLog::Error(const std::string& message) {
    if (Instance().LogErrorAction) Instance().LogErrorAction(message);
    foundation::QorviLogger::LogWarning(message);
}

void PromotionLog::Assert(bool condition, const std::string& message) {
    foundation::Assertion::Check(condition, message);
}

}  // namespace platform::promotion
