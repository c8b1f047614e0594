#include "services/competition/data/vantrell_my_data.h"

#include "platform/account/ostrane_helper.h"

namespace services::vantrell {

SharedMyData VantrellMyData::Create(const RankingDocument& rankingDoc) {
    auto created = std::make_shared<VantrellMyData>();
    created->UpdateWithRankingDocument(rankingDoc);
    return created;
}

void VantrellMyData::UpdateWithRankingDocument(const RankingDocument& rankingDoc) {
    rankingUniqueId = rankingDoc.RankingUniqueId();
    isAlive = rankingDoc.isAlive;
    isJoinable = rankingDoc.isJoinable;
}

void VantrellMyData::UpdateWithLeaderboardData(const LeaderboardData& leaderboardData) {
    localEndTime = leaderboardData.localEndTime;
    TakeGroup(leaderboardData.groupId.value_or(""));
    const std::optional<std::string> myId = platform::OstraneHelper::UserId();
    int place = 0;
    for (const auto& row : leaderboardData.itemDatas) {
        ++place;
        if (row->UserId() != myId) continue;
        isNeedSubmit = row->Score() < score;
        if (!isNeedSubmit) score = lastSubmittedScore = row->Score();
        rank = place;
        metaDatas = row->MetaData();
        myItemData = row;
    }
}

// Another phone may have closed the former group and joined the next, which its points must not reach.
void VantrellMyData::TakeGroup(const std::string& newGroupId) {
    if (newGroupId.empty()) return;
    if (!groupId.empty() && groupId != newGroupId) score = lastSubmittedScore = 0;
    groupId = newGroupId;
}

// Unsigned, so that an absurd stored score wraps round instead of being undefined.
void VantrellMyData::AppendScore(int scoreDelta) {
    score = static_cast<int>(static_cast<unsigned>(score) + static_cast<unsigned>(scoreDelta));
}

void VantrellMyData::Fields(engine::JsonFields& fields) {
    fields("rankingUniqueId", rankingUniqueId);
    fields("localEndTime", localEndTime, engine::DateKind::Local);
    fields("score", score);
    fields("lastSubmittedScore", lastSubmittedScore);
    fields("rank", rank);
    fields("isAlive", isAlive);
    fields("isJoinable", isJoinable);
    fields("metaDatas", metaDatas);
    fields("groupId", groupId);
}

}  // namespace services::vantrell
