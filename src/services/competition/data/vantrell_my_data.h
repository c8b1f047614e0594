#pragma once

#include "services/competition/data/leaderboard_data.h"

namespace services::vantrell {

// Where the player stands in a ranking that he has joined. The client and the screens share one object.
struct VantrellMyData {
    static std::shared_ptr<VantrellMyData> Create(const RankingDocument& rankingDoc);

    void UpdateWithRankingDocument(const RankingDocument& rankingDoc);
    // The score never goes down in one group: where the service has less, it is marked to be sent again.
    void UpdateWithLeaderboardData(const LeaderboardData& leaderboardData);
    void AppendScore(int scoreDelta);

    void Fields(engine::JsonFields& fields);

    std::string rankingUniqueId;
    engine::Moment localEndTime;  // on the device's clock
    int score = 0;
    int lastSubmittedScore = 0;
    int rank = 0;  // from 1; 0 until it is known
    bool isAlive = true;
    bool isJoinable = true;
    MetaData metaDatas = engine::JsonObject();
    std::string groupId;  // empty until it is known

    // These two are not stored.
    bool isNeedSubmit = false;
    std::shared_ptr<VantrellItemData> myItemData;

private:
    void TakeGroup(const std::string& newGroupId);
};

using SharedMyData = std::shared_ptr<VantrellMyData>;

}  // namespace services::vantrell
