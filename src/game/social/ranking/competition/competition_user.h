#pragma once

#include "game/social/ranking/competition/competition_delegate.h"
#include "services/competition/vantrell_user.h"

#include <limits>

namespace game {

namespace vantrell = services::vantrell;

// What the client is told of an event in which each cleared level scores one point, however far the device is
// ahead of the service. The tiers are the event's own.
template <typename Event, typename Row>
class CompetitionUser : public vantrell::IVantrellUser {
public:
    std::string Key() const final { return Event::Key; }
    int SubmitScoreDelta() const final { return 1; }
    int AllowedLocalServerScoreDiffWithBackup() const final { return std::numeric_limits<int>::max(); }
    std::string Name() const final { return Event::MyName(); }
    bool IsTarget(const vantrell::RankingDocument& ranking) const final {
        return ranking.rankingType == Event::RankingType;
    }
    std::shared_ptr<vantrell::VantrellItemData> CreateVantrellItemData(
        const std::string& name, const vantrell::LeaderboardValue* leaderboardValue, int rank) const final {
        return Row::Create(name, leaderboardValue, rank);
    }

protected:
    // The tier after the leading boundaries that the player has passed.
    static int TierAfter(const vantrell::RankingDocument& ranking, const auto& hasPassed) {
        if (!ranking.tierClassificationInfo) return 1;
        const std::vector<int>& boundaries = *ranking.tierClassificationInfo;
        return static_cast<int>(std::ranges::find_if_not(boundaries, hasPassed) - boundaries.begin()) + 1;
    }
};

}  // namespace game
