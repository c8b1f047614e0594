/*
 * Ties the members of the service's records to the names they have in JSON, and builds the id of a
 * season. A derived record lets its base list its fields first, so shared ones are named in one
 * place. The replies that bring a group share GroupFields, and each passes the name of its own
 * table. Rankings and groups find each other by the text that UniqueIdOf makes.
 */
#include "services/competition/wire/records.h"

#include "platform/rest/others_rows.h"

#include <algorithm>

#include <fmt/format.h>

namespace services::vantrell {
namespace {

using engine::JsonFields;

// The id "rush" and season 3 give "rush-3". Rankings and groups must both get their id from here,
// for they are compared as text.
std::string UniqueIdOf(const std::string& rankingId, int seasonNumber) {
    return fmt::format("{0}-{1}", rankingId, seasonNumber);
}

}  // namespace

void LeaderboardValue::Fields(JsonFields& fields) {
    fields("userId", userId);
    fields("score", score);
    PlayerExtras::Fields(fields);
}

std::string RankingDocument::RankingUniqueId() const {
    return UniqueIdOf(rankingId, seasonNumber);
}

void RankingDocument::Fields(JsonFields& fields) {
    fields("rankingId", rankingId);
    fields("seasonNumber", seasonNumber);
    fields("rankingType", rankingType);
    fields("rewardInfo", rewardInfo);
    fields("groupSizeInfo", groupSizeInfo);
    fields("tierClassificationInfo", tierClassificationInfo);
    fields("tierGroupMap", tierGroupMap);
    fields("tierGroupCapacityMap", tierGroupCapacityMap);
    fields("startTime", startTime);
    fields("endTime", endTime);
    fields("lastTimeToJoin", lastTimeToJoin);
    fields("lastTimeToCreateTable", lastTimeToCreateTable);
    fields("metaData", metaData);
    fields("isAlive", isAlive);
    fields("isJoinable", isJoinable);
    // No member holds this id. It is computed from rankingId and seasonNumber, which therefore
    // stand above it.
    fields.Derived("rankingUniqueId", RankingUniqueId());
}

std::string GroupDocument::RankingUniqueId() const {
    return UniqueIdOf(rankingId, seasonNumber);
}

void GroupDocument::Fields(JsonFields& fields) {
    fields("_id", _id);
    fields("rankingId", rankingId);
    fields("seasonNumber", seasonNumber);
    fields("groupSize", groupSize);
    // Both tables go through OthersRows, as does the table in GroupFields; a change in how one is
    // handled concerns the others.
    platform::OthersRows(fields, "leaderboard", leaderboard);
    platform::OthersRows(fields, "nameInfo", nameInfo);
    fields("tier", tier);
    fields("rewardInfo", rewardInfo);
    fields("createdAt", createdAt);
    fields("updatedAt", updatedAt);
    fields("isOver", isOver);
    fields("remainingTime", remainingTime);
    fields.Derived("rankingUniqueId", RankingUniqueId());
}

void RankingParam::Fields(JsonFields& fields) {
    DeviceParam::Fields(fields);
    fields("rankingId", rankingId);
}

// Through RankingParam and DeviceParam, the request carries deviceId, rankingId, tier and name
// side by side in one object.
void RegisterParam::Fields(JsonFields& fields) {
    RankingParam::Fields(fields);
    fields("tier", tier);
    fields("name", name);
}

void SubmitParam::Fields(JsonFields& fields) {
    RankingParam::Fields(fields);
    fields("name", name);
    fields("score", score);
}

// Whether the reply calls its table "rankingGroup", "ranking" or "rankings", it belongs to the
// member `table`, so whoever uses a GroupResult need not know which call brought it.
void GroupResult::GroupFields(JsonFields& fields, std::string_view tableName) {
    RestResponse::Fields(fields);
    platform::OthersRows(fields, tableName, table);
    fields("group", group);
    fields("remainingTime", remainingTime);
    fields("isOver", isOver);
}

void GetRankingsResult::Fields(JsonFields& fields) {
    RestResponse::Fields(fields);
    fields("rankings", rankings);
}

void GetRankingDocumentsResult::Fields(JsonFields& fields) {
    GetRankingsResult::Fields(fields);
    fields("groups", groups);
    // The refresh counts a ranking's remaining seconds from this time to its endTime, so the
    // device's own clock has no part in it.
    fields("serverTime", serverTime);
}

// False also when the reply has no groups at all. The season counts: with a group in "rush-3"
// only, asking for "rush-4" gives false.
bool GetRankingDocumentsResult::HasGroupIn(const std::string& rankingUniqueId) const {
    return groups && std::ranges::count(*groups, rankingUniqueId, &GroupDocument::RankingUniqueId) > 0;
}

void ReceiveRewardResponse::Fields(JsonFields& fields) {
    RestResponse::Fields(fields);
    fields("reward", reward);
    fields("closedByDevice", closedByDevice, engine::JsonNulls::Omit);
}

// Here `reward` is MetaData, while ReceiveRewardResponse has a Reward map under the same JSON
// name, so the two replies can't stand in for each other.
void GetRewardResult::Fields(JsonFields& fields) {
    RestResponse::Fields(fields);
    fields("reward", reward);
    fields("rankingIds", rankingIds);
}

}  // namespace services::vantrell
