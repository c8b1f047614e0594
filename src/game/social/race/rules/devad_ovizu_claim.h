#pragma once

#include "game/meta/economy/rewards/reward_info.h"
#include "services/competition/wire/records.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

// A claim whose confirmation has been sent and not answered. The service forgets table and reward as it
// confirms, so after a stop or a lost reply only this note knows what the player has won.
struct DevadOvizuClaim {
    static constexpr const char* SaveKey = "DEVAD_OVIZU_CLAIM";

    // None unless it is this account's.
    static std::optional<DevadOvizuClaim> Load();
    static void Note(std::string groupId, const std::vector<RewardInfo>& rewards);
    // In the same batch as the payment.
    static void Forget();

    std::vector<RewardInfo> Rewards() const;
    void Fields(engine::JsonFields& fields);

    std::string userId, groupId;
    services::vantrell::Reward items;
};

}  // namespace game
