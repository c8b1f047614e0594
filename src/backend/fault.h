#pragma once

#include "engine/net/http_message.h"

#include <optional>
#include <string>
#include <string_view>

namespace backend {

// How a service misbehaves on request. Times are in seconds.
struct Fault {
    // With these three the service doesn't hear of the request.
    bool down = false;    // the connection fails
    bool silent = false;  // it stays open, and nothing comes
    int status = 0;       // in place of the service's answer

    int retryAfter = 0;                 // tells the date that lies so far ahead
    engine::HttpHeaders headers{};      // added to the answer
    std::optional<std::string> body{};  // in place of the real one
    double delay = 0;                   // before anything comes
    double trickle = 0;                 // how long the body takes
    bool cut = false;                   // the connection breaks half way through the body

    std::string path{};  // only requests for this one
    int times = 0;       // only so many requests; 0: all

    // From "status=503,retryAfter=60": fields of the same names, but for the headers. "body=" takes the rest
    // of the text. Throws when it can't be read.
    static Fault Parse(std::string_view text);
};

}  // namespace backend
