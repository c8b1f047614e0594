#pragma once

#include "platform/account/service/records.h"
#include "platform/account/service/result.h"

namespace platform::ostrane {

// The client of the account service. It keeps the addresses and the time-out that it finds at its first use.
// No call fails; one without its token sends nothing.
class Backend {
public:
    using Secret = engine::Secret;

    static engine::Task<Result<CreateIdResponse>> CreateId();
    static engine::Task<Result<LoginResponse>> Login(const LoginParam& param);
    static engine::Task<Result<DeleteIdResponse>> DeleteId(const Secret& accessToken);
    static engine::Task<Result<GetSocialIdResponse>> GetSocialId(const Secret& accessToken,
                                                                 const GetSocialIdParam& param);
    static engine::Task<Result<LinkSocialIdResponse>> LinkSocialId(const Secret& accessToken,
                                                                   const LinkSocialIdParam& param);
    static engine::Task<Result<UnlinkSocialIdResponse>> UnlinkSocialId(const Secret& accessToken,
                                                                       const UnlinkSocialIdParam& param);
    // This one follows the settings as they are now.
    static engine::Task<Result<bool>> CheckNetwork();
};

}  // namespace platform::ostrane
