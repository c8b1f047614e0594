#pragma once

#include "services/competition/data/vantrell_item_data.h"

namespace game {

namespace vantrell = services::vantrell;

// One participant of the rush or the league, with what his row shows of his team.
class CompetitionItemData : public vantrell::VantrellItemData {
public:
    void SetData(const std::string& name, const vantrell::LeaderboardValue* leaderboardValue,
                 int rank) override;
    const services::TeamInfo* TeamInfo() const override { return TeamInMetaData(); }
    const platform::common_db::CommonDBData* Common() const override { return nullptr; }

    bool IsMine() const;
    bool HasTeam() const { return hasTeam; }
    // 0 without team information, -1 when that has no badge.
    int TeamBadgeIndex() const { return teamBadgeIndex; }
    // Empty without team information.
    std::string TeamId() const { return TeamInfo() ? TeamInfo()->teamId : ""; }
    std::string TeamName() const { return TeamInfo() ? TeamInfo()->teamName : ""; }

protected:
    explicit CompetitionItemData(const char* className) : className(className) {}

    template <typename Row>
    static std::shared_ptr<Row> CreateRow(const std::string& name,
                                          const vantrell::LeaderboardValue* leaderboardValue, int rank) {
        auto row = std::make_shared<Row>();
        row->SetData(name, leaderboardValue, rank);
        return row;
    }

private:
    const char* className;
    int teamBadgeIndex = 0;
    bool hasTeam = false;
};

}  // namespace game
