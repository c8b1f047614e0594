/*
 * Sorts an engine response into the two flags; a result that is neither a connection nor a
 * protocol error sets none, and then only the text tells success from failure.
 */
#include "platform/http/web_request_error.h"

namespace platform {

WebRequestError WebRequestError::From(const engine::HttpResponse& response) {
    const bool isHttpError = response.result == engine::HttpResult::ProtocolError;
    return {.isNetworkError = response.result == engine::HttpResult::ConnectionError,
            .isHttpError = isHttpError,
            .text = response.error,
            .responseCode = response.status,
            .responseHeaders = isHttpError ? response.headers : engine::HttpHeaders()};
}

}  // namespace platform
