#pragma once

#include "engine/core/listeners.h"

#include <exception>

namespace engine {

// The failures that nobody has caught, on their way to end the program. Listeners are called on the thread
// that failed.
class UnhandledErrors {
public:
    static Subscription Listen(Listeners<const std::exception_ptr&>::Listener listener);
    static void Report(const std::exception_ptr& error) noexcept;
    // From now on also what ends the process at once, such as a failure that leaves a destructor.
    static void ReportOnTerminate();
};

}  // namespace engine
