#pragma once

#include "services/competition/data/leaderboard_data.h"

namespace services::vantrell {

// Where the player stands in a ranking that he has joined. The client and the screens share one object.
struct VantrellMyData {
    static std::shared_ptr<VantrellMyData> Create(const RankingDocument& rankingDoc);

    void UpdateWithRankingDocument(const RankingDocument& rankingDoc);
    // The score never goes down in one group: where the service has less, it is marked to be sent again.
    // Where it has more, another phone has scored, and the points that wait here come on top.
    void UpdateWithLeaderboardData(const LeaderboardData& leaderboardData);
    void AppendScore(int scoreDelta);
    // A point that was just won counts in the next group, if it hasn't been sent to this one.
    void AppendNewScore(int scoreDelta);
    bool TakeNewScoreBack(int scoreDelta);

    // Around each request that brings the score to the service. Without a good answer it may have arrived all
    // the same, which the next table tells.
    void NoteSending();
    void NoteAnswer(int sent, const LeaderboardData* table);

    void Fields(engine::JsonFields& fields);

    std::string rankingUniqueId;
    engine::Moment localEndTime;  // on the device's clock
    int score = 0;
    int lastSubmittedScore = 0;  // the highest that the service is known to have
    int sentScore = 0;           // the one that went to it last, until that is known to have arrived
    int rank = 0;                // from 1; 0 until it is known
    bool isAlive = true;
    bool isJoinable = true;
    MetaData metaDatas = engine::JsonObject();
    std::string groupId;  // empty until it is known

    // These are not stored.
    bool isNeedSubmit = false;
    int newScore = 0;  // in no request yet
    std::shared_ptr<VantrellItemData> myItemData;

private:
    void TakeGroup(const std::string& newGroupId);
    void TakeScore(int scoreOnService);
};

using SharedMyData = std::shared_ptr<VantrellMyData>;

}  // namespace services::vantrell
