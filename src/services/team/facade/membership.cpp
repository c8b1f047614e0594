#include "foundation/diagnostics/assertion.h"
#include "services/team/chat/qorvi_chat_server_connector.h"
#include "services/team/facade/operate.h"
#include "services/team/server/qorvi_team_server_connector.h"
#include "services/team/team_log_helper.h"

namespace services::team {

using engine::Task;
using Server = QorviTeamServerConnector;

Task<bool> TeamDBController::Post(const std::string& teamId, ChatType type, std::string text,
                                  ChatSubType subType) {
    return chat.SendChatAsync(teamId, Settings().MyUserId(), Settings().MyUserName(), type, std::move(text),
                              subType);
}

void TeamDBController::PostSystemMessage(std::string text, ChatSubType subType) {
    Start(Post(Settings().MyTeamId(), ChatType::System, std::move(text), subType));
}

Task<> TeamDBController::PostJoinRequest(std::string teamId) {
    const std::string text = Settings().GetJoinRequestSystemMessage(Settings().MyUserName());
    co_await chat.EnterTeamChatAsync(teamId, Force::No);
    co_await Post(teamId, ChatType::JoinRequest, text, ChatSubType::None);
}

Task<> TeamDBController::DeleteHeartMessageOf(std::string userId) {
    if (const ChatMessage* const request = GetHeartMessage(userId))
        co_await chat.DeleteChatAsync(Settings().MyTeamId(), request->UId);
}

// -- the team

Task<DBResult<Team>> TeamDBController::CreateMyTeamAsync(std::string teamName, std::string teamDesc,
                                                         int badgeIndex, int minLevel, bool isClosed) {
    return Operate<Team>("CreateMyTeamAsync", Needs::NoTeam, [=, this]() -> Operation<Team> {
        const TeamCreateRequest request(Settings(), teamName, teamDesc, isClosed, minLevel,
                                        Settings().GetTeamMetaData(std::to_string(badgeIndex)));
        const DBResult<TeamId> created = co_await Server::CreateTeamAsync(Settings().AccessToken(), request);
        if (!created.IsSuccess()) co_return created.error;
        co_await UpdateMyInfoAsync();
        PostSystemMessage(Settings().GetMemberJoinedSystemMessage(Settings().MyUserName()),
                          ChatSubType::Join);
        TeamLogHelper::SendTeamLog(TeamLogAction::Create, teamData);
        const Team team = teamData;
        Settings().AfterCreateMyTeam(team);
        co_return team;
    });
}

Task<DBResult<>> TeamDBController::JoinTeamAsync(std::string teamId, std::string enteredFrom) {
    return Operate("JoinTeamAsync", Needs::NoTeam, [=, this]() -> Operation<> {
        CheckGiven(Line("JoinTeamAsync :: "), {{"teamId", teamId}});
        const DBResult<> created =
            co_await Server::CreateTeamMemberAsync(Settings().AccessToken(), {Settings(), teamId});
        if (!created.IsSuccess()) co_return created;
        const DBResult<TeamMember> me = co_await Server::GetMyTeamMemberInfoAsync(Settings().AccessToken());
        if (!me.IsSuccess()) co_return me.error;
        if (me.data.Rank == MemberRank::Awaiting) {
            Start(PostJoinRequest(teamId));
            pendingTeamIdList.push_back(teamId);
            co_return DBErrorCode::PendingJoinRequest;
        }
        if (!foundation::Assertion::Check(me.data.Rank > MemberRank::None,
                                          Line("JoinTeamAsync : Unknown rank")))
            co_return DBErrorCode::UnknownError;
        co_await UpdateMyInfoAsync();
        PostSystemMessage(Settings().GetMemberJoinedSystemMessage(Settings().MyUserName()),
                          ChatSubType::Join);
        TeamLogHelper::SendTeamLog(TeamLogAction::Join, teamData, enteredFrom);
        co_return DBErrorCode::None;
    });
}

Task<DBResult<>> TeamDBController::EditTeamAsync(int badgeIndex, std::string description, bool isClosed,
                                                 int minLevel) {
    return Operate("EditTeamAsync", Needs::Team, [=, this]() -> Operation<> {
        const TeamUpdateRequest request(Settings(), description, isClosed, minLevel,
                                        {{badgeIndexKey, std::to_string(badgeIndex)}});
        const DBResult<> updated = co_await Server::UpdateTeamAsync(Settings().AccessToken(), request);
        if (!updated.IsSuccess()) co_return updated;
        teamData.BadgeIndex = badgeIndex;
        teamData.Description = description;
        teamData.MinLevel = minLevel;
        teamData.IsClosed = isClosed;
        TeamLogHelper::SendTeamLog(TeamLogAction::Edit, teamData);
        co_return DBErrorCode::None;
    });
}

Task<DBResult<>> TeamDBController::LeaveTeamAsync() {
    return Operate("LeaveTeamAsync", Needs::Team, [this]() -> Operation<> {
        const Troupel& me = Settings();
        const DBResult<TeamMemberDeleteResponse> left =
            co_await Server::DeleteTeamMemberAsync(me.AccessToken(), {me, Removal::Leave});
        if (!left.IsSuccess()) co_return left.error;
        co_await DeleteHeartMessageOf(me.MyUserId());
        PostSystemMessage(me.GetMemberLeftSystemMessage(me.MyUserName()), ChatSubType::Leave);
        if (me.Rank() == MemberRank::Leader && !left.data.newLeaderName.empty()) {
            PostSystemMessage(me.GetTeamLeaderLeftSystemMessage(), ChatSubType::Leave);
            PostSystemMessage(me.GetUserBecomeNewLeaderSystemMessage(left.data.newLeaderName),
                              ChatSubType::Promote);
        }
        Start(chat.LeaveTeamChatAsync(me.MyTeamId()));
        TeamLogHelper::SendTeamLog(TeamLogAction::Leave, teamData);
        co_await UpdateMyInfoAsync();
        co_return DBErrorCode::None;
    });
}

// -- its members

Task<DBResult<>> TeamDBController::KickMemberAsync(std::string memberId, std::string memberName) {
    return Operate("KickMemberAsync", Needs::Connection, [=, this]() -> Operation<> {
        CheckGiven(Line("KickMemberAsync :: "), {{"memberId", memberId}, {"memberName", memberName}});
        const Troupel& me = Settings();
        const DBResult<TeamMemberDeleteResponse> kicked =
            co_await Server::DeleteTeamMemberAsync(me.AccessToken(), {me, memberId, Removal::Kick});
        if (!kicked.IsSuccess()) co_return kicked.error;
        Start(chat.KickAsync(me.MyTeamId(), memberId));
        Start(DeleteHeartMessageOf(memberId));
        // In the team's name: who did it isn't told.
        PostSystemMessage(me.GetMemberKickedOutSystemMessage(memberName, me.MyTeamName()),
                          ChatSubType::Kicked);
        teamData.Members.erase(memberId);
        TeamLogHelper::SendTeamLog(TeamLogAction::Kick, teamData, memberId);
        co_return DBErrorCode::None;
    });
}

Task<DBResult<>> TeamDBController::ChangeRank(std::string memberId, MemberRank rank) {
    const DBResult<> changed =
        co_await Server::UpdateTeamMemberRankAsync(Settings().AccessToken(), {Settings(), memberId, rank});
    if (changed.IsSuccess() && teamData.Members.contains(memberId)) teamData.Members[memberId].Rank = rank;
    co_return changed;
}

Task<DBResult<>> TeamDBController::PromoteMemberAsync(std::string memberId) {
    return Operate("PromoteMemberAsync", Needs::Connection, [=, this]() -> Operation<> {
        CheckGiven(Line("PromoteMemberAsync :: "), {{"memberId", memberId}});
        const DBResult<> promoted = co_await ChangeRank(memberId, MemberRank::CoLeader);
        if (promoted.IsSuccess()) TeamLogHelper::SendTeamLog(TeamLogAction::Promote, teamData);
        co_return promoted;
    });
}

Task<DBResult<>> TeamDBController::DemoteMemberAsync(std::string memberId) {
    return Operate("DemoteMemberAsync", Needs::Connection, [=, this] {
        CheckGiven(Line("DemoteMemberAsync :: "), {{"memberId", memberId}});
        return ChangeRank(memberId, MemberRank::Member);
    });
}

Task<DBResult<>> TeamDBController::ChangeLeaderAsync(std::string teamUId, std::string userUId) {
    return Operate("ChangeLeaderAsync", Needs::Nothing, [=, this] {
        CheckGiven(Line("ChangeLeaderAsync :: "), {{"teamUId", teamUId}, {"userUId", userUId}});
        return Server::ChangeLeaderAsync(GetTroupel()->AccessToken(), {teamUId, userUId});
    });
}

// -- the player

Task<DBResult<>> TeamDBController::UploadScore(TeamMemberScoreUpdateRequest request) {
    if (!HasTeam()) co_return DBErrorCode::UserNotJoinTeam;
    co_return co_await Server::UpdateTeamMemberScoreAsync(Settings().AccessToken(), std::move(request));
}

Task<DBResult<>> TeamDBController::UpdateMyScoreAsync(int score1, int score2) {
    return Operate("UpdateMyScoreAsync", Needs::Connection, [=, this] {
        Settings().level = score1;
        if (score2 >= 0) Settings().crown = score2;
        return UploadScore({Settings(), score1, Settings().Crown()});
    });
}

Task<DBResult<>> TeamDBController::ChangeNameAsync(std::string userName) {
    return Operate("ChangeNameAsync", Needs::Connection, [=, this]() -> Operation<> {
        CheckGiven(Line("ChangeNameAsync :: "), {{"userName", userName}});
        // The name of a team that wasn't read yet would replace it later.
        if (!isMembershipKnown) co_await UpdateMyInfoAsync();
        Settings().SetMyUserName(userName);
        OnMyDataChanged();
        if (!isMembershipKnown) co_return DBErrorCode::UnknownError;
        co_return co_await (pendingTeamIdList.empty() ? UploadScore({Settings(), userName})
                                                      : UploadApplicantsName(userName));
    });
}

// The service keeps a record of him, whose name would replace the new one at the next read.
Task<DBResult<>> TeamDBController::UploadApplicantsName(std::string userName) {
    const DBResult<> sent =
        co_await Server::UpdateTeamMemberScoreAsync(Settings().AccessToken(), {Settings(), userName});
    // His last request has been turned down meanwhile.
    co_return sent.error == DBErrorCode::NotExistUserID ? DBErrorCode::UserNotJoinTeam : sent.error;
}

Task<DBResult<>> TeamDBController::UploadHelpCount() {
    const Troupel& me = Settings();
    return Server::UpdateTeamMemberMetaDataAsync(
        me.AccessToken(), {me, me.GetTeamMemberMetaData(std::to_string(me.HelpCount()))});
}

Task<DBResult<>> TeamDBController::UploadMyTeamMemberMetaDataAsync() {
    return Operate("UploadMyTeamMemberMetaDataAsync", Needs::Nothing, [this]() -> Operation<> {
        if (!IsConnected()) co_return DBErrorCode::NoInternetConnection;
        if (!Initialized()) co_return DBErrorCode::NotInitialized;
        if (Settings().MyTeamId().empty()) co_return DBErrorCode::UserNotJoinTeam;
        co_return co_await UploadHelpCount();
    });
}

}  // namespace services::team
