/*
 * Signs the player in through the Facebook SDK and answers the login callback once per sign-in.
 * Login starts a guarded flow that takes the full or the limited SDK login, depending on the
 * tracking status, then stores the record and reports success. Two flags tie this to the watch
 * that starts when the player returns to the game: isProcessingLogin says an answer is still owed,
 * and isCompleteFacebookLoginCallback says the SDK has replied. Every answer passes through
 * OnCompleteWithResult, which clears the first flag. Friends are fetched by a separate flow that
 * leaves the flags alone.
 */
#include "platform/account/bridges/facebook_login_bridge.h"

#include "engine/core/frame_loop.h"
#include "engine/device/social_sdk.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/extensions/date_text.h"
#include "platform/core/platform.h"
#include "platform/http/json_validator.h"

#include <fmt/format.h>

namespace platform {

using engine::JsonValue;
using engine::SocialLoginSdk;
using engine::Task;
using foundation::CodeFamily;
using foundation::QorviLogger;

namespace {

SocialLoginSdk::Permissions ReadPermissions() {
    return {"public_profile", "email"};
}

void LogFacebook(const std::string& line) {
    QorviLogger::Log("OstraneFacebook :: " + line);
}

void WarnOfRequest(std::string_view request, std::string_view error) {
    QorviLogger::LogWarning(fmt::format("OstraneFacebook :: {} error : {}", request, error));
}

// The two overloads let IsLoginResultError log a detail of either kind of token without the
// token's own text.
std::string DetailsOf(const SocialLoginSdk::AccessToken& token) {
    return foundation::ToGeneralText(token.expirationTime.ToUtc());
}

std::string DetailsOf(const SocialLoginSdk::AuthenticationToken& token) {
    return token.nonce;
}

void AppendFriendFields(const engine::JsonArray& friends, std::vector<std::string>& entries) {
    for (const JsonValue& fields : friends) {
        for (const auto& [key, value] : fields.Members()) {
            // Each field becomes an entry of its own, so a friend with an id and a name adds two.
            // The caller gets the id in clear, while the log line below leaves it out.
            entries.push_back(
                fmt::format("{0} : {1}", key, value.IsText() ? value.AsText() : value.ToText()));
            QorviLogger::Log(key == "id" ? "id : (not shown)" : entries.back());
        }
        QorviLogger::Log("---------------------------------------");
    }
}

}  // namespace

void FacebookLoginBridge::LoginInfo::Fields(engine::JsonFields& fields) {
    fields("token", token);
    // A stored record is of no use without its user id, which UniqueId hands out; token and
    // picture may be absent.
    fields.Required("userId", userId);
    fields("picture", picture);
}

FacebookLoginBridge::FacebookLoginBridge() : LoginBridge("FACEBOOK") {
    // Without this registration OnApplicationPause would not be told of the player's return, and
    // an SDK that stays silent would leave the login open.
    ApplicationEventHelper::AddListener(*this);
}

bool FacebookLoginBridge::IsReady() const {
    return engine::SocialSdk::Current() && engine::SocialSdk::Current()->IsInitialized();
}

std::optional<std::string> FacebookLoginBridge::UniqueId() {
    if (info.Get()) return info.Get()->userId;
    LogFacebook("FacebookLoginBridge's Info is null !!");
    return std::nullopt;
}

void FacebookLoginBridge::Login(LoginCallback callback) {
    // Callback and flag must be set before RunLogin, whose flow reads both when it answers.
    onCompleteLogin = std::move(callback);
    isProcessingLogin = true;
    // What is left of the last sign-in must not answer this one.
    resumeWatch = {};
    login = RunLogin();
}

Task<> FacebookLoginBridge::RunLogin() {
    co_await foundation::GuardStep<CodeFamily::Platform>("FacebookLoginBridge.Login", LogInThroughSdk());
    // It has failed before it could answer.
    if (isProcessingLogin) OnCompleteWithResult(false);
}

Task<> FacebookLoginBridge::LogInThroughSdk() {
    // A remembered sign-in answers at once, without asking the SDK.
    if (info.Get()) co_return OnCompleteWithResult(true);
    // Cleared before the SDK is called, so that the watch started on the player's return knows
    // there is a reply to wait for.
    isCompleteFacebookLoginCallback = false;
    // Kept in a field because FetchFriends later chooses its request by the status of this
    // sign-in.
    authorizingStatus = ATTChecker::GetAuthorizationStatus();
    Task<> answering = authorizingStatus == ATTrackingAuthorizationStatus::AUTHORIZED
                           ? FacebookLoginCallbackWithATT()
                           : FacebookLoginCallbackWithoutATT();
    LogFacebook(fmt::format("Users AdvertisingID :: {}",
                            ATTChecker::GetIdentifierForAdvertising() ? "(not shown)" : ""));
    co_await answering;
}

// True means that the sign-in is over and has been answered, so the caller just returns. False
// means that the token is usable and the caller still owes the answer.
template <typename Token>
bool FacebookLoginBridge::IsLoginResultError(const std::optional<SocialLoginSdk::LoginResult<Token>>& result,
                                             std::string_view tokenKind) {
    // Set before anything is judged, since even a refusal is a reply and the watch needn't go on
    // waiting for one.
    isCompleteFacebookLoginCallback = true;
    // The watch has already reported failure to the game. Storing a late token now would leave a
    // signed-in record behind a login that was reported as failed.
    if (!isProcessingLogin) {
        LogFacebook("FacebookLoginCallback :: has already failed by timeout");
        return true;
    }
    if (result && result->token) {
        LogFacebook(fmt::format("{} : {}", tokenKind, DetailsOf(*result->token)));
        // A token alone isn't enough: the SDK must also count the player as logged in, or this
        // goes on to the failure below.
        if (SocialLoginSdk::Required().IsLoggedIn()) return false;
    }
    OnCompleteWithResult(false);
    // A result without a token is logged as "result.AccessToken is NULL", for example. No result
    // at all, or a token while the SDK isn't logged in, is logged as cancelled.
    LogFacebook(result && !result->token ? fmt::format("result.{0} is NULL", tokenKind)
                                         : "User cancelled login");
    return true;
}

Task<> FacebookLoginBridge::FacebookLoginCallbackWithATT() {
    const auto result = co_await SocialLoginSdk::Required().LogInWithReadPermissions(ReadPermissions());
    LogFacebook("call FacebookLoginCallbackWithATT !!");
    if (IsLoginResultError(result, "AccessToken")) co_return;
    // With redirect=false the Graph API replies with JSON that holds the picture's address, in
    // place of the image itself.
    const std::string path = "me/picture?type=normal&redirect=false";
    const SocialLoginSdk::Reply reply = co_await SocialLoginSdk::Required().GetFromGraph(path);
    // The sign-in depends on this request too: if it fails, nothing is stored and the login fails.
    // A reply without a text address still succeeds, with no picture.
    if (!reply.error.empty()) co_return FailRequest("FB.API :: " + path, reply.error);
    const JsonValue url = JsonValue::Parse(reply.rawResult)["data"]["url"];
    Store(result->token->text, result->token->userId,
          url.IsText() ? std::optional(url.AsText()) : std::nullopt);
}

Task<> FacebookLoginBridge::FacebookLoginCallbackWithoutATT() {
    const auto result = co_await SocialLoginSdk::Required().LogInLimited(ReadPermissions());
    LogFacebook("call FacebookLoginCallbackWithoutATT !!");
    if (IsLoginResultError(result, "AuthenticationToken")) co_return;
    // User id and picture come from the profile here, where the other flow takes the id from the
    // token and the picture from the Graph API.
    const SocialLoginSdk::ProfileReply profile = co_await SocialLoginSdk::Required().CurrentProfile();
    if (!profile.error.empty()) co_return FailRequest("CurrentProfile", profile.error);
    Store(result->token->text, profile.userId, profile.imageUrl);
}

void FacebookLoginBridge::Store(engine::Secret token, std::string userId,
                                std::optional<std::string> picture) {
    LogFacebook("FacebookLoginBridge _ UserId : (not shown)");
    // Stored before the answer, so the callback can already read the id and token. If storing
    // throws, success isn't reported and RunLogin gives the failure.
    info.Set({std::move(token), std::move(userId), std::move(picture)});
    OnCompleteWithResult(true);
}

void FacebookLoginBridge::FailRequest(std::string_view request, std::string_view error) {
    WarnOfRequest(request, error);
    OnCompleteWithResult(false);
}

void FacebookLoginBridge::OnCompleteWithResult(bool success) {
    LogFacebook(fmt::format("OnCompleteWithResult !! : {}", success ? "True" : "False"));
    isProcessingLogin = false;
    // The callback is taken out of its field before it is called, so one that starts another Login
    // at once doesn't have its new callback wiped.
    Platform::SafeCallback(std::exchange(onCompleteLogin, nullptr), success);
}

void FacebookLoginBridge::OnApplicationPause(bool paused) {
    // Each return during an open sign-in replaces the watch, and the count of waits starts again
    // from zero.
    if (!paused && isProcessingLogin) resumeWatch = WaitAndHandleLoginResult();
}

Task<> FacebookLoginBridge::WaitAndHandleLoginResult() {
    constexpr int attempts = 3;
    LogFacebook("WaitAndHandleLoginResult");
    int attempt = 0;
    // With no reply, the waits run for attempts 0, 1 and 2, and the loop ends at 3, which counts
    // as a timeout. A reply during the first wait ends it at 1, and the login flow gives the
    // answer.
    for (; attempt < attempts && !isCompleteFacebookLoginCallback; ++attempt) {
        LogFacebook("WaitAndHandleLoginResult :: wait ..");
        co_await engine::Delay(1);
    }
    if (attempt == attempts) {
        QorviLogger::Log(
            "--------------------- OstraneFacebook :: WaitAndHandleLoginResult : timeout !! call fail "
            "callback");
        OnCompleteWithResult(false);
    }
    LogFacebook("WaitAndHandleLoginResult :: wait complete");
}

void FacebookLoginBridge::Logout() {
    QorviLogger::Log("FacebookLoginBridge :: Logout !!");
    // The record is removed before the SDK is asked, so the bridge no longer reports a user when
    // the SDK's logout begins.
    Reset();
    SocialLoginSdk::Required().LogOut();
}

void FacebookLoginBridge::GetFriends(FriendsCallback callback) {
    requests.Run(AnswerFriends(std::move(callback)));
}

Task<> FacebookLoginBridge::AnswerFriends(FriendsCallback callback) {
    // The guard covers the fetching and not the callback, so a fetch that fails still leads to a
    // call.
    const Friends friends =
        co_await foundation::Guard<CodeFamily::Platform>("FacebookLoginBridge.GetFriends", FetchFriends());
    Platform::SafeCallback(callback, friends);
}

Task<FacebookLoginBridge::Friends> FacebookLoginBridge::FetchFriends() const {
    SocialLoginSdk& sdk = SocialLoginSdk::Required();
    Friends friends;
    // Not logged in, a request error and unreadable JSON all give an empty list, so a caller can't
    // tell them from a player without friends.
    if (!sdk.IsLoggedIn()) co_return friends;
    const std::string path = "/me/friends?fields=id,name";
    // The Graph request is used only when the last sign-in found tracking authorized; otherwise
    // the profile is read.
    const bool mayUseGraph = authorizingStatus == ATTrackingAuthorizationStatus::AUTHORIZED;
    SocialLoginSdk::Reply reply;
    if (mayUseGraph) {
        reply = co_await sdk.GetFromGraph(path);
    } else {
        reply = co_await sdk.CurrentProfile();
    }
    if (!reply.error.empty() || !JsonValidator::Validate(reply.rawResult)) {
        WarnOfRequest(mayUseGraph ? "FB.API :: " + path : "FB.CurrentProfile", reply.error);
        co_return friends;
    }
    LogFacebook(fmt::format("raw result : ({} bytes, not shown)", reply.rawResult.size()));
    const JsonValue result = JsonValue::Parse(reply.rawResult);
    // A reply without "data" is no error and leaves the list empty.
    if (const JsonValue* const data = result.Find("data")) AppendFriendFields(data->Items(), friends);
    co_return friends;
}

}  // namespace platform
