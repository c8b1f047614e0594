/*
 * Turns a finished RestOutcome into a yes or no for the caller, and reports a refused token on the
 * way.
 */
#include "platform/rest/signed_reply.h"

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"

namespace platform {

bool ValidateApiResponse(const RestOutcome& reply, const std::string& module,
                         const std::string& unreadableLogStart, WhenUnreadable whenUnreadable) {
    using foundation::QorviLogger;
    // This comes first because a refusal can arrive with an error status or as sound JSON. It
    // would otherwise be logged as a transport problem or pass with failure None.
    if (reply.RefusesSession()) {
        QorviLogger::Log("Session Expired !!");
        // Names the token that the request was sent with, which need not be the current one.
        OstraneHelper::SetSessionExpire(reply.accessToken);
        return false;
    }
    if (reply.failure == RestFailure::Transport) {
        QorviLogger::Log(module + " :: Backend :: error.text : " + reply.problem);
    } else if (reply.failure == RestFailure::EmptyReply) {
        QorviLogger::Log(module + " :: Backend :: resultStr is null or white space");
    } else if (reply.failure == RestFailure::Unreadable && whenUnreadable == WhenUnreadable::Log) {
        QorviLogger::Log(unreadableLogStart + reply.problem);
    } else if (reply.failure == RestFailure::Unreadable) {
        foundation::Assertion::Check(false, unreadableLogStart + reply.problem);
    }
    return reply.failure == RestFailure::None;
}

}  // namespace platform
