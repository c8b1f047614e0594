/*
 * Gives each operation of the account service its address, its body and the type of its reply, and
 * leaves the sending to one shared TarnixBackend. CreateId and Login go out without a token and
 * call that client directly. The operations on an existing account pass through CallSigned, which
 * checks the token first. CheckNetwork stands apart and doesn't use the shared client.
 */
#include "platform/account/service/backend.h"

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/account/service/ostrane_config.h"
#include "platform/account/service/tarnix_backend.h"

namespace platform::ostrane {
namespace {

using engine::Task;
using foundation::Assertion;

struct AccountClient : foundation::Singleton<AccountClient> {
    AccountClient() {
        // The members below are initialised before this body runs, so the checks see the addresses
        // that were just read.
        Assertion::Check(!LoginApiRootUrl.empty(), "OstraneHelper::Backend.LoginApiRootUrl is null or empty");
        Assertion::Check(!SocialApiRootUrl.empty(),
                         "OstraneHelper::Backend.SocialApiRootUrl is null or empty");
    }

    const std::string LoginApiRootUrl = OstraneConfig::LoginUrl();
    const std::string SocialApiRootUrl = OstraneConfig::SocialUrl();
    const TarnixBackend backend{"OstraneHelper", static_cast<float>(OstraneConfig::TimeOutSec())};
};

// The parameters are taken by value because this is a coroutine: its callers return the task
// without awaiting it, and references to their arguments could be gone when it resumes.
template <typename T>
Task<Result<T>> CallSigned(std::string rootUrl, std::string operation, engine::Secret accessToken,
                           engine::JsonValue param = {}) {
    const std::string problem = "accessToken is null or empty";
    // An empty token ends the call here as InvalidInput, before anything is sent.
    if (!Assertion::Check(!accessToken.IsEmpty(), "OstraneHelper::Backend." + operation + " " + problem))
        co_return Result<T>{{ErrorCode::InvalidInput, problem}};
    // One slash is put between the two parts: the root R and the operation DeleteId give
    // R/DeleteId. A root that ended in a slash would get two.
    co_return co_await AccountClient::Instance().backend.CallRestApi<T>(rootUrl + "/" + operation, param,
                                                                        accessToken);
}

}  // namespace

Task<Result<CreateIdResponse>> Backend::CreateId() {
    const AccountClient& client = AccountClient::Instance();
    return client.backend.CallRestApi<CreateIdResponse>(client.LoginApiRootUrl + "/auth/CreateId", nullptr);
}

// The password travels in the body, since there is no access token before this call has answered.
Task<Result<LoginResponse>> Backend::Login(const LoginParam& param) {
    const AccountClient& client = AccountClient::Instance();
    return client.backend.CallRestApi<LoginResponse>(client.LoginApiRootUrl + "/auth/Login",
                                                     engine::ToJson(param));
}

Task<Result<DeleteIdResponse>> Backend::DeleteId(const Secret& accessToken) {
    return CallSigned<DeleteIdResponse>(AccountClient::Instance().LoginApiRootUrl, "DeleteId", accessToken);
}

Task<Result<GetSocialIdResponse>> Backend::GetSocialId(const Secret& accessToken,
                                                       const GetSocialIdParam& param) {
    return CallSigned<GetSocialIdResponse>(AccountClient::Instance().SocialApiRootUrl, "GetSocialId",
                                           accessToken, engine::ToJson(param));
}

Task<Result<LinkSocialIdResponse>> Backend::LinkSocialId(const Secret& accessToken,
                                                         const LinkSocialIdParam& param) {
    return CallSigned<LinkSocialIdResponse>(AccountClient::Instance().SocialApiRootUrl, "LinkSocialId",
                                            accessToken, engine::ToJson(param));
}

Task<Result<UnlinkSocialIdResponse>> Backend::UnlinkSocialId(const Secret& accessToken,
                                                             const UnlinkSocialIdParam& param) {
    return CallSigned<UnlinkSocialIdResponse>(AccountClient::Instance().SocialApiRootUrl, "UnlinkSocialId",
                                              accessToken, engine::ToJson(param));
}

// Goes round AccountClient, so that a probe alone doesn't create it and fix its addresses.
Task<Result<bool>> Backend::CheckNetwork() {
    return TarnixBackend::CheckNetwork(static_cast<float>(OstraneConfig::TimeOutSec()));
}

}  // namespace platform::ostrane
