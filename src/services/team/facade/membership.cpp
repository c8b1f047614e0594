/*
 * Takes the player into and out of teams, and changes the team, its members and his own data.
 * Requests go to the team service, and their outcome is then copied into teamData or read anew
 * through FollowMembership. Since an answer can get lost, entering, leaving and kicking look at
 * what the service holds before they report a doubtful failure. An entry is noted in OpenEntry
 * before it is asked for, and SettleEntry announces it once the membership shows it. The room is
 * mostly told by started tasks, whose end the caller doesn't wait for.
 */
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/core/scope_guards.h"
#include "foundation/diagnostics/assertion.h"
#include "services/team/chat/qorvi_chat_server_connector.h"
#include "services/team/facade/open_entry.h"
#include "services/team/facade/operate.h"
#include "services/team/server/qorvi_team_server_connector.h"
#include "services/team/team_log_helper.h"

namespace services::team {

using engine::Task;
using Server = QorviTeamServerConnector;

// Notices of the team also go out under the player's own id and name. It is the type and subtype
// that set them apart from what he writes himself.
Task<bool> TeamDBController::Post(const std::string& teamId, ChatType type, std::string text,
                                  ChatSubType subType) {
    return chat.SendChatAsync(teamId, Settings().MyUserId(), Settings().MyUserName(), type, std::move(text),
                              subType);
}

// Doesn't wait for the line and drops its result. It goes to the team he is in at the time of the
// call.
void TeamDBController::PostSystemMessage(std::string text, ChatSubType subType) {
    Start(Post(Settings().MyTeamId(), ChatType::System, std::move(text), subType));
}

// He only waits for this team, so MyTeamId wouldn't name it and the id is passed in. The room is
// entered before the request is posted there.
Task<> TeamDBController::PostJoinRequest(std::string teamId) {
    const std::string text = Settings().GetJoinRequestSystemMessage(Settings().MyUserName());
    co_await chat.EnterTeamChatAsync(teamId, Force::No);
    co_await Post(teamId, ChatType::JoinRequest, text, ChatSubType::None);
}

// userId is a copy, as the task is started and may outlive the caller's string. Without a request
// in the stored list nothing is sent. The room is that of his present team, so this has to be
// started before his membership is read anew.
Task<> TeamDBController::DeleteHeartMessageOf(std::string userId) {
    if (const ChatMessage* const request = GetHeartMessage(userId))
        co_await chat.DeleteChatAsync(Settings().MyTeamId(), request->UId);
}

// -- the team

// What has become of an attempt to get into a team: that of the service's answer, or else of the membership.
Task<DBErrorCode> TeamDBController::EndEntry(DBErrorCode answer) {
    // Only a refusal that surely changed nothing ends the attempt here and drops its note. Success
    // and doubtful errors go on to the membership.
    if (answer != DBErrorCode::None && !MayHaveHappened(answer)) {
        OpenEntry::Forget();
        co_return answer;
    }
    co_await FollowMembership();
    // The note is kept, so that SettleEntry can still finish the entry once the membership has
    // been read.
    if (!isMembershipKnown) co_return DBErrorCode::UnknownError;
    // Being in a team outweighs the answer: an error whose request did work ends as None. The
    // other way round, a success that shows no team becomes UnknownError, which JoinTeamAsync
    // replaces if the request is pending.
    if (HasTeam()) co_return DBErrorCode::None;
    co_return answer == DBErrorCode::None ? DBErrorCode::UnknownError : answer;
}

void TeamDBController::SettleEntry() {
    // The note tells what he asked for, the membership what came of it. Without a note there is
    // nothing to announce, so a membership that is merely read again stays quiet.
    const std::optional<OpenEntry> entry = OpenEntry::Load();
    if (!entry) return;
    const bool isPending = IsPendingTeamId(entry->teamId);
    // Nothing came of it, or the service is still at it.
    if (!isPending && !HasTeam()) return;

    const engine::Preferences::Batch oneWrite;
    // Dropped before anything is announced, so that a later call finds no note and the team isn't
    // told twice.
    OpenEntry::Forget();
    // CreateMyTeamAsync stores a note without a team id, as the service has yet to give one. An
    // empty id together with the rank of Leader therefore means a team that he has founded.
    const bool isFounder = entry->teamId.empty() && Settings().Rank() == MemberRank::Leader;
    if (isPending) return Start(PostJoinRequest(entry->teamId));
    // He is in another team than the one this note was for, so no join is announced. The note is
    // gone all the same.
    if (!isFounder && entry->teamId != teamData.UId) return;
    chat.WithdrawFarewell(teamData.UId);
    PostSystemMessage(Settings().GetMemberJoinedSystemMessage(Settings().MyUserName()), ChatSubType::Join);
    TeamLogHelper::SendTeamLog(isFounder ? TeamLogAction::Create : TeamLogAction::Join, teamData,
                               entry->enteredFrom);
    if (isFounder) Settings().AfterCreateMyTeam(teamData);
}

Task<DBResult<Team>> TeamDBController::CreateMyTeamAsync(std::string teamName, std::string teamDesc,
                                                         int badgeIndex, int minLevel, bool isClosed) {
    return Operate<Team>("CreateMyTeamAsync", Needs::NoTeam, [=, this]() -> Operation<Team> {
        const TeamCreateRequest request(Settings(), teamName, teamDesc, isClosed, minLevel,
                                        Settings().GetTeamMetaData(std::to_string(badgeIndex)));
        // Stored before the request: if the game stops before the answer, the note is still there
        // for SettleEntry.
        OpenEntry::Store({});
        const DBResult<TeamId> created = co_await Server::CreateTeamAsync(Settings().AccessToken(), request);
        const DBErrorCode end = co_await EndEntry(created.error);
        if (end != DBErrorCode::None) co_return end;
        // The team comes from the membership that EndEntry has just read, not from the id in the
        // answer.
        co_return teamData;
    });
}

Task<DBResult<>> TeamDBController::JoinTeamAsync(std::string teamId, std::string enteredFrom) {
    return Operate("JoinTeamAsync", Needs::NoTeam, [=, this]() -> Operation<> {
        CheckGiven(Line("JoinTeamAsync :: "), {{"teamId", teamId}});
        // Unlike the note of a founder, this one names its team, by which SettleEntry can tell a
        // pending request or a join from an entry elsewhere.
        OpenEntry::Store({teamId, enteredFrom});
        const DBResult<> created =
            co_await Server::CreateTeamMemberAsync(Settings().AccessToken(), {Settings(), teamId});
        const DBErrorCode end = co_await EndEntry(created.error);
        // Has to be asked before end is returned. For a closed team the service may answer with
        // success while he has no team yet; EndEntry makes UnknownError of that, and this turns it
        // into PendingJoinRequest.
        if (IsPendingTeamId(teamId)) co_return DBErrorCode::PendingJoinRequest;
        // An earlier attempt had more success than it seemed.
        if (HasTeam() && teamData.UId != teamId) co_return DBErrorCode::AlreadyHasJoinedTeam;
        // A rank can be expected only if the service agreed and the membership has been read
        // since. In other cases the check passes.
        foundation::Assertion::Check(
            !created.IsSuccess() || !isMembershipKnown || Settings().Rank() > MemberRank::None,
            Line("JoinTeamAsync : Unknown rank"));
        co_return end;
    });
}

Task<DBResult<>> TeamDBController::EditTeamAsync(int badgeIndex, std::string description, bool isClosed,
                                                 int minLevel) {
    return Operate("EditTeamAsync", Needs::Team, [=, this]() -> Operation<> {
        const TeamUpdateRequest request(Settings(), description, isClosed, minLevel,
                                        {{badgeIndexKey, std::to_string(badgeIndex)}});
        // Lives until the operation ends, so it covers both the request and the copying into
        // teamData.
        const SoleReader::Change change(myInfo);
        const DBResult<> updated = co_await Server::UpdateTeamAsync(Settings().AccessToken(), request);
        if (!updated.IsSuccess()) co_return updated;
        // The stored team follows only after the service has agreed, so a failed edit leaves it as
        // it was.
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
        // On a slow line he may ask twice, and the team is told once.
        if (isLeaving) {
            // The second call sends nothing and takes its result from the first: if he has no team
            // by then, it counts as done.
            co_await engine::WaitUntil([this] { return !isLeaving; });
            co_return HasTeam() ? DBErrorCode::UnknownError : DBErrorCode::None;
        }
        // Stays raised until the operation ends, past FollowMembership, so that a second call
        // which waits for it sees the new membership.
        const engine::RaisedFlag leaving(isLeaving);
        const Troupel& me = Settings();
        // Whatever else reads his membership may know of it before the answer is here.
        const Team former = teamData;
        const bool wasLeader = me.Rank() == MemberRank::Leader;
        const DBResult<TeamMemberDeleteResponse> left =
            co_await Server::DeleteTeamMemberAsync(me.AccessToken(), {me, Removal::Leave});
        // After an error the service is asked whether he is out in spite of it. If so, the rest
        // goes on as after a success.
        if (!left.IsSuccess() && !co_await HasLeft()) co_return left.error;
        // Looks up his present team, and therefore stands before FollowMembership. The lines below
        // use the copy in former and don't depend on it.
        Start(DeleteHeartMessageOf(me.MyUserId()));
        const auto tell = [&](std::string text, ChatSubType subType) {
            Start(Post(former.UId, ChatType::System, std::move(text), subType));
        };
        tell(me.GetMemberLeftSystemMessage(me.MyUserName()), ChatSubType::Leave);
        // Without the name of a successor, as when the last member goes or the answer was lost,
        // the room hears only that he has left.
        if (wasLeader && !left.data.newLeaderName.empty()) {
            tell(me.GetTeamLeaderLeftSystemMessage(), ChatSubType::Leave);
            tell(me.GetUserBecomeNewLeaderSystemMessage(left.data.newLeaderName), ChatSubType::Promote);
        }
        // Started after the farewell lines, which are meant for the room that he leaves here.
        Start(chat.LeaveTeamChatAsync(former.UId));
        TeamLogHelper::SendTeamLog(TeamLogAction::Leave, former);
        co_await FollowMembership();
        co_return DBErrorCode::None;
    });
}

// Before this he is told of it, and the room must still be his.
Task<bool> TeamDBController::HasLeft() {
    const DBResult<TeamMember> me = co_await Server::GetMyTeamMemberInfoAsync(Settings().AccessToken());
    // An unknown record or a rank up to Awaiting means that he is out. If the question itself
    // fails for another reason, he counts as still in, and LeaveTeamAsync reports its error.
    co_return me.error == DBErrorCode::NotExistUserID ||
        (me.IsSuccess() && me.data.Rank <= MemberRank::Awaiting);
}

// -- its members

Task<std::optional<bool>> TeamDBController::IsMemberByNow(std::string userId) {
    // There are three outcomes: yes, no, and no value if the team can't be read. Callers compare
    // with true or false outright, so an unread team confirms neither an acceptance nor a kick.
    const DBResult<Team> team =
        co_await Server::GetTeamInfoAsync(Settings().AccessToken(), {Settings().MyTeamId()});
    co_return team.IsSuccess() ? std::optional(team.data.Members.contains(userId)) : std::nullopt;
}

Task<DBResult<>> TeamDBController::KickMemberAsync(std::string memberId, std::string memberName) {
    return Operate("KickMemberAsync", Needs::Connection, [=, this]() -> Operation<> {
        CheckGiven(Line("KickMemberAsync :: "), {{"memberId", memberId}, {"memberName", memberName}});
        const Troupel& me = Settings();
        const SoleReader::Change change(myInfo);
        const DBResult<TeamMemberDeleteResponse> kicked =
            co_await Server::DeleteTeamMemberAsync(me.AccessToken(), {me, memberId, Removal::Kick});
        // If the answer was lost, the member list decides. A list without him makes the kick a
        // success; one that still has him, or can't be read, gives back the error.
        const bool mayBeGone = MayHaveHappened(kicked.error);
        if (!kicked.IsSuccess() && !(mayBeGone && co_await IsMemberByNow(memberId) == false))
            co_return kicked.error;
        Start(AnnounceKick(memberId, memberName));
        teamData.Members.erase(memberId);
        TeamLogHelper::SendTeamLog(TeamLogAction::Kick, teamData, memberId);
        co_return DBErrorCode::None;
    });
}

// Runs on after KickMemberAsync has returned, so it holds copies of both strings. The steps that
// it awaits go in turn, the kick before the notice.
Task<> TeamDBController::AnnounceKick(std::string memberId, std::string memberName) {
    const std::string teamId = Settings().MyTeamId();
    // Compared at the end to see whether the line broke on the way. With 3 before and 4 after, the
    // kick is sent a second time; with 3 both times it isn't.
    const int line = chat.LostLines();
    co_await chat.KickAsync(teamId, memberId);
    Start(DeleteHeartMessageOf(memberId));
    // In the team's name: who did it isn't told.
    co_await Post(teamId, ChatType::System,
                  Settings().GetMemberKickedOutSystemMessage(memberName, Settings().MyTeamName()),
                  ChatSubType::Kicked);
    // The room tells nobody else of the kick itself. It may have been lost with the line.
    if (chat.LostLines() != line) co_await chat.KickAsync(teamId, memberId);
}

Task<DBResult<>> TeamDBController::ChangeRank(std::string memberId, MemberRank rank) {
    const SoleReader::Change change(myInfo);
    const DBResult<> changed =
        co_await Server::UpdateTeamMemberRankAsync(Settings().AccessToken(), {Settings(), memberId, rank});
    // The member is looked for first, as the index operator of a map would otherwise add an empty
    // one for an unknown id.
    if (changed.IsSuccess() && teamData.Members.contains(memberId)) teamData.Members[memberId].Rank = rank;
    co_return changed;
}

// Sets the rank of CoLeader outright, whatever the member had before. It is logged only if the
// service agreed.
Task<DBResult<>> TeamDBController::PromoteMemberAsync(std::string memberId) {
    return Operate("PromoteMemberAsync", Needs::Connection, [=, this]() -> Operation<> {
        CheckGiven(Line("PromoteMemberAsync :: "), {{"memberId", memberId}});
        const DBResult<> promoted = co_await ChangeRank(memberId, MemberRank::CoLeader);
        if (promoted.IsSuccess()) TeamLogHelper::SendTeamLog(TeamLogAction::Promote, teamData);
        co_return promoted;
    });
}

// Sets the rank of Member outright, so it isn't one step down from the present one.
Task<DBResult<>> TeamDBController::DemoteMemberAsync(std::string memberId) {
    return Operate("DemoteMemberAsync", Needs::Connection, [=, this] {
        CheckGiven(Line("DemoteMemberAsync :: "), {{"memberId", memberId}});
        return ChangeRank(memberId, MemberRank::Member);
    });
}

// Both ids come from the caller and nothing is required of the player's own state. The ranks in
// teamData aren't changed here.
Task<DBResult<>> TeamDBController::ChangeLeaderAsync(std::string teamUId, std::string userUId) {
    return Operate("ChangeLeaderAsync", Needs::Nothing, [=, this] {
        CheckGiven(Line("ChangeLeaderAsync :: "), {{"teamUId", teamUId}, {"userUId", userUId}});
        return Server::ChangeLeaderAsync(GetTroupel()->AccessToken(), {teamUId, userUId});
    });
}

// -- the player

Task<DBResult<>> TeamDBController::UploadScore(TeamMemberScoreUpdateRequest request) {
    // Without a team the request isn't sent, and the caller gets UserNotJoinTeam.
    if (!HasTeam()) co_return DBErrorCode::UserNotJoinTeam;
    co_return co_await Server::UpdateTeamMemberScoreAsync(Settings().AccessToken(), std::move(request));
}

// Level and crown are set before the upload and stay set if it fails or if he has no team. A
// negative score2 leaves the crown alone: with 12 and -1 the level becomes 12, and the crown he
// already had is sent along.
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
        // Opened only after the read above, so that it covers the new name and its upload but not
        // that read.
        const SoleReader::Change change(myInfo);
        Settings().SetMyUserName(userName);
        OnMyDataChanged();
        // The name has been changed in the settings by now. The error only says that it couldn't
        // be uploaded.
        if (!isMembershipKnown) co_return DBErrorCode::UnknownError;
        co_return co_await (pendingTeamIdList.empty() ? UploadScore({Settings(), userName})
                                                      : UploadApplicantsName(userName));
    });
}

