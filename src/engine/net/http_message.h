#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

// Letter case doesn't count in the name of a header.
std::optional<std::string> FindHeader(const HttpHeaders& headers, std::string_view name);
// In place of those of that name.
void SetHeader(HttpHeaders& headers, std::string name, std::string value);
// False for what could pass for a second header, such as a value with a line break.
bool IsValidHeader(std::string_view name, std::string_view value);

enum class HttpProxy { System, None };

struct HttpRequest {
    static constexpr double noTimeout = 0;
    // In bytes. Most services have little to say; who asks for a file or a long list takes the other.
    static constexpr size_t shortReply = 1 << 20, longReply = 32 << 20;

    std::string url;
    std::string method = "GET";
    HttpHeaders headers{};
    std::string body{};
    double timeout = 30;  // seconds, from the start to the last byte
    size_t largestReply = shortReply;
    HttpProxy proxy = HttpProxy::System;
};

enum class HttpResult {
    InProgress,
    Success,
    ConnectionError,      // no answer came, or not all of it
    ProtocolError,        // a whole answer with a status of 400 or more
    DataProcessingError,  // an answer that can't be taken: too large, or packed wrongly
};

struct HttpResponse {
    HttpResult result = HttpResult::InProgress;
    int status = 0;       // 0: none has come
    std::string error{};  // what went wrong, unless it is a success
    HttpHeaders headers{};
    std::string body{};
    std::string serverAddress{};  // in numbers, where the network knows it

    bool IsOk() const { return result == HttpResult::Success; }
    // Whether the server's answer came whole, whatever its status.
    bool IsAnswered() const { return IsOk() || result == HttpResult::ProtocolError; }
};

}  // namespace engine
