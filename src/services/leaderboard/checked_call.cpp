/*
 * Holds the checks that the leaderboard's calls share: is the account ready, is a reply usable, is
 * a text filled in. The first two give a bool for the caller to act on, while the third just logs.
 */
#include "services/leaderboard/checked_call.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "services/ranking/service_calls.h"

#include <fmt/format.h>

namespace services::marquel {
namespace {

bool LogFail(std::string_view methodName, std::string_view why) {
    foundation::QorviLogger::Log(fmt::format("MarquelHelper :: fail {} : {}", methodName, why));
    return false;
}

}  // namespace

// The null test comes first because the later lines read through the pointer. A failure without a
// reason is logged with an empty one.
bool ValidateResponse(const BaseResponse* response, std::string_view methodName) {
    if (!response) return LogFail(methodName, "response is null");
    if (IsFailure(*response))
        return LogFail(methodName, "result is failure / reason : " + response->reason.value_or(""));
    foundation::QorviLogger::Log(fmt::format("MarquelHelper :: success {}", methodName));
    return true;
}

// The name is taken by value, since the coroutine still needs it after the wait.
engine::Task<bool> ValidateOstraneAndSession(std::string methodName) {
    const bool isReady = co_await platform::OstraneHelper::WaitReady();
    co_return isReady || LogFail(methodName, "Ostrane not ready");
}

void CheckArgument(std::string_view methodName, std::string_view argument, const std::string& text) {
    if (text.empty())
        foundation::QorviLogger::LogError(
            fmt::format("Marquel :: MarquelHelper :: {} : {} is NullOrEmpty", methodName, argument));
}

}  // namespace services::marquel
