#pragma once

#include "engine/core/task.h"

#include <string>
#include <utility>
#include <vector>

namespace engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
    std::string url;
    std::string method = "GET";
    HttpHeaders headers{};
    std::string body{};
    double timeout = 30;  // seconds, from the start to the last byte
};

struct HttpResponse {
    int status = 0;     // 0: no answer came
    std::string error;  // why none came
    HttpHeaders headers{};
    std::string body{};

    bool IsOk() const { return status >= 200 && status < 300; }
};

// Sends the request and gives the answer, or says why there is none; never throws for the network's sake.
// Looks after the connection once a frame, so it needs a running frame loop and no thread. Ending the task
// ends the request.
Task<HttpResponse> SendHttp(HttpRequest request, CancellationToken token = {});

// Writes everything but letters, digits and "-._~" as %XX, so that it can stand in an address.
std::string PercentEncode(const std::string& text);

}  // namespace engine
