/*
 * Carries out what the player asks of the team's chat: writing and deleting lines, asking for and
 * giving lives, answering requests to join, and gifts. These calls go through Operate, which is
 * told what each of them needs, and end in a DBResult. A life is noted in OpenHelps before it is
 * sent, and RewardHelp turns the note into one reward, whether it is reached from the sending or
 * later from the chat log. Requests to join are settled with the team service first, and the room
 * hears of it afterwards from tasks that the caller doesn't wait for.
 */
#include "engine/core/preferences.h"
#include "engine/core/scope_guards.h"
#include "engine/core/tasks/waits.h"
#include "platform/account/ostrane_helper.h"
#include "platform/age/controllers.h"
#include "services/team/chat/qorvi_chat_server_connector.h"
#include "services/team/facade/open_helps.h"
#include "services/team/facade/operate.h"
#include "services/team/server/qorvi_team_server_connector.h"
#include "services/team/team_log_helper.h"

#include <algorithm>

namespace services::team {

using engine::Task;
using Server = QorviTeamServerConnector;

namespace {

// The chat only says whether something went out, so a failure becomes TransactionFail whatever its
// cause.
Task<DBResult<>> ResultOf(Task<bool> sending) {
    const bool isSent = co_await sending;
    co_return isSent ? DBErrorCode::None : DBErrorCode::TransactionFail;
}

// The order decides what the player is told: with both an age restriction and a ban he gets
// AgeRestricted. Types that players don't write pass in spite of either.
DBErrorCode MayWrite(ChatType type) {
    using namespace platform::age_signals;
    if (!IsWrittenByPlayers(type)) return DBErrorCode::None;
    if (Controllers::IsRestricted(Restrictions::Chat)) return DBErrorCode::AgeRestricted;
    return TeamDBController::IsTeamChatBanned() ? DBErrorCode::ChatBannedUser : DBErrorCode::None;
}

}  // namespace

// -- messages

bool TeamDBController::IsTeamChatBanned() {
    // One ban from team chat among others is enough, and bans for other reasons don't count. An
    // empty list means that he may write.
    return std::ranges::any_of(platform::OstraneHelper::BanInfos(), [](const platform::BanRestriction& ban) {
        return ban.Reason == platform::RestrictionType::TeamChatBan;
    });
}

Task<DBResult<>> TeamDBController::SendNormalChatMessageAsync(std::string message) {
    return Operate("SendNormalChatMessageAsync", Needs::Team, [=, this]() -> Operation<> {
        const Troupel& me = Settings();
        // Copied, as he may leave or change teams while the line is on its way. WhyUntold compares
        // this id with the team he has afterwards: if they differ, he gets UserNotJoinTeam in
        // place of the error of the sending.
        const std::string teamId = me.MyTeamId();
        const DBResult<> sent = co_await SendChatMessageAsync(teamId, me.MyUserId(), me.MyUserName(),
                                                              ChatType::Normal, message, ChatSubType::None);
        if (!sent.IsSuccess()) co_return WhyUntold(teamId, sent.error);
        TeamLogHelper::SendTeamLog(TeamLogAction::Chat, teamData);
        co_return DBErrorCode::None;
    });
}

// A room that he has left no longer tells him whether it has arrived.
DBErrorCode TeamDBController::WhyUntold(const std::string& teamId, DBErrorCode error) const {
    return Settings().MyTeamId() == teamId ? error : DBErrorCode::UserNotJoinTeam;
}

// Team and writer come from the caller, so no more than a connection is asked for. A refusal by
// MayWrite ends the call before anything is sent.
Task<DBResult<>> TeamDBController::SendChatMessageAsync(std::string teamId, std::string userId,
                                                        std::string userName, ChatType chatType,
                                                        std::string message, ChatSubType chatSubType) {
    return Operate("SendChatMessageAsync", Needs::Connection, [=, this]() -> Operation<> {
        if (const DBErrorCode refusal = MayWrite(chatType); refusal != DBErrorCode::None) co_return refusal;
        co_return co_await ResultOf(
            chat.SendChatAsync(teamId, userId, userName, chatType, message, chatSubType));
    });
}

// The stored list isn't touched here. A deleted line leaves it in OnChatMessageRemoved.
Task<DBResult<>> TeamDBController::DeleteChatMessageAsync(std::string teamId, std::string chatId) {
    return Operate("DeleteChatMessageAsync", Needs::Connection,
                   [=, this] { return ResultOf(chat.DeleteChatAsync(teamId, chatId)); });
}

// -- lives

Task<DBResult<>> TeamDBController::RequestHeartAsync() {
    return Operate("RequestHeartAsync", Needs::Team, [this]() -> Operation<> {
        Troupel& me = Settings();
        const std::string teamId = me.MyTeamId();
        // Started ahead of the new request, because DeleteHeartMessageOf finds a request by its
        // sender and couldn't tell the old one from the new.
        Start(DeleteHeartMessageOf(me.MyUserId()));
        const bool isSent =
            co_await chat.RequestHeartAsync(teamId, me.MyUserId(), me.MyUserName(), ChatType::HeartRequest,
                                            me.GetHeartRequestSystemMessage(me.MyUserName()));
        if (!isSent) co_return WhyUntold(teamId, DBErrorCode::TransactionFail);
        TeamLogHelper::SendTeamLog(TeamLogAction::Ask_Lives, teamData);
        // Reached only after a successful send, so a request that failed isn't entered in his
        // settings.
        me.AfterRequestHeart();
        co_return DBErrorCode::None;
    });
}

Task<DBResult<>> TeamDBController::SendHeartAsync(ChatMessage heartMessage) {
    return Operate("SendHeartAsync", Needs::Team, [request = heartMessage, this]() -> Operation<> {
        // While this count is above zero, RewardOpenHelps does nothing and a new log doesn't clear
        // the notes. It falls again however the operation ends, also after a failure.
        const engine::RaisedCount underWay(helpsUnderWay);
        // Noted before the sending. If the game stops once the life has gone out, this note is
        // what lets RewardOpenHelps give the reward at a later log.
        OpenHelps::Add(request.UId);
        const std::string teamId = Settings().MyTeamId();
        // It stays noted after a failure: the next log may still show it.
        if (!co_await chat.SendHeartAsync(teamId, request.SenderId))
            co_return WhyUntold(teamId, DBErrorCode::TransactionFail);
        RewardHelp(request.UId);
        co_return DBErrorCode::None;
    });
}

// The note is the right to the reward: once Remove finds it gone, a second call for the same
// request ends without effect. Note and reward are written in one batch, since a stop between two
// writes would lose the reward or give it twice.
void TeamDBController::RewardHelp(const std::string& requestId) {
    {
        const engine::Preferences::Batch oneWrite;
        if (!OpenHelps::Remove(requestId)) return;
        Settings().AfterSendHeart();
    }
    // Raised before the upload is started, which sends the total and not the difference.
    ++Settings().helpCount;
    Start(UploadHelpCount());
    TeamLogHelper::SendTeamLog(TeamLogAction::Help, teamData);
}

// The game was stopped between the life and its reward, or the room told of it late.
void TeamDBController::RewardOpenHelps() {
    // A help still on its way is rewarded by SendHeartAsync when the answer comes. The count
    // doesn't say which note belongs to it, so the others wait as well.
    if (helpsUnderWay > 0) return;
    for (const std::string& requestId : OpenHelps::Load()) {
        // The player's id among the senders of a request shows that his life has arrived. A note
        // without such a request is left alone here; OnChatMessageListUpdated clears it after a
        // whole log.
        const auto request = ChatDict.find(requestId);
        if (request != ChatDict.end() &&
            std::ranges::count(chats[request->second].HeartSenderIdList, Settings().MyUserId()))
            RewardHelp(requestId);
    }
}

// -- requests to join

Task<> TeamDBController::CloseJoinRequest(ChatMessage request, bool isAccepted) {
    // Taken once, so that both calls go to the same room even if his membership changes in
    // between. The applicant gets his answer before the request disappears.
    const std::string teamId = Settings().MyTeamId();
    co_await chat.ResponsePrivateTeamEnterAsync(teamId, request.SenderId, isAccepted);
    co_await chat.DeleteChatAsync(teamId, request.UId);
}

// Accepting raises the applicant to Member at the service. After an error that leaves the outcome
// open, the member list decides, and only a clear yes counts: IsMemberByNow gives no value when
// the team can't be read, which doesn't equal true.
Task<DBResult<>> TeamDBController::AcceptJoinRequestAsync(ChatMessage chatMessage) {
    return Operate("AcceptJoinRequestAsync", Needs::Connection, [=, this]() -> Operation<> {
        const Troupel& me = Settings();
        const DBResult<> accepted = co_await Server::UpdateTeamMemberRankAsync(
            me.AccessToken(), {me, chatMessage.SenderId, MemberRank::Member});
        // Such an applicant can no longer be let in, so his request is closed as declined. The
        // caller still gets the error.
        const bool isOutdated = accepted.error == DBErrorCode::NotExistUserID ||
                                accepted.error == DBErrorCode::AlreadyHasJoinedTeam;
        // An earlier attempt may have let him in and lost its answer.
        if (accepted.IsSuccess() ||
            (MayHaveHappened(accepted.error) && co_await IsMemberByNow(chatMessage.SenderId) == true)) {
            Start(Welcome(chatMessage));
            co_return DBErrorCode::None;
        }
        if (isOutdated) Start(CloseJoinRequest(chatMessage, false));
        co_return accepted;
    });
}

// Runs on after AcceptJoinRequestAsync has returned, so it holds its own copy of the request. The
// steps wait for each other: the request is closed, the applicant's line follows, and the Join
// line comes last, at which OnChatMessageAdded has the team read anew.
Task<> TeamDBController::Welcome(ChatMessage request) {
    const Troupel& me = Settings();
    const std::string teamId = me.MyTeamId();
    co_await CloseJoinRequest(request, true);
    // In the new member's name, by which his game knows that he is in.
    co_await chat.SendChatAsync(teamId, request.SenderId, request.Sender, ChatType::System,
                                me.GetMemberAcceptedSystemMessage(request.Sender, me.MyUserName()),
                                ChatSubType::AcceptJoin);
    co_await Post(teamId, ChatType::System, me.GetMemberJoinedSystemMessage(request.Sender),
                  ChatSubType::Join);
}

Task<DBResult<>> TeamDBController::DeclineJoinRequestAsync(ChatMessage chatMessage) {
    return Operate("DeclineJoinRequestAsync", Needs::Connection, [=, this]() -> Operation<> {
        const RefuseJoinRequest request{Settings().MyTeamId(), chatMessage.SenderId};
        // An error other than UnknownError is an answer too, so the request is then closed
        // although the refusal itself didn't succeed.
        const DBResult<> refused = co_await Server::RefuseJoinAsync(Settings().AccessToken(), request);
        // Without an answer he may still wait, and the request is all that tells of him.
        if (refused.error != DBErrorCode::UnknownError) Start(CloseJoinRequest(chatMessage, false));
        TeamLogHelper::SendTeamLog(TeamLogAction::Decline, teamData);
        co_return refused;
    });
}

// -- gifts

Task<DBResult<>> TeamDBController::SendGiftRequestAsync(std::string eventId, std::string subTypeName) {
    // The result only says whether the request went out; what the server makes of it arrives in
    // OnSendGiftRequested. Player and team are filled in here, while the gift calls below take
    // their ids from the caller.
    return Operate("SendGiftRequestAsync", Needs::Team, [=, this] {
        const Troupel& me = Settings();
        return ResultOf(
            chat.SendGiftRequestAsync(me.MyTeamId(), me.MyUserId(), me.MyUserName(), eventId, subTypeName));
    });
}

// Success doesn't yet mean that the gift is his. OnReceiveGiftRequested closes it in the stored
// line once the server has agreed.
Task<DBResult<>> TeamDBController::ReceiveGiftRequestAsync(std::string userId, std::string chatId,
                                                           std::string giftId) {
    return Operate("ReceiveGiftRequestAsync", Needs::Team,
                   [=, this] { return ResultOf(chat.ReceiveGiftRequestAsync(userId, chatId, giftId)); });
}

Task<DBResult<>> TeamDBController::RequestGiftRequestAsync(std::string userId, std::string teamId,
                                                           std::string name,
                                                           RequestGiftRequestInfo requestInfo, int goalCount,
                                                           std::string eventId, std::string subType) {
    return Operate("RequestGiftRequestAsync", Needs::Team, [=, this] {
        return ResultOf(
            chat.RequestGiftRequestAsync(userId, teamId, name, requestInfo, goalCount, eventId, subType));
    });
}

// The stored line isn't changed by the transfer. The answer carries a chat, which
// OnTransferGiftRequested hands on to the listeners.
Task<DBResult<>> TeamDBController::TransferGiftRequestAsync(std::string userId, std::string teamId,
                                                            std::string chatId, std::string senderName,
                                                            int count) {
    return Operate("TransferGiftRequestAsync", Needs::Team, [=, this] {
        return ResultOf(chat.TransferGiftRequestAsync(userId, teamId, chatId, senderName, count));
    });
}

}  // namespace services::team
