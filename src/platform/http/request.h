#pragma once

#include "engine/core/tasks/task.h"
#include "engine/net/url.h"

#include <functional>
#include <optional>
#include <string>

namespace platform {

// The platform core's small client for requests whose reply is a text. The back end's clients use
// WebRequestHelper instead.
class Request {
public:
    static constexpr int QJ_REQUEST_TIMEOUT = 3;
    using Callback = std::function<void(const std::string& text)>;

    // For the next request alone.
    static void SetHeader(const std::string& name, const std::string& value);

    // The callback, if there is one, gets any reply in a later frame, also that of an error status. When none
    // comes there is only a warning.
    static void GET(const std::string& url, Callback callback = {});
    static void PUT(const std::string& url, const std::string& data, Callback callback = {});
    static void PUT(const std::string& url, const std::string& method, const std::string& data,
                    Callback callback = {});
    static void POST(const std::string& url, const engine::FormFields& form, Callback callback = {});

    // Nothing, and an error in the log, unless it succeeds.
    static engine::Task<std::optional<std::string>> PostAsync(const std::string& url,
                                                              const engine::FormFields& form);
    // The data is JSON.
    static engine::Task<std::optional<std::string>> PostAsync(const std::string& url,
                                                              const std::string& postData);
};

}  // namespace platform
