/*
 * Posts a request record as JSON to the leaderboard service and gives back the record read from
 * the reply, or nothing. Each public method hands Call a log name, a path and a reply type.
 * RequestOf joins these with the shared settings, CallRestApi awaits the answer, and IsUsable
 * decides whether it may be handed on. A refused session is reported to OstraneHelper on the way.
 * Apart from the settings, nothing is kept here between calls.
 */
#include "services/leaderboard/wire/backend.h"

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/backend_request_header.h"
#include "platform/account/ostrane_helper.h"
#include "platform/rest/pooled_rest_call.h"
#include "services/leaderboard/wire/marquel_config.h"

#include <fmt/format.h>

namespace services::marquel {
namespace {

using foundation::Assertion;
using foundation::QorviLogger;
using platform::RestFailure;

struct BackendSettings : foundation::Singleton<BackendSettings> {
    const std::string apiRootUrl = MarquelConfig::Url();
    const float timeOutSec = static_cast<float>(MarquelConfig::TimeOutSec());
};

platform::RestRequest RequestOf(std::string_view name, std::string_view path, Backend::Token accessToken,
                                const std::string& paramJsonStr) {
    const BackendSettings& settings = BackendSettings::Instance();
    // The join adds no slash. Each path brings its leading one, so a root of "root" and
    // "/teams/list" give "root/teams/list"; a root that ends in a slash would give two.
    const std::string apiUrl = settings.apiRootUrl + std::string(path);
    // Logged ahead of the checks, so the log already holds the request when one of them complains.
    QorviLogger::Log(
        fmt::format("Marquel :: Backend :: {} / request : {} / url : {}", name, paramJsonStr, apiUrl));
    // The root is checked rather than apiUrl, which holds at least the path and so is never empty.
    Assertion::Check(!settings.apiRootUrl.empty(),
                     "Marquel :: Backend :: CallRestApi : apiUrl is null or empty");
    Assertion::Check(!paramJsonStr.empty(),
                     "Marquel :: Backend :: CallRestApi : paramJsonStr is null or empty");
    return {.url = apiUrl,
            .body = paramJsonStr,
            .timeoutSec = settings.timeOutSec,
            .headers = platform::BackendRequestHeader(accessToken).Headers(),
            .largestReply = engine::HttpRequest::longReply};
}

// True only for a reply without failure. The session is looked at first, so a refused one is
// reported as expired and not also as unreadable or as no JSON.
bool IsUsable(const platform::RestOutcome& reply, const std::string& apiUrl) {
    QorviLogger::Log("Marquel :: Backend :: error text : " + reply.error.text);
    if (reply.RefusesSession()) {
        QorviLogger::Log("Session Expired !!");
        platform::OstraneHelper::SetSessionExpire(reply.accessToken);
        return false;
    }
    if (reply.failure == RestFailure::Unreadable) {
        // Even if the check returns, the reply isn't used: the last line gives false for it.
        Assertion::Check(false, apiUrl + "::fail deserialize : " + reply.problem);
    } else if (reply.failure == RestFailure::NoJson) {
        QorviLogger::LogWarning(apiUrl + " : the reply is no JSON");
    } else if (reply.failure != RestFailure::None) {
        QorviLogger::Log("Marquel :: Backend :: error.text or resultStr problem");
    }
    return reply.failure == RestFailure::None;
}

// A coroutine, so it takes the request by value: its frame owns the copy, and request.url is still
// there after the wait. A reference would point to the temporary that Call makes, which is gone
// once Call returns.
template <typename Record>
Backend::Reply<Record> CallRestApi(platform::RestRequest request) {
    platform::RestReply<Record> reply = co_await platform::PostForJsonOnPool<Record>(request);
    if (!IsUsable(reply, request.url)) co_return std::nullopt;
    // A member of a local isn't moved by itself on co_return; without std::move the whole record
    // would be copied.
    co_return std::move(reply.record);
}

// A plain function, not a coroutine: the token and the request are read before the task is
// returned, so both references need to last only for the call, not until the reply. Record has to
// be named by the caller, as no argument reveals it.
template <typename Record>
Backend::Reply<Record> Call(std::string_view name, std::string_view path, Backend::Token accessToken,
                            const auto& request) {
    return CallRestApi<Record>(RequestOf(name, path, accessToken, engine::ToJsonText(request)));
}

}  // namespace

// Its request type is the same ListRequest that TeamsList takes, so the compiler can't tell the
// two apart; the path and the reply type make the difference.
Backend::Reply<PlayersListResponse> Backend::PlayersList(Token accessToken,
                                                         const PlayersListRequest& request) {
    return Call<PlayersListResponse>("PlayersList", "/players/list", accessToken, request);
}

Backend::Reply<PlayersUpdateResponse> Backend::PlayersUpdate(Token accessToken,
                                                             const PlayersUpdateRequest& request) {
    return Call<PlayersUpdateResponse>("PlayersUpdate", "/players/update", accessToken, request);
}

// The reply type is the bare BaseResponse, as in the other update calls, so the caller gets a
// result but no rows.
Backend::Reply<PlayersUpdateMetaDataResponse> Backend::PlayersUpdateMetaData(
    Token accessToken, const PlayersUpdateMetaDataRequest& request) {
    return Call<PlayersUpdateMetaDataResponse>("PlayersUpdateMetaData", "/players/updateMetaData",
                                               accessToken, request);
}

Backend::Reply<PlayersFriendsResponse> Backend::PlayersFriends(Token accessToken,
                                                               const PlayersFriendsRequest& request) {
    return Call<PlayersFriendsResponse>("PlayersFriends", "/players/friends", accessToken, request);
}

Backend::Reply<TeamsListResponse> Backend::TeamsList(Token accessToken, const TeamsListRequest& request) {
    return Call<TeamsListResponse>("TeamsList", "/teams/list", accessToken, request);
}

Backend::Reply<TeamsUpdateResponse> Backend::TeamsUpdate(Token accessToken,
                                                         const TeamsUpdateRequest& request) {
    return Call<TeamsUpdateResponse>("TeamsUpdate", "/teams/update", accessToken, request);
}

Backend::Reply<SeasonRegisterResponse> Backend::SeasonRegister(Token accessToken,
                                                               const SeasonRegisterRequest& request) {
    return Call<SeasonRegisterResponse>("SeasonRegister", "/season/register", accessToken, request);
}

Backend::Reply<SeasonGetLeaderBoardResponse> Backend::SeasonGetLeaderBoard(
    Token accessToken, const SeasonGetLeaderBoardRequest& request) {
    return Call<SeasonGetLeaderBoardResponse>("SeasonGetLeaderBoard", "/season/getLeaderBoard", accessToken,
                                              request);
}

// The name and the path differ here. Only the path reaches the service; the name goes to the log.
Backend::Reply<SeasonGetOngoingResponse> Backend::SeasonGetOngoing(Token accessToken,
                                                                   const SeasonGetOngoingRequest& request) {
    return Call<SeasonGetOngoingResponse>("SeasonGetOngoing", "/season/getOngoingSeason", accessToken,
                                          request);
}

Backend::Reply<SeasonGetTopPlayerResponse> Backend::SeasonGetTopPlayer(
    Token accessToken, const SeasonGetTopPlayerRequest& request) {
    return Call<SeasonGetTopPlayerResponse>("SeasonGetTopPlayer", "/season/getTopPlayer", accessToken,
                                            request);
}

Backend::Reply<SeasonUpdateResponse> Backend::SeasonUpdate(Token accessToken,
                                                           const SeasonUpdateRequest& request) {
    return Call<SeasonUpdateResponse>("SeasonUpdate", "/season/update", accessToken, request);
}

}  // namespace services::marquel
