#pragma once

#include "engine/core/secret.h"
#include "services/leaderboard/wire/season_records.h"

namespace services::marquel {

// The calls of the leaderboard service. It keeps the settings that it finds at its first use, and reads
// replies on another thread. Every failure gives nothing; a reply's `result` is the caller's to judge.
class Backend {
public:
    using Token = const engine::Secret&;
    template <typename Record>
    using Reply = engine::Task<std::optional<Record>>;

    static Reply<PlayersListResponse> PlayersList(Token accessToken, const PlayersListRequest& request);
    static Reply<PlayersUpdateResponse> PlayersUpdate(Token accessToken, const PlayersUpdateRequest& request);
    static Reply<PlayersUpdateMetaDataResponse> PlayersUpdateMetaData(
        Token accessToken, const PlayersUpdateMetaDataRequest& request);
    static Reply<PlayersFriendsResponse> PlayersFriends(Token accessToken,
                                                        const PlayersFriendsRequest& request);
    static Reply<TeamsListResponse> TeamsList(Token accessToken, const TeamsListRequest& request);
    static Reply<TeamsUpdateResponse> TeamsUpdate(Token accessToken, const TeamsUpdateRequest& request);
    static Reply<SeasonRegisterResponse> SeasonRegister(Token accessToken,
                                                        const SeasonRegisterRequest& request);
    static Reply<SeasonGetLeaderBoardResponse> SeasonGetLeaderBoard(
        Token accessToken, const SeasonGetLeaderBoardRequest& request);
    static Reply<SeasonGetOngoingResponse> SeasonGetOngoing(Token accessToken,
                                                            const SeasonGetOngoingRequest& request);
    static Reply<SeasonGetTopPlayerResponse> SeasonGetTopPlayer(Token accessToken,
                                                                const SeasonGetTopPlayerRequest& request);
    static Reply<SeasonUpdateResponse> SeasonUpdate(Token accessToken, const SeasonUpdateRequest& request);
};

}  // namespace services::marquel
