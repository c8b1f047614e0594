#pragma once

#include "services/leaderboard/rows/marquel_item_data_collection.h"
#include "services/leaderboard/wire/season_records.h"

namespace services::marquel {

// What the game tells the client about the player.
class IExternalFunctionsDelegate {
public:
    virtual ~IExternalFunctionsDelegate() = default;

    virtual bool IsReadyTeamAPI() const = 0;
    virtual std::string MyTeamId() const = 0;
    virtual std::string MyName() const = 0;
    // Empty: the device's.
    virtual std::string MyCountry() const = 0;
};

// The leaderboard client, ready from its first use to the end of the run. Main thread only. No operation
// fails; a status is QorviConstants::Success or Fail. Fetches and uploads go on to their end when their
// caller doesn't.
class MarquelHelper {
public:
    template <typename Response>
    using SeasonReply = engine::Task<std::optional<Response>>;

    // The program's start calls these two before the account's.
    static void SetExternalFunctionsDelegate(
        std::shared_ptr<const IExternalFunctionsDelegate> functionsDelegate);
    static void SetOstraneCallback();
    // Whether the account's start fetches both lists. Off, unless it is set.
    static void SetCacheOnStart(bool cacheOnStart);

    // May be none.
    static const IExternalFunctionsDelegate* ExFunctions();
    static std::string Country();
    // The members that a team may have; 0 until there is a list of teams.
    static int TeamCapacity();

    // At most an hour old, while the service answers; otherwise the former rows, and during an outage those
    // of the cache files. The collections are the client's own, and are refilled by each fetch.
    static engine::Task<const MarquelPlayerItemDataCollection*> GetLocalPlayerItemDataCollection();
    static engine::Task<const MarquelPlayerItemDataCollection*> GetGlobalPlayerItemDataCollection();
    static engine::Task<const MarquelTeamItemDataCollection*> GetLocalTeamItemDataCollection();
    static engine::Task<const MarquelTeamItemDataCollection*> GetGlobalTeamItemDataCollection();
    // Fetched each time. During an outage the last ones, or none.
    static engine::Task<const MarquelFriendItemDataCollection*> GetFriendItemDataCollection();

    static bool IsWillUpdatePlayersCache();
    static bool IsWillUpdateTeamsCache();
    // Starts both fetches, and doesn't wait for them.
    static void UpdateAllCaches();
    // The next read of each list fetches it.
    static void ReserveUpdateAllCaches();

    // What another try wouldn't change; without an answer it gives QorviConstants::Fail.
    static constexpr int refused = -2;
    static engine::Task<int> UploadPlayerData(std::string name, int score1, int score2,
                                              MetaData metaData = {});
    // The game has run before, but no upload has ever succeeded.
    static bool IsNeedMigration();

    // Each gives nothing unless the service has agreed.
    static SeasonReply<SeasonGetOngoingResponse> GetSeasonOngoing();
    static SeasonReply<SeasonGetTopPlayerResponse> GetSeasonTopPlayer(int count);
    static SeasonReply<SeasonUpdateResponse> UpdateSeason(std::string seasonId, std::string country,
                                                          std::string name, int score, MetaData metaData);
    static SeasonReply<SeasonRegisterResponse> RegisterSeason(std::string seasonId, std::string country,
                                                              std::string name, MetaData metaData);
    static SeasonReply<SeasonGetLeaderBoardResponse> GetSeasonLeaderBoard(std::string seasonId,
                                                                          std::string country);
};

}  // namespace services::marquel
