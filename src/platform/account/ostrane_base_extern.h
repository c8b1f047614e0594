#pragma once

#include "engine/core/secret.h"
#include "engine/core/tasks/task.h"

#include <optional>
#include <string>

namespace platform {

// For tools outside the game's own flows. The awaited calls send nothing until this device's account is
// ready. A cancelled token ends only the wait; like every failure, it gives nothing or false.
class OstraneBaseExtern {
public:
    struct LoginInfo {
        std::string ToString() const { return "userId:" + userId; }

        std::string userId;
        engine::Secret password, accessToken;
    };

    // All empty on a device without an account.
    static std::optional<LoginInfo> GetCurrentLoginInfo();
    // The device uses that account from now on. Its game data is the caller's to replace.
    static bool ReplaceCurrentUserInfoWithRequestedInfo(const LoginInfo& info);

    // These two only fetch a token: the device keeps its account.
    static engine::Task<std::optional<LoginInfo>> LoginWithRequestedInfoAsync(
        std::string userId, engine::Secret password, engine::CancellationToken token);
    static engine::Task<std::optional<LoginInfo>> GetLinkedSocialInfoAsync(std::string socialType,
                                                                           std::string socialId,
                                                                           engine::CancellationToken token);
    static engine::Task<bool> LinkSocialInfoToServerAsync(std::string socialType, std::string socialId,
                                                          engine::CancellationToken token);
};

}  // namespace platform
