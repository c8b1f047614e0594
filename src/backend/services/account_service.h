#pragma once

#include "backend/service.h"
#include "engine/core/encoding/secret_box.h"

#include <optional>

namespace backend {

// Accounts, their tokens and bans, and the social ids that are linked to them. Passwords are kept sealed, and
// of tokens only the hashes.
class AccountService final : public Service {
public:
    static constexpr const char* name = "ostrane";

    struct Credentials {
        std::string userId, password, accessToken;
    };

    explicit AccountService(const Site& site);

    // Every service that knows players begins with Servers().Get<AccountService>().Authenticate(request).
    // It gives the user id, or refuses with 401 unless the bearer token is a live one of the header "userId".
    std::string Authenticate(const Request& request);
    // For requests that name no user id. Refuses likewise.
    std::string AccountOfToken(const std::string& accessToken);
    // A social id is known to every friend: only this proves that it is the account's.
    bool IsLinked(const std::string& userId, const std::string& socialId);

    // For tests and testers. They save, and throw std::invalid_argument for an account that doesn't exist.
    Credentials Create();
    void Ban(const std::string& userId, const std::string& type = "LOGIN_BAN",
             std::optional<engine::Moment> until = {});
    void Delete(const std::string& userId);
    void ExpireTokens(const std::string& userId);
    // Only looks whether anybody is there. A deleted account is nobody's.
    void Expect(const std::string& userId);
    // "ban USER [TYPE [UNTIL]]", "delete USER" or "expire USER".
    void Obey(std::string_view command);

private:
    using SignedHandler = Reply (AccountService::*)(const std::string& userId, const Request&);

    void OnSigned(std::string path, SignedHandler handler);
    Reply CreateId(const Request& request);
    Reply Login(const Request& request);
    Reply DeleteId(const std::string& userId, const Request& request);
    Reply GetSocialId(const std::string& userId, const Request& request);
    Reply LinkSocialId(const std::string& userId, const Request& request);
    Reply UnlinkSocialId(const std::string& userId, const Request& request);

    Json& Account(const std::string& userId);
    std::string PasswordOf(const std::string& userId);
    std::string IssueToken(const std::string& userId);
    Json CurrentBans(const std::string& userId);

    engine::SecretBox passwords;
};

}  // namespace backend
