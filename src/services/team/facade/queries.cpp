#include "services/team/facade/operate.h"
#include "services/team/server/qorvi_team_server_connector.h"

#include <algorithm>

#include <fmt/format.h>

namespace services::team {

using engine::Task;
using foundation::QorviLogger;
using Server = QorviTeamServerConnector;

namespace {

void LogCache(std::string_view operation, std::string_view what, engine::TimeSpan left) {
    QorviLogger::Log(fmt::format("TeamDBController :: {} :: {}, Caching will expire after {} sec..",
                                 operation, what,
                                 std::chrono::duration_cast<std::chrono::seconds>(left).count() % 60));
}

}  // namespace

Task<DBResult<TeamList>> TeamDBController::FetchTeamList(std::optional<std::string> country,
                                                         std::string search, int maxCount) {
    const TeamListRequest request{country ? *country : Settings().CurrentLocale(), search};
    DBResult<TeamList> list = co_await Server::GetTeamListAsync(Settings().AccessToken(), request, maxCount);
    const std::string me = Settings().MyUserId();
    std::erase_if(list.data.Teams,
                  [&](const Team& team) { return std::ranges::count(team.BlackList, me) > 0; });
    co_return list;
}

Task<DBResult<TeamList>> TeamDBController::GetTeamListAsync(std::optional<std::string> country, int maxCount,
                                                            Force forceUpdate) {
    return Operate<TeamList>("GetTeamListAsync", Needs::Connection, [=, this]() -> Operation<TeamList> {
        const engine::Moment now = GetServerTime();
        if (forceUpdate == Force::No && teamListCachingExpiredTime > now) {
            LogCache("GetTeamListAsync", "return cached results", teamListCachingExpiredTime - now);
            co_return cachedTeamList;
        }
        const DBResult<TeamList> list = co_await FetchTeamList(country, "", maxCount);
        if (list.IsSuccess()) {
            LogCache("GetTeamListAsync", "update cache", Settings().TeamListCachingTimeSpan());
            cachedTeamList = list.data;
            teamListCachingExpiredTime = GetServerTime() + Settings().TeamListCachingTimeSpan();
        }
        QorviLogger::Log(Line("GetTeamListAsync :: error: ") + engine::EnumName(list.error));
        co_return list;
    });
}

Task<DBResult<TeamList>> TeamDBController::SearchTeamAsync(std::string teamName,
                                                           std::optional<std::string> country, int maxCount) {
    return Operate<TeamList>("SearchTeamAsync", Needs::Connection,
                             [=, this] { return FetchTeamList(country, teamName, maxCount); });
}

Task<DBResult<Team>> TeamDBController::GetTeamInfoAsync(std::string teamId, Force forceUpdate) {
    return Operate<Team>("GetTeamInfoAsync", Needs::Connection, [=, this]() -> Operation<Team> {
        CheckGiven(Line("GetTeamInfoAsync :: "), {{"teamId", teamId}});
        const engine::Moment now = GetServerTime();
        if (forceUpdate == Force::No && cachedTeamInfo.UId == teamId && teamInfoCachingExpiredTime > now) {
            LogCache("GetTeamInfoAsync", "return cached results", teamInfoCachingExpiredTime - now);
            co_return cachedTeamInfo;
        }
        const int newsBefore = myInfo.News();
        const DBResult<Team> team = co_await Server::GetTeamInfoAsync(Settings().AccessToken(), {teamId});
        if (team.IsSuccess()) {
            LogCache("GetTeamInfoAsync", "update cache", Settings().TeamInfoCachingTimeSpan());
            cachedTeamInfo = team.data;
            teamInfoCachingExpiredTime = GetServerTime() + Settings().TeamInfoCachingTimeSpan();
            // Or he would be shown one rank and have another.
            if (teamId == teamData.UId && myInfo.News() == newsBefore) FollowOwnTeam(team.data);
        }
        QorviLogger::Log(Line(
            fmt::format("GetTeamInfoAsync :: teamId: {}, error: {}", teamId, engine::EnumName(team.error))));
        co_return team;
    });
}

Task<DBResult<Team>> TeamDBController::GetTeamByUIdAsync(std::string teamUId) {
    return Operate<Team>("GetTeamByUIdAsync", Needs::Connection, [=, this] {
        CheckGiven(Line("GetTeamByUIdAsync :: "), {{"teamUId", teamUId}});
        return Server::GetTeamByUIdAsync(Settings().AccessToken(), {teamUId});
    });
}

}  // namespace services::team
