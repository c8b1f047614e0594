#pragma once

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"

#include <string>

namespace platform::remote_config {

class InternalLog {
public:
    static void Verbose(const std::string& message) {
        foundation::QorviLogger::Log("QorviRemoteConfig.Log::" + message);
    }
    // Only a warning: the game goes on with the values that it has.
    static void Error(const std::string& message) {
        foundation::QorviLogger::LogWarning("QorviRemoteConfig.Error::" + message);
    }
    static void Assert(bool condition, const std::string& message) {
        foundation::Assertion::Check(condition, "QorviRemoteConfig.Assert::" + message);
    }
};

}  // namespace platform::remote_config
