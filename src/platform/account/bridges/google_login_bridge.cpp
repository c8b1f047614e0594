/*
 * Signs the player in through the platform's sign-in client and remembers the result. Login starts
 * RunLogin, which guards SignIn and then tells the callback whether it worked. SignIn asks the
 * client only when no record is stored, and OnSignIn saves the new record before success is
 * reported, so the callback can read the id and token at once.
 */
#include "platform/account/bridges/google_login_bridge.h"

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/guard_step.h"
#include "platform/core/platform.h"

#include <fmt/format.h>

namespace platform {

using engine::SignInClient;
using engine::Task;
using foundation::QorviLogger;

void GoogleLoginBridge::LoginInfo::Fields(engine::JsonFields& fields) {
    fields("email", email);
    // The id is what UniqueId hands out, so it must be present; the other fields may be missing
    // from a stored record.
    fields.Required("id", id);
    fields("idToken", idToken);
    fields("serverAuthCode", serverAuthCode);
    fields("displayName", displayName);
}

std::optional<std::string> GoogleLoginBridge::UniqueId() {
    if (info.Get()) return info.Get()->id;
    QorviLogger::Log("GoogleLoginBridge's Info is null !!");
    return std::nullopt;
}

void GoogleLoginBridge::Login(LoginCallback callback) {
    foundation::Assertion::Check(callback != nullptr, "callback is null");
    // The callback travels inside the task and not in a field, so each login answers its own
    // caller.
    login = RunLogin(std::move(callback));
}

Task<> GoogleLoginBridge::RunLogin(LoginCallback loginCallback) {
    // The false is the result when SignIn fails with an error, so the callback hears of that as it
    // does of a cancelled sign-in.
    const bool success = co_await foundation::GuardStep<foundation::CodeFamily::Platform>(
        "GoogleLoginBridge.Login", SignIn(), false);
    Platform::SafeCallback(loginCallback, success);
}

Task<bool> GoogleLoginBridge::SignIn() {
    if (info.Get()) co_return true;
    // No user means that the sign-in wasn't completed: nothing is stored and the result is false.
    const std::optional<SignInClient::UserInfo> user = co_await SignInClient::Required().SignIn();
    if (user) OnSignIn(*user);
    co_return user.has_value();
}

void GoogleLoginBridge::OnSignIn(const SignInClient::UserInfo& user) {
    // These facts go to the log, which is why the account id is replaced by a fixed text.
    const std::pair<const char*, std::string> facts[] = {
        {"sub", "(not shown)"},
        {"email", user.email},
        {"picture", user.picture},
        {"name", user.name},
        {"email_verified", user.email_verified ? "True" : "False"},
        {"locale", user.locale}};
    for (const auto& [name, value] : facts)
        QorviLogger::Log(fmt::format("GoogleSignIn::UserInfo::{} {}", name, value));
    // Filled by position, so the order must match LoginInfo: email, then sub as the id, then the
    // id token.
    info.Set({user.email, user.sub, user.idToken});
}

void GoogleLoginBridge::Logout() {
    QorviLogger::Log("GoogleLoginBridge :: Logout !!");
    // The record goes first; otherwise the next Login would find it and report success without
    // asking the client.
    Reset();
    SignInClient::Required().SignOut();
}

}  // namespace platform
