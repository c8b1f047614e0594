#pragma once

#include <string_view>

namespace platform {

enum class LoginState {
    Connected,
    DuplicateLogin,  // the player is choosing between two accounts
    Disconnected,    // the last start ended without a login
    TryConnect,
    SessionExpired,  // a service has refused the token; it lasts for the run
};
constexpr std::string_view EnumNames(LoginState) {
    return "Connected, DuplicateLogin, Disconnected, TryConnect, SessionExpired";
}

enum class LoginResult {
    Success,
    SuccessWithResolveDuplicateLogin,
    NotSupportedSocial,
    NativeLoginFail,
    QorviLoginFail,
    NetworkError,
    ServiceUnavailable,
};
constexpr std::string_view EnumNames(LoginResult) {
    return "Success, SuccessWithResolveDuplicateLogin, NotSupportedSocial, NativeLoginFail, QorviLoginFail, "
           "NetworkError, ServiceUnavailable";
}

enum class SocialLogoutReason { UserSelect, Migration, LinkDisconnected, NeedUpdateClient, NeedHelpContact };

}  // namespace platform
