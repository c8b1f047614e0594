#pragma once

#include "engine/net/http_message.h"

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// One request on its way through a Network, and its answer as far as it has come. Destroying it hangs up.
class HttpTransfer {
public:
    explicit HttpTransfer(const HttpRequest& request) : largestReply(request.largestReply) {}
    HttpTransfer(const HttpTransfer&) = delete;
    HttpTransfer& operator=(const HttpTransfer&) = delete;
    virtual ~HttpTransfer() = default;

    // Takes what has arrived meanwhile; never waits.
    virtual void Advance() = 0;
    // Ends it without a body, unless it has ended.
    void Fail(std::string why, HttpResult result = HttpResult::ConnectionError);

    bool IsDone() const { return response.result != HttpResult::InProgress; }
    // From 0 to 1. It grows with what arrives even when the server hasn't told how much will.
    float DownloadProgress() const;
    HttpResponse& Response() { return response; }

protected:
    void ReceiveHead(int status, HttpHeaders headers, std::optional<size_t> bodySize);
    void ReceiveBody(std::string_view piece);
    void Finish();

private:
    HttpResponse response;
    std::optional<size_t> expectedSize;
    size_t largestReply;
};

// One that can't even begin.
class FailedTransfer final : public HttpTransfer {
public:
    explicit FailedTransfer(std::string why) : HttpTransfer({}) { Fail(std::move(why)); }
    void Advance() override {}
};

}  // namespace engine
