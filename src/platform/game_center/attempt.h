#pragma once

#include "platform/core/warn_on_failure.h"

#include <functional>
#include <string>
#include <string_view>

namespace platform::game_center {

// Nothing of this module throws. A failure is a warning, "WHAT failed: why", and false.
template <typename Operation>
bool Attempt(std::string_view what, Operation&& operation) {
    return WarnOnFailure(std::string(what) + " failed: ", operation);
}

// Tells the callback, if there is one, whether an achievement's progress was taken.
inline void Complete(std::string_view service, const std::function<void(bool)>& callback, bool success) {
    if (callback) Attempt(std::string(service) + " achievement callback", [&] { callback(success); });
}

}  // namespace platform::game_center
