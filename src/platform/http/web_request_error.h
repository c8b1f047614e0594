#pragma once

#include "engine/net/http_message.h"

#include <cstdint>

namespace platform {

// How a request ended. A reply that couldn't be taken sets neither flag, but has a text.
struct WebRequestError {
    static constexpr int serviceUnavailableCode = 503;

    bool isNetworkError = false;  // no whole answer came: also a time-out, and a stop
    bool isHttpError = false;     // an error status, or the host is blocked
    std::string text{};           // empty after a success
    int64_t responseCode = 0;
    engine::HttpHeaders responseHeaders{};  // only those of an error status

    static WebRequestError From(const engine::HttpResponse& response);

    bool IsFailure() const { return !text.empty(); }
    bool IsServiceUnavailable() const { return responseCode == serviceUnavailableCode; }
    std::optional<std::string> TryGetResponseHeader(std::string_view name) const {
        return engine::FindHeader(responseHeaders, name);
    }
};

// auto [error, text] = co_await WebRequestHelper::Get(...); the payload is empty unless a whole answer came.
template <typename Payload>
struct WebReply {
    WebRequestError error;
    Payload payload{};
};

}  // namespace platform
