#pragma once

#include "engine/core/secret.h"
#include "platform/account/ban_restriction.h"
#include "platform/rest/rest_call.h"

#include <optional>
#include <string>
#include <vector>

// What goes to the account service and comes from it.

namespace platform::ostrane {

using TarnixResponse = RestResponse;

struct LoginParam {
    void Fields(engine::JsonFields& fields);

    std::string userId;
    engine::Secret password;
};

struct GetSocialIdParam {
    void Fields(engine::JsonFields& fields);

    std::string socialType;  // the name of a LoginBridge::TYPE
    std::optional<std::string> socialId;
    // Of the network itself. Every friend knows the id, so the service believes only this.
    engine::Secret socialToken{};
};
using UnlinkSocialIdParam = GetSocialIdParam;

struct LinkSocialIdParam : GetSocialIdParam {
    void Fields(engine::JsonFields& fields);

    std::string previousId{};  // the account that holds the social id so far, if any does
};

struct GetSocialIdResponse : TarnixResponse {
    // The social id is another account's, and its token is missing, has run out or isn't the network's.
    static constexpr const char* unproven = "unproven";

    void Fields(engine::JsonFields& fields);

    std::string userId;
    engine::Secret password;
};

struct CreateIdResponse : GetSocialIdResponse {
    void Fields(engine::JsonFields& fields);

    engine::Secret accessToken;
};

struct BanInfo {
    void Fields(engine::JsonFields& fields);

    std::string reason;
    std::optional<std::string> startedAt, expiredAt;
};

struct LoginResponse : TarnixResponse {
    // The service has no such account, and will never have it again: its state was set back. A wrong password
    // has another result.
    static constexpr const char* unknown = "unknown";

    void Fields(engine::JsonFields& fields);

    engine::Secret accessToken;
    std::vector<BanInfo> ban_infos;
};

using DeleteIdResponse = TarnixResponse;
using LinkSocialIdResponse = TarnixResponse;
using UnlinkSocialIdResponse = TarnixResponse;

class BanInfoMapper {
public:
    static BanRestriction ToDomain(const BanInfo& info);
    static std::vector<BanRestriction> ToDomain(const std::vector<BanInfo>& infos);
    // A text without a zone is UTC; one that is no date gives nothing.
    static std::optional<engine::Moment> ParseUtc(const std::optional<std::string>& text);
};

}  // namespace platform::ostrane
