#pragma once

#include "platform/backend_config/json_converter.h"
#include "platform/rest/rest_call.h"
#include "services/ranking/player_extras.h"

// What travels between the game and the competition service. All dates are the service's, in UTC.

namespace services::vantrell {

using JsonConverter = platform::JsonConverter;

// Item ids and amounts, in the order in which they are shown.
using Reward = engine::OrderedMap<std::string, int>;
// By rank, written as text.
using RewardTable = engine::OrderedMap<std::string, Reward>;

struct LeaderboardValue : PlayerExtras {
    void Fields(engine::JsonFields& fields);

    std::string userId;
    int score = 0;
};
// Its order is the ranking. A key begins with the player's name, up to the first "|".
using RankTable = engine::OrderedMap<std::string, std::optional<LeaderboardValue>>;

// One season of one competition.
struct RankingDocument {
    std::string RankingUniqueId() const;
    void Fields(engine::JsonFields& fields);

    std::string rankingId;
    int seasonNumber = 0;
    std::string rankingType;
    std::optional<RewardTable> rewardInfo;
    // These maps go by tier, written as text.
    std::optional<engine::OrderedMap<std::string, int>> groupSizeInfo;
    std::optional<std::vector<int>> tierClassificationInfo;
    std::optional<engine::OrderedMap<std::string, std::string>> tierGroupMap;
    std::optional<engine::OrderedMap<std::string, int>> tierGroupCapacityMap;
    engine::Moment startTime, endTime, lastTimeToJoin, lastTimeToCreateTable;
    MetaData metaData;
    bool isAlive = false;
    bool isJoinable = false;
};
using RankingDocuments = std::vector<RankingDocument>;

// The players who compete with each other in one season.
struct GroupDocument {
    std::string RankingUniqueId() const;
    void Fields(engine::JsonFields& fields);

    std::string _id;
    std::string rankingId;
    int seasonNumber = 0;
    int groupSize = 0;
    std::optional<RankTable> leaderboard;
    std::optional<engine::OrderedMap<std::string, std::string>> nameInfo;
    int tier = 0;
    std::optional<RewardTable> rewardInfo;
    engine::Moment createdAt, updatedAt;
    bool isOver = false;
    int remainingTime = 0;
};

struct DeviceParam {
    void Fields(engine::JsonFields& fields) { fields("deviceId", deviceId); }

    std::string deviceId;
};
using GetRankingDocumentsParam = DeviceParam;
using GetRewardParam = DeviceParam;
using UpdateDeviceIdRequest = DeviceParam;

struct RankingParam : DeviceParam {
    void Fields(engine::JsonFields& fields);

    std::string rankingId;
};
using GetMyGroupParam = RankingParam;
using ReceiveRewardRequest = RankingParam;
using ConfirmRequest = RankingParam;

struct RegisterParam : RankingParam {
    void Fields(engine::JsonFields& fields);

    std::string tier;
    std::string name;
};

struct SubmitParam : RankingParam {
    void Fields(engine::JsonFields& fields);

    std::string name;
    int score = 0;
};

// The three replies that bring the player's group differ only in the name of its table.
struct GroupResult : platform::RestResponse {
    std::optional<RankTable> table;
    std::optional<GroupDocument> group;
    int remainingTime = 0;  // seconds
    bool isOver = false;

protected:
    void GroupFields(engine::JsonFields& fields, std::string_view tableName);
};

struct RegisterResult : GroupResult {
    void Fields(engine::JsonFields& fields) { GroupFields(fields, "rankingGroup"); }
};

struct GetMyGroupResult : GroupResult {
    void Fields(engine::JsonFields& fields) { GroupFields(fields, "ranking"); }
};

struct SubmitResult : GroupResult {
    void Fields(engine::JsonFields& fields) { GroupFields(fields, "rankings"); }
};

struct GetRankingsResult : platform::RestResponse {
    void Fields(engine::JsonFields& fields);

    std::optional<RankingDocuments> rankings;
};

// Every ranking on offer, and the groups in which the player stands.
struct GetRankingDocumentsResult : GetRankingsResult {
    void Fields(engine::JsonFields& fields);
    bool HasGroupIn(const std::string& rankingUniqueId) const;

    std::optional<std::vector<GroupDocument>> groups;
    engine::Moment serverTime;
};

struct ReceiveRewardResponse : platform::RestResponse {
    void Fields(engine::JsonFields& fields);

    std::optional<Reward> reward;
    // The ids of the round that this device has closed last. A service need not tell.
    std::optional<std::vector<std::string>> closedByDevice;
};

struct GetRewardResult : platform::RestResponse {
    void Fields(engine::JsonFields& fields);

    MetaData reward;
    std::optional<std::vector<std::string>> rankingIds;
};

using ConfirmResponse = platform::RestResponse;
using UpdateDeviceIdResponse = platform::RestResponse;

}  // namespace services::vantrell
