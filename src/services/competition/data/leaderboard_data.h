#pragma once

#include "services/competition/data/vantrell_item_data.h"

namespace services::vantrell {

// The table of one group at one moment. Once handed out it never changes, so a screen may keep it.
struct LeaderboardData {
    // In seconds from now.
    void SetEndTime(int remainingTime);
    void Fields(engine::JsonFields& fields);

    engine::Moment localEndTime;  // on the device's clock
    bool isOver = false;
    std::vector<std::shared_ptr<VantrellItemData>> itemDatas;
    std::optional<std::string> groupId;
    int tier = 0;
    engine::Moment groupCreatedAt;  // UTC
};

using SharedLeaderboard = std::shared_ptr<const LeaderboardData>;

}  // namespace services::vantrell
