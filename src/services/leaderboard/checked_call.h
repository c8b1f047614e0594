#pragma once

#include "platform/account/ostrane_helper.h"
#include "services/leaderboard/wire/backend.h"

namespace services::marquel {

// Logs the verdict under the operation's name. The response may be none.
bool ValidateResponse(const BaseResponse* response, std::string_view methodName);
// Waits for the account. False, and logged, when it doesn't become ready.
engine::Task<bool> ValidateOstraneAndSession(std::string methodName);
// Reports a text that is empty. The caller goes on.
void CheckArgument(std::string_view methodName, std::string_view argument, const std::string& text);

// One of the Backend's calls for an account that is ready: nothing unless the service has agreed.
template <typename Response, typename Request>
Backend::Reply<Response> CheckedCall(std::string methodName,
                                     Backend::Reply<Response> (*call)(Backend::Token, const Request&),
                                     std::type_identity_t<Request> request) {
    std::optional<Response> response = co_await call(platform::OstraneHelper::AccessToken(), request);
    if (!ValidateResponse(response ? &*response : nullptr, methodName)) co_return std::nullopt;
    co_return response;
}

}  // namespace services::marquel
