/*
 * Builds the headers that tell the back end which user is asking, and reads the token back out of
 * such headers. The constructor fills in content type and user id, then adds the authorization if
 * there is a token. TokenOf reverses that last step and also accepts the header of services that
 * take a key.
 */
#include "platform/account/backend_request_header.h"

#include "foundation/diagnostics/assertion.h"
#include "platform/account/ostrane_helper.h"
#include "platform/profile/profile.h"

namespace platform {

using foundation::Assertion;

namespace {

constexpr std::string_view bearer = "Bearer ";

}  // namespace

BackendRequestHeader::BackendRequestHeader(const engine::Secret& accessToken) {
    const std::optional<std::string> userId = OstraneHelper::UserId();
    // Before there is a user id, the profile's VID stands in for it.
    headers = {{CONTENT_TYPE, "application/json"}, {USER_ID, userId ? *userId : Profile::VID()}};
    const engine::Secret token = accessToken.IsEmpty() ? OstraneHelper::AccessToken() : accessToken;
    // Without this check a request with no login would carry a bare "Bearer " and no token, which
    // SetHeader would let pass as it isn't empty.
    if (!token.IsEmpty()) SetHeader(AUTHORIZATION, std::string(bearer) + token.Reveal());
}

void BackendRequestHeader::SetHeader(std::string key, std::string value) {
    Assertion::Check(!key.empty(), "Ostrane :: BackendRequestHeader :: SetHeader : key is null or empty");
    Assertion::Check(!value.empty(), "Ostrane :: BackendRequestHeader :: SetHeader : value is null or empty");
    engine::SetHeader(headers, std::move(key), std::move(value));
}

bool BackendRequestHeader::ContainsKey(std::string_view key) const {
    Assertion::Check(!key.empty(), "Ostrane :: BackendRequestHeader :: ContainsKey : key is null or empty");
    return engine::FindHeader(headers, key).has_value();
}

engine::Secret BackendRequestHeader::TokenOf(const engine::HttpHeaders& headers) {
    const std::string authorization = engine::FindHeader(headers, AUTHORIZATION).value_or("");
    // "Bearer abc" gives "abc". The match is exact, so "bearer abc" falls through to the API key,
    // and with neither header the result is empty.
    if (authorization.starts_with(bearer)) return engine::Secret(authorization.substr(bearer.size()));
    return engine::Secret(engine::FindHeader(headers, API_KEY).value_or(""));
}

}  // namespace platform
