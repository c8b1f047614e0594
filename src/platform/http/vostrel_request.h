#pragma once

#include "engine/core/tasks/task.h"
#include "engine/net/url.h"

#include <optional>
#include <string>

namespace platform {

// Short GET requests of the platform's core. A request that fails gives the empty text; a query or a reply
// that the cipher can't take gives nothing.
class VostrelRequest {
public:
    static constexpr int QJ_REQUEST_TIMEOUT = 3;

    // The parameters are enciphered as one text and appended to the address, which ends in "name=". The reply
    // is deciphered.
    static engine::Task<std::optional<std::string>> GetAsync(std::string url, engine::FormFields parameter);
    static engine::Task<std::optional<std::string>> GetAsyncWithoutEncrypt(std::string url);
};

}  // namespace platform
