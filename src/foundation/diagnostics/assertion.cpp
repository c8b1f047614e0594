#include "foundation/diagnostics/assertion.h"

#include "foundation/diagnostics/qorvi_logger.h"

namespace foundation {

bool Assertion::Check(bool condition, std::string_view message) {
    if (!condition) QorviLogger::LogError(message);
    return condition;
}

}  // namespace foundation
