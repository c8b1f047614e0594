#pragma once

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/guard.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

namespace platform {

// foundation::Guard as the platform's modules use it: a failure is logged as an error.
template <typename Operation>
auto ModuleGuard(const char* name, Operation&& operation) {
    return foundation::Guard<foundation::CodeFamily::Platform>(name, std::forward<Operation>(operation));
}

// Reports each argument, given as name and text, that is empty: "Request.SetHeader name instance is null or
// empty". The caller goes on.
inline void CheckTexts(std::string_view operation,
                       std::initializer_list<std::pair<std::string_view, std::string_view>> arguments) {
    for (const auto& [name, text] : arguments) {
        if (!text.empty()) continue;
        foundation::Assertion::Check(
            false, std::string(operation).append(" ").append(name).append(" instance is null or empty"));
    }
}

}  // namespace platform
