#include "services/competition/data/vantrell_my_data.h"

#include "platform/account/ostrane_helper.h"

#include <algorithm>

namespace services::vantrell {

namespace {

// Unsigned, so that an absurd stored score wraps round instead of being undefined.
int Sum(int score, int more, int less = 0) {
    return static_cast<int>(unsigned(score) + unsigned(more) - unsigned(less));
}

}  // namespace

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
        TakeScore(row->Score());
        rank = place;
        metaDatas = row->MetaData();
        myItemData = row;
    }
}

// Another phone may have closed the former group and joined the next, which its points must not reach.
void VantrellMyData::TakeGroup(const std::string& newGroupId) {
    if (newGroupId.empty()) return;
    if (!groupId.empty() && groupId != newGroupId) {
        score = newScore;
        lastSubmittedScore = sentScore = 0;
    }
    groupId = newGroupId;
}

void VantrellMyData::TakeScore(int scoreOnService) {
    if (scoreOnService >= sentScore) lastSubmittedScore = std::max(lastSubmittedScore, sentScore);
    if (scoreOnService > lastSubmittedScore) {
        score = Sum(score, scoreOnService, lastSubmittedScore);
        lastSubmittedScore = scoreOnService;
    }
    isNeedSubmit = scoreOnService < score;
}

void VantrellMyData::NoteSending() {
    sentScore = score;
    newScore = 0;
}

void VantrellMyData::NoteAnswer(int sent, const LeaderboardData* table) {
    const std::optional<std::string> myId = platform::OstraneHelper::UserId();
    const auto isOvertaken = [&](const auto& row) { return row->UserId() == myId && row->Score() > sent; };
    // Another phone was faster, and the service keeps the higher of two scores.
    const bool isLost = table && std::ranges::any_of(table->itemDatas, isOvertaken);
    if (!isLost) lastSubmittedScore = std::max(lastSubmittedScore, sent);
    sentScore = 0;
}

void VantrellMyData::AppendScore(int scoreDelta) {
    score = Sum(score, scoreDelta);
}

void VantrellMyData::AppendNewScore(int scoreDelta) {
    AppendScore(scoreDelta);
    newScore += scoreDelta;
}

bool VantrellMyData::TakeNewScoreBack(int scoreDelta) {
    if (newScore < scoreDelta) return false;
    newScore -= scoreDelta;
    return true;
}

void VantrellMyData::Fields(engine::JsonFields& fields) {
    fields("rankingUniqueId", rankingUniqueId);
    fields("localEndTime", localEndTime, engine::DateKind::Local);
    fields("score", score);
    fields("lastSubmittedScore", lastSubmittedScore);
    fields("sentScore", sentScore);
    fields("rank", rank);
    fields("isAlive", isAlive);
    fields("isJoinable", isJoinable);
    fields("metaDatas", metaDatas);
    fields("groupId", groupId);
}

}  // namespace services::vantrell
