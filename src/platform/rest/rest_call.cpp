/*
 * Sends one POST and turns what comes back into a RestOutcome. The token in the headers picks the
 * account lifetime that the request is tied to, the reply is then judged, and only one judged to
 * be JSON goes to the caller's reader. Bad transport, bad form and a JsonError from the reader all
 * end up in `failure`; other exceptions, such as a cancellation, pass through.
 */
#include "platform/rest/rest_call.h"

#include "engine/core/encoding/utf8.h"
#include "platform/account/backend_request_header.h"
#include "platform/account/ostrane_helper.h"
#include "platform/http/json_validator.h"
#include "platform/http/web_request_helper.h"

namespace platform {
namespace {

// Another token speaks for the account to which the player may change.
engine::CancellationToken LifetimeOf(const engine::Secret& accessToken) {
    // The empty check keeps a request without a token from matching an account that has none.
    const bool isOurs = !accessToken.IsEmpty() && accessToken == OstraneHelper::AccessToken();
    return isOurs ? OstraneHelper::AccountToken() : engine::CancellationToken();
}

engine::Task<WebReply<std::string>> Send(RestRequest request, engine::CancellationToken account) {
    if (request.packing == RestPacking::Gzip)
        return WebRequestHelper::PostForGzip(request.url, request.body, request.timeoutSec, request.headers,
                                             request.largestReply, account);
    return WebRequestHelper::Post(request.url, std::move(request.body), request.timeoutSec, request.headers,
                                  request.largestReply, account);
}

// The order decides the answer: a failed request with an empty body is Transport, not EmptyReply.
RestFailure Judge(const WebRequestError& error, std::string_view text) {
    if (error.IsFailure()) return RestFailure::Transport;
    if (engine::Trim(text).empty()) return RestFailure::EmptyReply;
    return JsonValidator::Validate(text) ? RestFailure::None : RestFailure::NoJson;
}

}  // namespace

bool IsSessionRefusal(std::string_view text) {
    // A long list with these words in it isn't worth a second reading.
    constexpr size_t longestRefusal = 1024;
    // The cheap search comes first, so only short texts that hold the words are parsed.
    if (text.size() > longestRefusal || text.find(ResponseMessages::SessionExpired) == text.npos)
        return false;
    if (engine::Trim(text) == ResponseMessages::SessionExpired) return true;
    try {
        const engine::JsonValue reply = engine::JsonValue::Parse(text);
        return reply["message"] == ResponseMessages::SessionExpired;
    } catch (const engine::JsonError&) {
        return false;
    }
}

void RestResponse::Fields(engine::JsonFields& fields) {
    fields("result", result);
    fields("reason", reason);
}

engine::Task<RestOutcome> detail::PostAndRead(RestRequest request,
                                              std::function<void(std::string_view)> read) {
    // Token and lifetime are taken before `request` is moved away, and travel with the outcome.
    const engine::Secret accessToken = BackendRequestHeader::TokenOf(request.headers);
    const engine::CancellationToken account = LifetimeOf(accessToken);
    auto [error, text] = co_await Send(std::move(request), account);
    // Braces evaluate from left to right, so Judge sees the text before it is moved. After this
    // line only `outcome.text` holds it.
    RestOutcome outcome{Judge(error, text), error.text, error, std::move(text), accessToken, account};
    try {
        if (outcome.failure == RestFailure::None) read(outcome.text);
    } catch (const engine::JsonError& unreadable) {
        outcome.failure = RestFailure::Unreadable;
        outcome.problem = unreadable.what();
    }
    co_return outcome;
}

}  // namespace platform
