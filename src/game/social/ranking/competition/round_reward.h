#pragma once

#include "game/meta/economy/rewards/reward_info.h"
#include "services/competition/wire/records.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

// A claim whose confirmation has been sent and not answered. The service forgets entry and reward as it
// confirms, so after a stop or a lost reply only this note knows what the player has won. Each competition
// has one, under the key of its user.
struct OpenClaim {
    // None unless it is this account's.
    static std::optional<OpenClaim> Load(const std::string& competition);
    // The same, once the client knows that the player has no entry any more: nobody else will pay it.
    static std::optional<OpenClaim> LoadLost(const std::string& competition);
    static void Note(const std::string& competition, services::vantrell::Reward items,
                     std::string groupId = "");
    // In the same batch as the payment.
    static void Forget(const std::string& competition);

    static services::vantrell::Reward ItemsOf(const std::vector<RewardInfo>& rewards);
    static std::vector<RewardInfo> RewardsOf(const services::vantrell::Reward& items);

    void Fields(engine::JsonFields& fields);

    std::string userId, groupId;
    services::vantrell::Reward items;
};

}  // namespace game
