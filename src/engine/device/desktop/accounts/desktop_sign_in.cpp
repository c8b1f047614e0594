/*
 * Plays two sign-in services on a computer: both let a SignInDialog settle who signs in, then
 * issue a NetworkToken for that person. Both kinds of social login run through LogIn, which leaves
 * the new token in latestToken. The graph and profile calls run through Request first and
 * dereference dialog.SignedIn() only after it gave an empty error, for that means somebody is
 * signed in.
 */
#include "engine/device/desktop/accounts/desktop_sign_in.h"

#include "engine/core/clock.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/frame_loop.h"
#include "engine/core/json/json_value.h"
#include "engine/device/desktop/accounts/network_token.h"
#include "engine/device/device.h"

#include <fmt/format.h>

namespace engine {
namespace {

std::string GraphData(JsonValue data) {
    return JsonValue(JsonObject{{"data", std::move(data)}}).ToText();
}

// Leaves the person out by address, not by id, so `person` must be an element of madeUpPeople. A
// copy would be listed as a friend of itself. For 1001 the list holds 1002 and 1003.
std::string FriendsOf(const MadeUpPerson& person) {
    JsonValue friends = JsonArray();
    for (const MadeUpPerson& other : madeUpPeople) {
        if (&other != &person) friends.Add(JsonObject{{"id", other.id}, {"name", other.name}});
    }
    return GraphData(friends);
}

}  // namespace

// Gives true only once a person is stored and latestToken is set, so callers may read both right
// after it. An answer of None leaves the login pending, while Cancel ends it with false.
Task<bool> DesktopSocialLoginSdk::LogIn(std::string call, Permissions permissions) {
    co_await AcceptLater(fmt::format("{} {}", call, fmt::join(permissions, ",")));
    const SignInDialog::Answer answer = co_await dialog.Ask();
    if (answer == SignInDialog::Answer::None) co_await WaitForEver({});
    if (answer != SignInDialog::Answer::Yes) co_return false;
    // Emptied as it is taken, so a scripted beginning serves one login and the next gets a random
    // one.
    const std::optional<Secret> given = std::exchange(givenToken, {});
    const std::string person = dialog.SignedIn()->id;
    latestToken =
        given ? NetworkToken::Issue("FACEBOOK", person, *given) : NetworkToken::Issue("FACEBOOK", person);
    co_return true;
}

// The token is kept only after the press has worked. A refused call leaves nothing behind that a
// later login could pick up.
bool DesktopSocialLoginSdk::AnswerDialog(Secret token) {
    if (!dialog.ChooseFirstPerson()) return false;
    givenToken = std::move(token);
    return true;
}

Task<std::optional<SocialLoginSdk::LoginResult<SocialLoginSdk::AccessToken>>>
DesktopSocialLoginSdk::LogInWithReadPermissions(Permissions permissions) {
    if (!co_await LogIn("LogInWithReadPermissions", permissions)) co_return std::nullopt;
    co_return LoginResult<AccessToken>{
        .token = AccessToken{latestToken, Clock::UtcNow() + std::chrono::days(60), dialog.SignedIn()->id}};
}

Task<std::optional<SocialLoginSdk::LoginResult<SocialLoginSdk::AuthenticationToken>>>
DesktopSocialLoginSdk::LogInLimited(Permissions permissions) {
    if (!co_await LogIn("LogInLimited", permissions)) co_return std::nullopt;
    // The second value is fresh for each login: four random bytes, written as eight hex digits.
    co_return LoginResult<AuthenticationToken>{
        .token = AuthenticationToken{latestToken, ToHex(SecureRandomBytes(4))}};
}

// Reachability and sign-in are read after the frame has passed, so they are those of the moment of
// the answer. When both fail, the network's error is the one told.
Task<std::string> DesktopSocialLoginSdk::Request(std::string call) {
    const PhoneFault fault = Note(std::move(call));
    if (fault == PhoneFault::Silence) co_await WaitForEver({});
    co_await NextFrame();
    if (fault == PhoneFault::Error || !Device::IsReachable()) co_return "the network can't be reached";
    co_return IsLoggedIn() ? "" : "nobody is signed in";
}

Task<SocialLoginSdk::Reply> DesktopSocialLoginSdk::GetFromGraph(std::string path) {
    if (const std::string error = co_await Request("GetFromGraph " + path); !error.empty())
        co_return Reply{error};
    const MadeUpPerson& person = *dialog.SignedIn();
    // The paths are matched as callers write them, one with a leading slash and one without.
    // Whatever follows the prefix is ignored.
    if (path.starts_with("/me/friends")) co_return Reply{"", FriendsOf(person)};
    if (path.starts_with("me/picture"))
        co_return Reply{"", GraphData(JsonObject{{"url", person.PictureUrl()}})};
    co_return Reply{"unknown path"};
}

Task<SocialLoginSdk::ProfileReply> DesktopSocialLoginSdk::CurrentProfile() {
    if (const std::string error = co_await Request("CurrentProfile"); !error.empty())
        co_return ProfileReply{{error}};
    const MadeUpPerson& person = *dialog.SignedIn();
    co_return ProfileReply{{"", FriendsOf(person)}, person.id, person.PictureUrl()};
}

void DesktopSocialLoginSdk::LogOut() {
    if (Accept("LogOut")) dialog.SignOut();
}

// Whoever is signed in already is returned without a dialog, but with a new idToken. Unlike the
// social login, an answer of None does end here: after three seconds, with nullopt, as a cancel
// does at once.
Task<std::optional<SignInClient::UserInfo>> DesktopSignInClient::SignIn() {
    constexpr double patience = 3;
    co_await AcceptLater("SignIn");
    if (!dialog.SignedIn() && co_await dialog.Ask() == SignInDialog::Answer::None) co_await Delay(patience);
    const MadeUpPerson* const person = dialog.SignedIn();
    if (!person) co_return std::nullopt;
    co_return UserInfo{.sub = person->id,
                       .email = person->email,
                       .picture = person->PictureUrl(),
                       .name = person->name,
                       .email_verified = true,
                       .locale = Device::Facts().language,
                       .idToken = NetworkToken::Issue("GOOGLE", person->id)};
}

void DesktopSignInClient::SignOut() {
    if (Accept("SignOut")) dialog.SignOut();
}

}  // namespace engine
