#pragma once

#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "platform/account/for_this_account.h"
#include "platform/rest/rest_call.h"

namespace services {

// Only this one word refuses; any other result, and none, counts as a success.
inline bool IsFailure(const platform::RestResponse& reply) {
    return reply.result == "failure";
}

// After such a sign-in the account may be another one.
inline bool IsSignedIn(platform::LoginResult result) {
    return result == platform::LoginResult::Success ||
           result == platform::LoginResult::SuccessWithResolveDuplicateLogin;
}

// For what changes something on a service: it goes on to its end when its caller doesn't, but not when its
// account is another's. Then it gives `otherwise`.
template <typename T>
engine::Task<T> RunToItsEnd(engine::Task<T> operation, T otherwise = foundation::detail::FailureValue<T>()) {
    return engine::WithCancellation(platform::ForThisAccount(std::move(operation), std::move(otherwise)), {},
                                    foundation::ApplicationScope());
}

}  // namespace services
