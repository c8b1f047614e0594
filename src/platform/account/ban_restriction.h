#pragma once

#include "engine/core/moment.h"

#include <optional>
#include <string>
#include <vector>

namespace platform {

struct RestrictionType {
    static constexpr const char* Loginban = "LOGIN_BAN";
    static constexpr const char* TeamChatBan = "TEAM_CHAT_BAN";
    static constexpr const char* Iapblock = "IAP_BLOCK";
};

// Something that an account may not do.
struct BanRestriction {
    // In the device's time; empty when it has no end.
    std::string GetExpiredAtLocalString() const;

    std::string Reason;  // a RestrictionType, or whatever else the service says
    std::optional<engine::Moment> StartedAtUtc{};
    std::optional<engine::Moment> ExpiredAtUtc{};
};

// It keeps the player out of the whole game.
bool HasLoginBan(const std::vector<BanRestriction>& restrictions);

}  // namespace platform
