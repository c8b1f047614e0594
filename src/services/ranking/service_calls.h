#pragma once

#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "platform/account/login_result.h"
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

// For what changes something on a service: it goes on to its end when its caller doesn't.
template <typename T>
engine::Task<T> RunToItsEnd(engine::Task<T> operation) {
    return engine::WithCancellation(std::move(operation), {}, foundation::ApplicationScope());
}

}  // namespace services