// The service keeps a record of him, whose name would replace the new one at the next read.
Task<DBResult<>> TeamDBController::UploadApplicantsName(std::string userName) {
    // Goes past UploadScore, which would turn him away for having no team.
    const DBResult<> sent =
        co_await Server::UpdateTeamMemberScoreAsync(Settings().AccessToken(), {Settings(), userName});
    // His last request has been turned down meanwhile.
    co_return sent.error == DBErrorCode::NotExistUserID ? DBErrorCode::UserNotJoinTeam : sent.error;
}

// Sends the whole count and not what was added, so a later upload makes up for one that got lost.
Task<DBResult<>> TeamDBController::UploadHelpCount() {
    const Troupel& me = Settings();
    const SoleReader::Change change(myInfo);
    co_return co_await Server::UpdateTeamMemberMetaDataAsync(
        me.AccessToken(), {me, me.GetTeamMemberMetaData(std::to_string(me.HelpCount()))});
}

// Asks for nothing through Operate and makes its own checks in a fixed order. Without both a
// connection and a team, he gets NoInternetConnection.
Task<DBResult<>> TeamDBController::UploadMyTeamMemberMetaDataAsync() {
    return Operate("UploadMyTeamMemberMetaDataAsync", Needs::Nothing, [this]() -> Operation<> {
        if (!IsConnected()) co_return DBErrorCode::NoInternetConnection;
        if (!Initialized()) co_return DBErrorCode::NotInitialized;
        if (Settings().MyTeamId().empty()) co_return DBErrorCode::UserNotJoinTeam;
        co_return co_await UploadHelpCount();
    });
}

}  // namespace services::team
