/*
 * Passes uncaught failures to one process-wide list of listeners, whether reported directly or
 * from the terminate handler.
 */
#include "engine/core/tasks/unhandled_errors.h"

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"

namespace engine {
namespace {

Listeners<const std::exception_ptr&>& UnhandledListeners() {
    static Listeners<const std::exception_ptr&> listeners;
    return listeners;
}

}  // namespace

Subscription UnhandledErrors::Listen(Listeners<const std::exception_ptr&>::Listener listener) {
    return UnhandledListeners().Add(std::move(listener));
}

void UnhandledErrors::Report(const std::exception_ptr& error) noexcept {
    try {
        UnhandledListeners().Call(error);
    } catch (...) {
        // An exception from a listener must not leave this noexcept function, which would
        // terminate the process.
        Console::Write(ConsoleEntry::Error,
                       "An unhandled error could not be reported: " + Describe(std::current_exception()));
    }
}

void UnhandledErrors::ReportOnTerminate() {
    // The static installs the handler once, however often this is called, and keeps the former one
    // to finish the termination.
    static const std::terminate_handler former = std::set_terminate([] {
        Report(std::current_exception());
        former();
    });
}

}  // namespace engine
