/*
 * Sends the requests to the account service and reduces each reply to one ErrorCode with a
 * message. Post builds the request, waits for the answer and lets Judge classify it; exceptions
 * other than a cancellation become results too. A refused session is also reported to
 * OstraneHelper, which holds the login state. CheckNetwork is separate: it only asks whether the
 * login address answers.
 */
#include "platform/account/service/tarnix_backend.h"

#include "engine/core/console.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/backend_request_header.h"
#include "platform/account/ostrane_helper.h"
#include "platform/account/service/ostrane_config.h"
#include "platform/http/web_request_helper.h"

#include <fmt/format.h>

namespace platform::ostrane {

using engine::Console;
using engine::ConsoleEntry;
using engine::Task;

std::string InternalLogger::MakeMessage(std::string_view message) const {
    return fmt::format("{}::{}", LogPrefix, message);
}

// DisableLog silences these lines alone; LogError doesn't look at it.
void InternalLogger::Log(std::string_view message) const {
    if (DisableLog) return;
    if (EnableLogLocal) return Console::Write(ConsoleEntry::Log, MakeMessage(message));
    foundation::QorviLogger::Log(MakeMessage(message));
}

// Without the local log, Alert::Yes fails an assertion and the rest become warnings. With it, both
// go to the console, as an error or a warning.
void InternalLogger::LogError(std::string_view message, Alert alert) const {
    if (EnableLogLocal) {
        Console::Write(alert == Alert::Yes ? ConsoleEntry::Error : ConsoleEntry::Warning,
                       MakeMessage(message));
    } else if (alert == Alert::Yes) {
        foundation::Assertion::Check(false, MakeMessage(message));
    } else {
        foundation::QorviLogger::LogWarning(MakeMessage(message));
    }
}

TarnixBackend::TarnixBackend(std::string name, float timeoutSec, engine::JsonStyle setting)
    : logger(std::move(name)), timeoutSec(timeoutSec), setting(setting) {
    logger.Log(fmt::format("TarnixBackend::Initialized/timeoutSec:{0}", timeoutSec));
}

Task<Result<>> TarnixBackend::Post(std::string apiUrl, engine::JsonValue request, engine::Secret accessToken,
                                   std::function<void(std::string_view)> read) const {
    try {
        logger.Log("CallRestApi::Called/url:" + apiUrl);
        // A null request is sent as an empty body, not as the text "null".
        RestRequest post{apiUrl, request.IsNull() ? "" : request.ToText(), timeoutSec,
                         BackendRequestHeader(accessToken).Headers()};
        const RestOutcome reply = co_await detail::PostAndRead(std::move(post), std::move(read));
        logger.Log("CallRestApi::Respond/url:" + apiUrl);
        co_return Judge(apiUrl, reply);
    } catch (const engine::TaskCancelled&) {
        // A cancellation must unwind the caller as well. As a result it would look like an answer,
        // and the flow would go on.
        throw;
    } catch (const std::exception& error) {
        logger.LogError(fmt::format("CallRestApi::Exception/error:{}", error.what()));
        // Result::IsOpen is true for this code: the exception may have come after the request had
        // left.
        co_return Result<>{ErrorCode::InternalError, error.what()};
    }
}

// The order of the tests matters, as the first match decides. ServerError isn't given here: a
// reply that passes every test returns None.
Result<> TarnixBackend::Judge(const std::string& apiUrl, const RestOutcome& reply) const {
    // Comes before the transport test so that an outage keeps its own code. Result::IsOpen relies
    // on it to tell that the service has done nothing.
    if (reply.error.IsServiceUnavailable()) {
        logger.Log("CallRestApi::ServiceUnavailable/url:" + apiUrl);
        return {ErrorCode::ServiceUnavailable, WebRequestHelper::SERVICE_UNAVAILABLE};
    }
    if (reply.failure == RestFailure::Transport) {
        // The body may hold a password or a token.
        logger.LogError(fmt::format("CallRestApi::NetworkError/error:{}/resultStr:({} bytes, not shown)",
                                    reply.problem, reply.text.size()));
        return {ErrorCode::NetworkError, reply.problem};
    }
    // An empty reply counts as a network error even when the transport reported no failure.
    if (reply.text.empty()) {
        logger.LogError("CallRestApi::NetworkError/error:result is empty");
        return {ErrorCode::NetworkError, "result is empty"};
    }
    if (reply.RefusesSession()) {
        logger.LogError("CallRestApi::SessionExpired/error:session expired");
        // Passes the token that this request was sent with, not the current one, so that a late
        // refusal can't expire a newer login.
        OstraneHelper::SetSessionExpire(reply.accessToken);
        return {ErrorCode::SessionExpired, "session expired"};
    }
    if (reply.failure == RestFailure::None) return {};
    if (reply.failure != RestFailure::Unreadable) return {ErrorCode::DeserializeFailed, "json is invalid"};
    // The one failure here that raises an alert: the reply arrived but couldn't be read.
    logger.LogError("CallRestApi::DeserializeFailed/error:" + reply.problem, InternalLogger::Alert::Yes);
    return {ErrorCode::DeserializeFailed, reply.problem};
}

Task<Result<bool>> TarnixBackend::CheckNetwork(float timeoutSec) {
    const std::string loginUrl = OstraneConfig::LoginUrl();
    if (loginUrl.empty()) co_return Result<bool>{{ErrorCode::InvalidInput, "login url is empty"}};
    const auto [error, headers] = co_await WebRequestHelper::Head(loginUrl, timeoutSec);
    if (error.IsServiceUnavailable())
        co_return Result<bool>{{ErrorCode::ServiceUnavailable, WebRequestHelper::SERVICE_UNAVAILABLE}};
    // The error stays None even when the host didn't answer, so callers must look at the data. A
    // time-out gives false, while an outage or an empty address gives an error and no data.
    co_return Result<bool>{{}, !error.IsFailure()};
}

}  // namespace platform::ostrane
