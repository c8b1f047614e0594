#include "engine/net/http_transfer.h"

#include <fmt/format.h>

namespace engine {

void HttpTransfer::Fail(std::string why, HttpResult result) {
    if (IsDone()) return;
    response.result = result;
    response.error = std::move(why);
    response.body.clear();
}

float HttpTransfer::DownloadProgress() const {
    if (response.IsAnswered()) return 1;
    constexpr size_t guessedRest = 64 * 1024;
    const size_t received = response.body.size();
    // A packed body unpacks to more than was announced.
    const size_t total = expectedSize > received ? *expectedSize : received + guessedRest;
    return static_cast<float>(received) / static_cast<float>(total);
}

void HttpTransfer::ReceiveHead(int status, HttpHeaders headers, std::optional<size_t> bodySize) {
    response.status = status;
    response.headers = std::move(headers);
    expectedSize = bodySize;
}

void HttpTransfer::ReceiveBody(std::string_view piece) {
    if (response.body.size() + piece.size() > largestReply)
        Fail(fmt::format("The reply is longer than {} bytes", largestReply), HttpResult::DataProcessingError);
    if (!IsDone()) response.body += piece;
}

void HttpTransfer::Finish() {
    if (IsDone()) return;
    constexpr int firstErrorStatus = 400;
    response.result = response.status < firstErrorStatus ? HttpResult::Success : HttpResult::ProtocolError;
    if (!response.IsOk()) response.error = fmt::format("HTTP/1.1 {}", response.status);
}

}  // namespace engine
