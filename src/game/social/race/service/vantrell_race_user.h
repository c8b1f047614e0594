#pragma once

#include "services/competition/vantrell_user.h"

#include <limits>

namespace game {

// The race, as the competition client sees it. Each season has a ranking id of its own.
class VantrellRaceUser final : public services::vantrell::IVantrellUser {
public:
    std::string Key() const override;
    int SubmitScoreDelta() const override { return 1; }
    int AllowedLocalServerScoreDiffWithBackup() const override { return std::numeric_limits<int>::max(); }
    // The rivals begin at 0 too.
    bool JoinsWithCarriedPoints() const override { return false; }
    std::string Name() const override;
    int GetTier(const services::vantrell::RankingDocument& targetRanking) const override;
    bool IsTarget(const services::vantrell::RankingDocument& ranking) const override;
    std::shared_ptr<services::vantrell::VantrellItemData> CreateVantrellItemData(
        const std::string& name, const services::vantrell::LeaderboardValue* leaderboardValue,
        int rank) const override;
};

}  // namespace game
