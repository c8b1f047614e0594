#pragma once

#include "platform/backend_config/json_converter.h"
#include "platform/rest/rest_call.h"
#include "services/ranking/player_extras.h"

// What travels between the game and the leaderboard service about players and teams.

namespace services::marquel {

using JsonConverter = platform::JsonConverter;
using BaseResponse = platform::RestResponse;
// One that is unset is sent as null.
using Text = std::optional<std::string>;

// What a row is made of.
struct IResponseItemData {
    virtual ~IResponseItemData() = default;
};
// The best first. An entry is none where the service sent null.
template <typename Item>
using RankedList = std::optional<std::vector<std::shared_ptr<const Item>>>;

struct UserItemData : IResponseItemData, PlayerExtras {
    void Fields(engine::JsonFields& fields);

    std::string userId, name;
    int score1 = 0;
    int score2 = 0;
    std::string country;
};
struct PlayerItemData final : UserItemData {};
struct FriendItemData final : UserItemData {};

struct TeamItemData final : IResponseItemData {
    void Fields(engine::JsonFields& fields);

    std::string teamId, name;
    int score = 0;
    int memberCount = 0;
    std::string country;
    MetaData metaData;
};

struct ListRequest {
    void Fields(engine::JsonFields& fields) { fields("country", country); }

    Text country;
};
using PlayersListRequest = ListRequest;
using TeamsListRequest = ListRequest;

struct PlayersUpdateRequest {
    void Fields(engine::JsonFields& fields);

    Text userId, name;
    int score1 = 0;
    int score2 = 0;
    Text country;
    MetaData metaData;
};

struct PlayersUpdateMetaDataRequest {
    void Fields(engine::JsonFields& fields);

    std::vector<std::string> userIds;
    MetaData metaData;
};

struct PlayersFriendsRequest {
    void Fields(engine::JsonFields& fields) { fields("userIds", userIds); }

    std::vector<std::string> userIds;
};

struct TeamsUpdateRequest {
    void Fields(engine::JsonFields& fields);

    Text teamId, name;
    int score = 0;
    int memberCount = 0;
    Text country;
    MetaData metaData;
};

// `local` is the list of the country that was asked for.
struct PlayersListResponse : BaseResponse {
    void Fields(engine::JsonFields& fields);

    RankedList<PlayerItemData> global, local;
};

struct PlayersFriendsResponse : BaseResponse {
    void Fields(engine::JsonFields& fields);

    RankedList<FriendItemData> friends;
};

struct TeamsListResponse : BaseResponse {
    void Fields(engine::JsonFields& fields);

    int capacity = 0;
    RankedList<TeamItemData> global, local;
};

using PlayersUpdateResponse = BaseResponse;
using PlayersUpdateMetaDataResponse = BaseResponse;
using TeamsUpdateResponse = BaseResponse;

}  // namespace services::marquel
