/*
 * Rethrows the exception being handled to sort it by type; with none in flight the bare throw ends
 * the program.
 */
#include "foundation/diagnostics/guard_step.h"

namespace foundation {

void detail::LogFailedStep(CodeFamily family, const std::string& name) {
    try {
        throw;
    } catch (const engine::TaskCancelled&) {
        throw;
    } catch (...) {
        LogFailure(family, name, std::current_exception());
    }
}

}  // namespace foundation
