#pragma once

#include "engine/core/json/json_record.h"
#include "engine/core/secret.h"
#include "engine/core/tasks/task.h"
#include "platform/http/web_request_error.h"

#include <functional>
#include <optional>
#include <string>

// What the back end's clients have in common: one POST, and a JSON record in reply.
//
//     const RestReply<ReadResponse> reply = co_await PostForJson<ReadResponse>({url, body, 15, headers});
//
// Nothing here logs, since bodies may hold secrets and each client has its own words.
//
// A request that carries the access token of the player's account speaks for that account, and ends with it:
// once another one has taken its place, the wait throws TaskCancelled. So nothing is done or stored for the
// one with an answer that was meant for the other, and no client has to look. What it holds meanwhile (a
// flag, a lock, a count) it must therefore hold by a scope guard.

namespace platform {

// What every reply of the back end begins with.
struct RestResponse {
    static constexpr const char* success = "success";

    bool IsSuccess() const { return result == success; }
    void Fields(engine::JsonFields& fields);

    std::optional<std::string> result;
    std::optional<std::string> reason;
};

// For Gzip the headers must say so.
enum class RestPacking { Plain, Gzip };

struct RestRequest {
    std::string url;
    std::string body;  // empty: none is sent
    float timeoutSec = 15;
    engine::HttpHeaders headers{};
    RestPacking packing = RestPacking::Plain;
    size_t largestReply = engine::HttpRequest::shortReply;
};

// Why a reply has no record; the first that applies.
enum class RestFailure {
    None,
    Transport,   // a time-out, no connection, an error status, a blocked host: `error` tells which
    EmptyReply,  // or only white space
    NoJson,      // an error page, a cut body
    Unreadable,  // JSON that doesn't fit the record
};

struct ResponseMessages {
    // How every service refuses the account's token.
    static constexpr const char* SessionExpired = "Invalid authentication credentials";
};

// Whether a reply, or the chat's answer to a connect, is that refusal: these words alone, or an object whose
// `message` they are. Among others they may be what some player has written.
bool IsSessionRefusal(std::string_view text);

struct RestOutcome {
    // Apart from `failure`, since the clients differ in when they look for it.
    bool RefusesSession() const { return IsSessionRefusal(text); }

    RestFailure failure = RestFailure::None;
    std::string problem{};  // the transport's or the reader's words
    WebRequestError error{};
    std::string text{};            // the body as it came, also with an error status
    engine::Secret accessToken{};  // with which it was asked, if any
    engine::CancellationToken account{};
};

template <typename Record>
struct RestReply : RestOutcome {
    // There is one unless `failure` says why not. Its `result` may still be a refusal.
    std::optional<Record> record{};
};

namespace detail {
engine::Task<RestOutcome> PostAndRead(RestRequest request, std::function<void(std::string_view)> read);
}

// Never fails: the reply tells how it ended. Ending the task ends the request, and so does the end of the
// account for which it speaks.
template <typename Record>
engine::Task<RestReply<Record>> PostForJson(RestRequest request, engine::JsonStyle style = {}) {
    std::optional<Record> record;
    RestOutcome outcome = co_await detail::PostAndRead(std::move(request), [&](std::string_view text) {
        record = engine::FromJsonText<Record>(text, style);
    });
    co_return RestReply<Record>{std::move(outcome), std::move(record)};
}

}  // namespace platform
