/*
 * Posts requests to the team service and turns each reply into a DBResult. A public method picks
 * an endpoint, makes JSON of its request and gives Ask a converter for the answer, or goes through
 * Order when only the outcome matters. Ask awaits CallRestApi, which posts and lets Accept judge
 * the reply; an unusable reply comes back as an empty record. Ask then converts a success, or has
 * the endpoint translate the reason into a code. The server's address and the timeout are shared
 * by all calls through TeamServerSettings.
 */
#include "services/team/server/qorvi_team_server_connector.h"

#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/backend_request_header.h"
#include "platform/account/ostrane_helper.h"
#include "services/team/server/endpoints.h"
#include "services/team/server/qorvi_team_data_converter.h"
#include "services/team/troupel_config.h"

#include <fmt/format.h>

namespace services::team {
namespace {

using engine::Secret;
using engine::Task;
using foundation::QorviLogger;
using Converter = QorviTeamDataConverter;

// As they were at the first call.
struct TeamServerSettings : foundation::Singleton<TeamServerSettings> {
    const float TimeoutSec = static_cast<float>(TroupelConfig::TimeOutSecond());
    // Ask appends the endpoint's path with nothing in between, so a separating slash has to be in
    // one of the two.
    const std::string ServerUrl = TroupelConfig::TroupelUrl();
};

// `what` brings its own comma and colon: with ", response: " and "{}" the line ends in
// "apiUrl:<url>, response: {}".
std::string CallLine(std::string_view apiUrl, std::string_view what, std::string_view text) {
    return fmt::format("QorviTeamServerConnector :: CallRestApi :: apiUrl:{}{}{}", apiUrl, what, text);
}

// For the log only. The mask goes into this parameter and not into the caller's request, which is
// made into the body after this call.
std::string WithoutToken(engine::JsonValue request) {
    // Set only where the key is present, since several requests have no token and the log should
    // show them as they are.
    if (request.Find("accessToken")) request.Set("accessToken", Secret::mask);
    return request.ToText();
}

// Logs how the call ended, and says whether its record counts.
bool Accept(const platform::RestOutcome& reply, const std::string& apiUrl) {
    // Logged before anything is judged, so that the text of a refused reply can be found as well.
    QorviLogger::Log(CallLine(apiUrl, ", response: ", reply.text));
    // Comes before the switch, so a refused session counts as a failure whatever reply.failure
    // says.
    if (reply.RefusesSession()) {
        QorviLogger::Log("Session Expired !!");
        platform::OstraneHelper::SetSessionExpire(reply.accessToken);
        return false;
    }
    // There is no default case: a failure without a case of its own would fall out of the switch
    // and be refused without a warning.
    switch (reply.failure) {
        case platform::RestFailure::None:
            // Says only that a record was read. Whether the service granted the request is for Ask
            // to find out, with IsSuccess.
            return true;
        case platform::RestFailure::Transport:
        case platform::RestFailure::EmptyReply:
            QorviLogger::LogWarning(CallLine(apiUrl, ", error.text : ", reply.error.text));
            QorviLogger::LogWarning(CallLine(apiUrl, ", resultString : ", reply.text));
            break;
        case platform::RestFailure::NoJson:
            QorviLogger::LogWarning(
                CallLine(apiUrl, ", deserialize fail : ", "the reply is no whole JSON object"));
            break;
        case platform::RestFailure::Unreadable:
            QorviLogger::LogWarning(CallLine(apiUrl, ", deserialize fail : ", reply.problem));
            break;
    }
    return false;
}

// The empty record stands for every failure.
template <typename Record>
Task<Record> CallRestApi(Secret accessToken, std::string apiUrl, engine::JsonValue requestObject) {
    // Nothing is posted or logged in this case; Ask sees the same empty record as after a failed
    // call.
    if (!platform::OstraneHelper::IsReady()) co_return Record();
    foundation::Assertion::Check(!accessToken.IsEmpty(),
                                 "QorviTeamServerConnector :: CallRestApi :: accessToken is null or empty");
    QorviLogger::Log(CallLine(apiUrl, ", request: ", WithoutToken(requestObject)));
    // apiUrl is needed again after this wait. The parameters are taken by value so that they live
    // in the coroutine and don't depend on the caller's objects.
    platform::RestReply<Record> reply = co_await platform::PostForJson<Record>(
        {.url = apiUrl,
         .body = requestObject.ToText(),
         .timeoutSec = TeamServerSettings::Instance().TimeoutSec,
         .headers = platform::BackendRequestHeader(accessToken).Headers(),
         .largestReply = engine::HttpRequest::longReply});
    // Must come before the two uses of reply.record below, which is dereferenced without a test of
    // its own.
    if (!Accept(reply, apiUrl)) co_return Record();
    // Has to stay ahead of the return, which moves the record's contents away.
    QorviLogger::Log(CallLine(apiUrl, ", deserialize success : ", reply.record->ToString()));
    co_return std::move(*reply.record);
}

// `convert` makes the result of an answer that says "success".
template <typename Record, typename Result>
Task<Result> Ask(const Endpoint& endpoint, Secret accessToken, engine::JsonValue request,
                 std::function<Result(const Record&)> convert) {
    // The endpoint is kept by reference across the wait and used again after it. That holds
    // because callers pass the globals of endpoints.h; a temporary would be gone by then.
    const std::string prefix = fmt::format("QorviTeamServerConnector :: {} :: ", endpoint.operation);
    // Declared outside the try so that it is still there, and empty, when the call throws.
    Record answer;
    try {
        answer = co_await CallRestApi<Record>(
            accessToken, TeamServerSettings::Instance().ServerUrl + std::string(endpoint.path),
            std::move(request));
    } catch (const engine::TaskCancelled&) {
        // Cancellation has to be caught ahead of the general handler. Otherwise it would be logged
        // as an error and the cancelled caller would get a result and carry on.
        throw;
    } catch (...) {
        // Not thrown on: the empty answer takes the same path below as a refusal that gives no
        // reason.
        QorviLogger::LogWarning(prefix + "error:" + engine::Describe(std::current_exception()));
    }
    // convert sees successful answers only, and may still return an error code, as UnlessEmpty
    // does. A refusal's reason is looked up in this endpoint's own list, a missing one as an empty
    // text.
    Result result =
        answer.IsSuccess() ? convert(answer) : Result(endpoint.CodeOf(answer.reason.value_or("")));
    // Compares addresses, so it must be the global itself and not a copy. A failed team update
    // gets no result line here; every other result does.
    if (result.IsSuccess() || &endpoint != &endpoints::TeamUpdateURL)
        QorviLogger::Log(prefix + "result:" + result.ToString());
    co_return result;
}

// For operations whose answer holds nothing beyond the outcome. This is no coroutine: accessToken
// is copied into Ask's parameter before it returns, so the reference need not last until the
// reply.
Task<DBResult<>> Order(const Endpoint& endpoint, const Secret& accessToken, engine::JsonValue request) {
    return Ask<Response, DBResult<>>(endpoint, accessToken, std::move(request),
                                     [](const Response&) { return DBErrorCode::None; });
}

// As a success, an empty one would take the player's own team or name away from him.
DBResult<Team> UnlessEmpty(Team team) {
    // The converter leaves UId empty when it gives a team up, and that is what is tested here.
    if (team.UId.empty()) return DBErrorCode::UnknownError;
    return team;
}

DBResult<TeamMember> UnlessEmpty(TeamMember member) {
    // The counterpart for a member whose record had no userID.
    if (member.UserId.empty()) return DBErrorCode::UnknownError;
    return member;
}

}  // namespace

// maxCount is captured by value because the lambda runs after this method has returned. The list
// doesn't pass through UnlessEmpty, so finding no teams is a success.
Task<DBResult<TeamList>> QorviTeamServerConnector::GetTeamListAsync(Secret accessToken,
                                                                    TeamListRequest request, int maxCount) {
    return Ask<TeamListResponse, DBResult<TeamList>>(
        endpoints::TeamListURL, accessToken, engine::ToJson(request), [maxCount](const auto& answer) {
            return Converter::ConvertTeamListResponseToTeamList(answer, maxCount);
        });
}

// The answer brings just the new team's id. A caller who wants the whole team can ask for it with
// GetTeamInfoAsync.
Task<DBResult<TeamId>> QorviTeamServerConnector::CreateTeamAsync(Secret accessToken,
                                                                 TeamCreateRequest request) {
    return Ask<TeamCreateResponse, DBResult<TeamId>>(
        endpoints::TeamCreateURL, accessToken, engine::ToJson(request),
        [](const auto& answer) { return TeamId{answer.teamId}; });
}

Task<DBResult<>> QorviTeamServerConnector::UpdateTeamAsync(Secret accessToken, TeamUpdateRequest request) {
    return Order(endpoints::TeamUpdateURL, accessToken, engine::ToJson(request));
}

// A reply that says "success" still ends as UnknownError if the team has no members list, or if a
// member row lacks a userID or repeats one.
Task<DBResult<Team>> QorviTeamServerConnector::GetTeamInfoAsync(Secret accessToken,
                                                                TeamReadInfoRequest request) {
    return Ask<TeamReadInfoResponse, DBResult<Team>>(
        endpoints::TeamReadInfoURL, accessToken, engine::ToJson(request),
        [](const auto& answer) { return UnlessEmpty(Converter::ConvertTeamInfoResponseToTeam(answer)); });
}

// Members stays empty, but CurrentMemberCount is filled, since it is taken from the list inside
// the team record.
Task<DBResult<Team>> QorviTeamServerConnector::GetTeamByUIdAsync(Secret accessToken,
                                                                 GetTeamByUIdRequest request) {
    return Ask<TeamResponse, DBResult<Team>>(
        endpoints::TeamGetTeamByUIdURL, accessToken, engine::ToJson(request),
        [](const auto& answer) { return UnlessEmpty(Converter::ConvertTeamDataToTeam(answer.team)); });
}

// The request has no accessToken field; the token goes along in the headers that CallRestApi
// makes.
Task<DBResult<>> QorviTeamServerConnector::ChangeLeaderAsync(Secret accessToken,
                                                             TeamChangeLeaderRequest request) {
    return Order(endpoints::TeamChangeLeaderURL, accessToken, engine::ToJson(request));
}

Task<DBResult<>> QorviTeamServerConnector::CreateTeamMemberAsync(Secret accessToken,
                                                                 TeamMemberCreateRequest request) {
    return Order(endpoints::TeamMemberCreateURL, accessToken, engine::ToJson(request));
}

Task<DBResult<>> QorviTeamServerConnector::UpdateTeamMemberScoreAsync(Secret accessToken,
                                                                      TeamMemberScoreUpdateRequest request) {
    return Order(endpoints::TeamMemberScoreUpdateURL, accessToken, engine::ToJson(request));
}

Task<DBResult<>> QorviTeamServerConnector::UpdateTeamMemberRankAsync(Secret accessToken,
                                                                     TeamMemberRankUpdateRequest request) {
    return Order(endpoints::TeamMemberRankUpdateURL, accessToken, engine::ToJson(request));
}

Task<DBResult<>> QorviTeamServerConnector::UpdateTeamMemberMetaDataAsync(
    Secret accessToken, TeamMemberMetaDataUpdateRequest request) {
    return Order(endpoints::TeamMemberMetaDataUpdateURL, accessToken, engine::ToJson(request));
}

// The whole record is handed on, because newLeaderName is of use to the caller besides the
// outcome.
Task<DBResult<TeamMemberDeleteResponse>> QorviTeamServerConnector::DeleteTeamMemberAsync(
    Secret accessToken, TeamMemberDeleteRequest request) {
    return Ask<TeamMemberDeleteResponse, DBResult<TeamMemberDeleteResponse>>(
        endpoints::TeamMemberDeleteURL, accessToken, engine::ToJson(request),
        [](const auto& answer) { return answer; });
}

// The request is an empty object, so the token in the headers is all that identifies the player.
Task<DBResult<TeamMember>> QorviTeamServerConnector::GetMyTeamMemberInfoAsync(
    Secret accessToken, MyTeamMemberReadRequest request) {
    return Ask<TeamMemberReadInfoResponse, DBResult<TeamMember>>(
        endpoints::TeamMemberReadInfoURL, accessToken, engine::ToJson(request), [](const auto& answer) {
            return UnlessEmpty(Converter::ConvertTeamMemberDataToTeamMember(answer.member));
        });
}

Task<DBResult<>> QorviTeamServerConnector::RefuseJoinAsync(Secret accessToken, RefuseJoinRequest request) {
    return Order(endpoints::TeamMemberRefuseJoinURL, accessToken, engine::ToJson(request));
}

}  // namespace services::team
