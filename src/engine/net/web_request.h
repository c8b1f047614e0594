#pragma once

#include "engine/core/tasks/task.h"
#include "engine/net/http_transfer.h"
#include "engine/net/url.h"

#include <memory>

namespace engine {

// A request that is sent when it is made and looked after by Poll, once a frame. It follows redirections, and
// it keeps what is private from being overheard: plain http goes to this machine only, and never from https.
// What can't be sent ends as a connection error; nothing throws. Destroying it ends the transfer.
class WebRequest {
public:
    explicit WebRequest(HttpRequest request);

    // True once it has ended.
    bool Poll();
    float DownloadProgress() const { return transfer->DownloadProgress(); }
    // Status and headers are there as soon as they have arrived.
    HttpResponse& Response() { return transfer->Response(); }

private:
    void Send();
    void Refuse(const std::string& why);
    void Redirect(const std::string& location);

    HttpRequest request;
    std::unique_ptr<HttpTransfer> transfer;
    double sentAt;
    int redirections = 0;
};

// Sends the request and gives the answer, or says why there is none. Ending the task ends the request.
Task<HttpResponse> SendHttp(HttpRequest request, CancellationToken token = {});

}  // namespace engine
