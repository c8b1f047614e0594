/*
 * Sends the season calls and keeps nothing of them: the replies go straight to the caller. Each
 * method waits for the account and then hands a Backend function and its request to CheckedCall;
 * those that take a season ID report an empty one in between. The wait has to come first, because
 * CheckedCall asks for the access token when it makes the call.
 */
#include "services/leaderboard/checked_call.h"
#include "services/leaderboard/marquel_helper.h"

namespace services::marquel {

MarquelHelper::SeasonReply<SeasonGetOngoingResponse> MarquelHelper::GetSeasonOngoing() {
    constexpr const char* method = "GetSeasonOngoing";
    if (!co_await ValidateOstraneAndSession(method)) co_return std::nullopt;
    // The braces build the request, whose type follows from the Backend function, as CheckedCall
    // keeps its last parameter out of template deduction.
    co_return co_await CheckedCall(method, Backend::SeasonGetOngoing, {});
}

MarquelHelper::SeasonReply<SeasonGetTopPlayerResponse> MarquelHelper::GetSeasonTopPlayer(int count) {
    constexpr const char* method = "GetSeasonTopPlayer";
    if (!co_await ValidateOstraneAndSession(method)) co_return std::nullopt;
    co_return co_await CheckedCall(method, Backend::SeasonGetTopPlayer, {count});
}

MarquelHelper::SeasonReply<SeasonUpdateResponse> MarquelHelper::UpdateSeason(std::string seasonId,
                                                                             std::string country,
                                                                             std::string name, int score,
                                                                             MetaData metaData) {
    constexpr const char* method = "UpdateSeason";
    if (!co_await ValidateOstraneAndSession(method)) co_return std::nullopt;
    // An empty ID or name is logged and still sent, so the service's answer decides. The country
    // isn't checked.
    CheckArgument(method, "seasonId", seasonId);
    CheckArgument(method, "name", name);
    co_return co_await CheckedCall(method, Backend::SeasonUpdate,
                                   {{seasonId, country}, name, score, metaData});
}

MarquelHelper::SeasonReply<SeasonRegisterResponse> MarquelHelper::RegisterSeason(std::string seasonId,
                                                                                 std::string country,
                                                                                 std::string name,
                                                                                 MetaData metaData) {
    constexpr const char* method = "RegisterSeason";
    if (!co_await ValidateOstraneAndSession(method)) co_return std::nullopt;
    CheckArgument(method, "seasonId", seasonId);
    CheckArgument(method, "name", name);
    // The inner braces group the season ID and the country, the same two values that
    // GetSeasonLeaderBoard sends alone.
    co_return co_await CheckedCall(method, Backend::SeasonRegister, {{seasonId, country}, name, metaData});
}

MarquelHelper::SeasonReply<SeasonGetLeaderBoardResponse> MarquelHelper::GetSeasonLeaderBoard(
    std::string seasonId, std::string country) {
    constexpr const char* method = "GetSeasonLeaderBoard";
    if (!co_await ValidateOstraneAndSession(method)) co_return std::nullopt;
    CheckArgument(method, "seasonId", seasonId);
    co_return co_await CheckedCall(method, Backend::SeasonGetLeaderBoard, {seasonId, country});
}

}  // namespace services::marquel
