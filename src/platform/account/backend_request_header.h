#pragma once

#include "engine/core/secret.h"
#include "engine/net/http_message.h"

namespace platform {

// Who is asking, for one request to any of the back end's services. Make it when the request is sent, so that
// it names the account of that moment.
class BackendRequestHeader {
public:
    static constexpr const char* CONTENT_TYPE = "Content-Type";
    static constexpr const char* CONTENT_ENCODING = "Content-Encoding";
    static constexpr const char* USER_ID = "userId";
    static constexpr const char* AUTHORIZATION = "Authorization";

    // Of services that ask for a key in place of this header.
    static constexpr const char* API_KEY = "apiKey";

    // An empty token stands for that of the current login.
    explicit BackendRequestHeader(const engine::Secret& accessToken = {});

    engine::HttpHeaders Headers() const { return headers; }
    void SetHeader(std::string key, std::string value);
    bool ContainsKey(std::string_view key) const;
    // The access token with which such headers speak for an account, or an empty one.
    static engine::Secret TokenOf(const engine::HttpHeaders& headers);

private:
    engine::HttpHeaders headers;
};

}  // namespace platform
