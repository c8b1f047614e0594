/*
 * Names the JSON keys of what the account service is sent and what it answers, and turns its bans
 * into the domain's type. A derived record runs its base's Fields first, then adds its own keys.
 */
#include "platform/account/service/records.h"

#include "engine/core/iso_date.h"

namespace platform::ostrane {

void LoginParam::Fields(engine::JsonFields& fields) {
    fields("userId", userId);
    fields("password", password);
}

void GetSocialIdParam::Fields(engine::JsonFields& fields) {
    fields("socialType", socialType);
    fields("socialId", socialId);
    fields("socialToken", socialToken);
}

// Without the call to the base, the social type, id and token would be missing from the request.
void LinkSocialIdParam::Fields(engine::JsonFields& fields) {
    GetSocialIdParam::Fields(fields);
    fields("previousId", previousId);
}

void GetSocialIdResponse::Fields(engine::JsonFields& fields) {
    TarnixResponse::Fields(fields);
    fields("userId", userId);
    fields("password", password);
}

// The longest chain: the common reply, then userId and password, then the token.
void CreateIdResponse::Fields(engine::JsonFields& fields) {
    GetSocialIdResponse::Fields(fields);
    fields("accessToken", accessToken);
}

void BanInfo::Fields(engine::JsonFields& fields) {
    fields("reason", reason);
    fields("startedAt", startedAt);
    fields("expiredAt", expiredAt);
}

void LoginResponse::Fields(engine::JsonFields& fields) {
    TarnixResponse::Fields(fields);
    fields("accessToken", accessToken);
    fields("ban_infos", ban_infos);
}

BanRestriction BanInfoMapper::ToDomain(const BanInfo& info) {
    return {info.reason, ParseUtc(info.startedAt), ParseUtc(info.expiredAt)};
}

// Keeps the order and drops none: a ban whose dates are missing or unreadable still counts, with
// those moments empty.
std::vector<BanRestriction> BanInfoMapper::ToDomain(const std::vector<BanInfo>& infos) {
    std::vector<BanRestriction> restrictions;
    for (const BanInfo& info : infos)
        restrictions.push_back(ToDomain(info));
    return restrictions;
}

std::optional<engine::Moment> BanInfoMapper::ParseUtc(const std::optional<std::string>& text) {
    return text ? engine::ParseIso8601(*text) : std::nullopt;
}

}  // namespace platform::ostrane
