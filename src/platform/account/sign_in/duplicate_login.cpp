#include "engine/core/scope_guards.h"
#include "foundation/diagnostics/assertion.h"
#include "platform/account/account_state.h"
#include "platform/account/service/backend.h"
#include "platform/account/sign_in/sign_in_steps.h"
#include "platform/core/async_utility.h"

#include <fmt/format.h>

namespace platform::ostrane {
namespace {

using engine::Task;
using foundation::Assertion;
using foundation::QorviLogger;
using Choice = ResolveDuplicateLoginResult;
using Resolver = std::shared_ptr<IDuplicateLoginResolver>;

struct Resolution {
    bool success = false;
    Choice choice = Choice::Error;
    std::optional<std::string> failReason{};
    bool isOpen = false;
};

Resolution FailedResolution(const std::string& why) {
    return {.failReason = "ResolveDuplicateLogin " + why};
}

void LogResolving(const std::string& step) {
    QorviLogger::Log("OstraneHelper :: ResolveDuplicateLogin : " + step);
}

Task<bool> WaitUntilReadyToResolveDuplicateLogin(Resolver resolver) {
    const std::string waiting = "Ostrane :: WaitUntilReadyToResolveDuplicateLogin";
    QorviLogger::Log(waiting);
    return AsyncUtility::PollUntilReady(waiting, "Ostrane :: WaitUnitlReadyToResolve",
                                        [resolver] { return resolver->IsReadyToResolve(); });
}

Task<Choice> AskResolver(Resolver resolver) {
    const AccountState& account = AccountState::Instance();
    const std::string clientUserId = OstraneHelper::UserId().value_or("");
    const std::string check = "OstraneHelper.ResolveDuplicateLogin ";
    Assertion::Check(!clientUserId.empty(), check + "clientUserId is null");
    Assertion::Check(!account.accessToken.IsEmpty(), check + "clientAccessToken is null");
    Assertion::Check(!account.server.info.userId.empty(), check + "serverUserId is null");
    Assertion::Check(!account.server.accessToken.IsEmpty(), check + "serverAccessToken is null");
    co_return co_await resolver->Execute(clientUserId, account.accessToken, account.server.info.userId,
                                         account.server.accessToken);
}

Task<Resolution> KeepClientAccount(Resolver resolver, LoginBridge::TYPE type) {
    LogResolving("select client");
    const AccountState& account = AccountState::Instance();
    const LinkSocialIdParam param{SocialIdOf(*account.loginBridges.at(type)), account.server.info.userId};
    LogResolving(fmt::format("linkSocialParam : {} / (not shown) / {}", param.socialType, param.previousId));
    const LinkResult linked =
        co_await LinkSocialId(param, "OstraneHelper :: ResolveDuplicateLogin : linkSocialResponse : ");
    if (linked.HasError()) {
        Resolution failure = FailedResolution("LinkSocialId fail. " + linked.Describe());
        failure.isOpen = linked.isOpen;
        co_return failure;
    }
    // The choice can't be taken back any more, whatever becomes of the resolver's part.
    co_await OrOnFailure("IDuplicateLoginResolver.ProcessAfterResolve",
                         resolver->ProcessAfterResolve(Choice::SelectClient), false);
    co_return Resolution{true, Choice::SelectClient};
}

Task<Resolution> TakeServerAccount(Resolver resolver) {
    LogResolving("select server");
    AccountState& account = AccountState::Instance();
    const std::optional<std::string> userId = OstraneHelper::UserId();
    const engine::Secret accessToken = account.accessToken;
    const std::vector<BanRestriction> banInfos = account.banInfos;
    const engine::RaisedFlag taking(account.isTakingServerAccount);
    const bool success = co_await OrOnFailure("IDuplicateLoginResolver.ProcessAfterResolve",
                                              resolver->ProcessAfterResolve(Choice::SelectServer), false);
    if (success) OstraneHelper::StoreServerAccount();
    // A write that failed has taken the record back.
    account.info.reset();
    if (OstraneHelper::UserId() == userId) {
        account.accessToken = accessToken;
        account.banInfos = banInfos;
    }
    account.EndFormerAccount(userId);
    co_return Resolution{success, Choice::SelectServer};
}

Task<Resolution> Resolve(LoginBridge::TYPE type) {
    const Resolver resolver = AccountState::Instance().duplicateLoginResolver;
    if (!Assertion::Check(resolver != nullptr,
                          "OstraneHelper :: ResolveDuplicateLogin : duplicateLoginResolver is null"))
        co_return FailedResolution("duplicateLoginResolver is null");
    if (!co_await WaitUntilReadyToResolveDuplicateLogin(resolver)) co_return FailedResolution("is not ready");

    const Choice choice =
        co_await OrOnFailure("IDuplicateLoginResolver.Execute", AskResolver(resolver), Choice::Error);
    if (choice == Choice::SelectClient) co_return co_await KeepClientAccount(resolver, type);
    if (choice == Choice::SelectServer) co_return co_await TakeServerAccount(resolver);
    const std::string why = "fail resolve (select) : " + engine::EnumName(choice);
    LogResolving(why);
    Resolution resolution = FailedResolution(why);
    resolution.success = co_await resolver->ProcessAfterResolve(choice);
    co_return resolution;
}

}  // namespace

Task<ChoiceOfAccount> ResolveDuplicateLogin(LoginBridge::TYPE type) {
    const Resolution resolution = co_await OrOnFailure("OstraneHelper.ResolveDuplicateLogin", Resolve(type),
                                                       FailedResolution("failed unexpectedly"));
    AccountState& account = AccountState::Instance();
    account.resolveFailReason = resolution.failReason;
    Raise(account.onCompleteResolveDuplicateLogin, resolution.success, resolution.choice);
    if (resolution.success) co_return ChoiceOfAccount::Holds;
    co_return resolution.isOpen ? ChoiceOfAccount::Open : ChoiceOfAccount::Failed;
}

}  // namespace platform::ostrane

namespace platform {

void OstraneHelper::SetDuplicateLoginResolver(std::shared_ptr<IDuplicateLoginResolver> resolver) {
    if (!foundation::Assertion::Check(resolver != nullptr,
                                      "OstraneHelper.SetDuplicateLoginResolver resolver is null"))
        return;
    auto& registered = ostrane::AccountState::Instance().duplicateLoginResolver;
    if (!registered || resolver->ExecuteOrder() < registered->ExecuteOrder())
        registered = std::move(resolver);
}

void OstraneHelper::BeginDuplicateLogin() {
    ostrane::AccountState::Instance().currentState = LoginState::DuplicateLogin;
}

void OstraneHelper::StoreServerAccount() {
    ostrane::AccountState& account = ostrane::AccountState::Instance();
    if (!std::exchange(account.isTakingServerAccount, false)) return;
    account.SetInfo(account.server.info);
    account.accessToken = account.server.accessToken;
    account.banInfos = account.server.banInfos;
}

}  // namespace platform
