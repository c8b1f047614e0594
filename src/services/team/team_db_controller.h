#pragma once

#include "engine/core/tasks/task.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/application_event_helper.h"
#include "services/team/chat/received_records.h"
#include "services/team/db_result.h"
#include "services/team/facade/sole_reader.h"
#include "services/team/throttle_action.h"
#include "services/team/troupel.h"

#include <memory>
#include <optional>
#include <unordered_map>

namespace services::team {

class QorviChatServerConnector;
struct TeamMemberScoreUpdateRequest;

struct TeamDBTestOption {
    bool hasChatRequestTrouble = false;  // the log isn't asked for when the room is entered
};

// All that the game does with teams and their chat. Main thread only.
//
// No operation fails: each tells how it ended, NoInternetConnection unless IsTeamDBValid. Each runs in the
// application's scope, and so goes on to its end when its caller doesn't. What it does to the chat is heard
// through the events, when the server tells of it.
class TeamDBController final : public foundation::Singleton<TeamDBController>,
                               public platform::IApplicationEventListener {
public:
    template <typename... T>
    using Operation = engine::Task<DBResult<T...>>;

    static constexpr int heartsPerRequest = 5;

    TeamDBController();

    // It doesn't connect. A second call does nothing, until Clear. When the player signs in to another
    // account, it forgets the former one's team and connects anew.
    void Initialize(std::shared_ptr<Troupel> settings);
    void Clear();
    // Reads the player's membership and team anew, and enters its room.
    engine::Task<> UpdateMyInfoAsync();
    engine::Task<bool> ManuallyConnectSocketAsync();
    // These two leave the connection alone, and say so with false.
    engine::Task<bool> ManuallyDisconnectSocketAsync();
    bool ManuallyAbortSocket() { return false; }
    void RequestAllChatLog();

    bool Initialized() const;
    // The device's network, not the socket.
    bool IsConnected() const { return isConnected; }
    bool IsSocketConnected() const;
    // A line is there, and yet it hasn't brought the messages of the player's team.
    bool LacksChat() const;
    bool IsTeamDBValid() const { return IsConnected() && Initialized(); }
    // Whether the player may use teams yet.
    bool IsOpen() const;
    // The service has told of his team, or that he has none, and nothing has happened since that it must be
    // asked about.
    bool IsMembershipKnown() const { return isMembershipKnown; }

    User MyData() const;
    // Whether he has chosen a name.
    bool IsMyUserExist() const;
    const Team& TeamData() const { return teamData; }
    bool HasTeam() const;
    bool IsPendingTeamId(const std::string& teamId) const;
    // The oldest first.
    const std::vector<ChatMessage>& Chats() const { return chats; }
    static bool IsTeamChatBanned();

    // The defaults until Initialize.
    std::shared_ptr<Troupel> GetTroupel() const;
    std::string GetTeamBadgeSpriteKey(int badgeIndex) const {
        return GetTroupel()->GetTeamBadgeSpriteKey(badgeIndex);
    }
    std::string GetTeamCreatePriceText() const { return GetTroupel()->GetTeamCreatePriceText(); }
    std::string GetUnlockText() const { return GetTroupel()->GetUnlockText(); }
    void SendLogForTeamRewardAction(const std::string& teamRewardEvent) const;

    // Neither lists a team that has barred the player. Without a country, the player's. The last list is
    // served for a few seconds, whatever is asked for.
    Operation<TeamList> GetTeamListAsync(std::optional<std::string> country = {}, int maxCount = 100,
                                         Force forceUpdate = Force::No);
    Operation<TeamList> SearchTeamAsync(std::string teamName, std::optional<std::string> country = {},
                                        int maxCount = 100);
    Operation<Team> GetTeamInfoAsync(std::string teamId, Force forceUpdate = Force::No);
    Operation<Team> GetTeamByUIdAsync(std::string teamUId);

    // Without an answer the service is asked who is in the team by now. What it says is what these give.
    Operation<Team> CreateMyTeamAsync(std::string teamName, std::string teamDesc, int badgeIndex,
                                      int minLevel, bool isClosed);
    // PendingJoinRequest for a closed team.
    Operation<> JoinTeamAsync(std::string teamId, std::string enteredFrom = "");
    Operation<> EditTeamAsync(int badgeIndex, std::string description, bool isClosed, int minLevel);
    Operation<> LeaveTeamAsync();
    Operation<> PromoteMemberAsync(std::string memberId);
    Operation<> DemoteMemberAsync(std::string memberId);
    Operation<> KickMemberAsync(std::string memberId, std::string memberName);
    Operation<> ChangeLeaderAsync(std::string teamUId, std::string userUId);
    // Without a team these two give UserNotJoinTeam, and keep what they were given all the same; an
    // applicant's name is sent too. The scores are the level and the crowns, which stay when negative.
    Operation<> UpdateMyScoreAsync(int score1, int score2 = -1);
    Operation<> ChangeNameAsync(std::string userName);
    Operation<> UploadMyTeamMemberMetaDataAsync();

    // From here on, TransactionFail means that the chat server couldn't be told, or stayed silent about it.
    Operation<> SendNormalChatMessageAsync(std::string message);
    Operation<> SendChatMessageAsync(std::string teamId, std::string userId, std::string userName,
                                     ChatType chatType, std::string message, ChatSubType chatSubType);
    Operation<> DeleteChatMessageAsync(std::string teamId, std::string chatId);
    // In place of the player's former request.
    Operation<> RequestHeartAsync();
    Operation<> SendHeartAsync(ChatMessage heartMessage);
    Operation<> AcceptJoinRequestAsync(ChatMessage chatMessage);
    Operation<> DeclineJoinRequestAsync(ChatMessage chatMessage);

    Operation<> SendGiftRequestAsync(std::string eventId, std::string subTypeName);
    Operation<> ReceiveGiftRequestAsync(std::string userId, std::string chatId, std::string giftId);
    Operation<> RequestGiftRequestAsync(std::string userId, std::string teamId, std::string name,
                                        RequestGiftRequestInfo requestInfo, int goalCount,
                                        std::string eventId, std::string subType);
    Operation<> TransferGiftRequestAsync(std::string userId, std::string teamId, std::string chatId,
                                         std::string senderName, int count);

    void OnApplicationQuit() override { Clear(); }

    static constexpr float throttleSeconds = 0.1f;
    ThrottleAction<const std::vector<ChatMessage>&> OnMyChatValueChanged{throttleSeconds};
    // At once, and so in the middle of operations.
    ThrottleAction<User, Team> OnMyDataValueChanged{throttleSeconds};
    ThrottleAction<bool> OnConnectionChanged{throttleSeconds};
    // Each brings the success and the server's message; the first has the chat id between them.
    ThrottleAction<bool, std::string, std::string> OnReceiveGiftRequestedAction{throttleSeconds};
    ThrottleAction<bool, std::string> OnSendGiftRequestedAction{throttleSeconds};
    ThrottleAction<bool, std::string> OnRequestGiftRequestedAction{throttleSeconds};
    ThrottleAction<bool, std::string, ChatLogData> OnTransferGiftRequestedAction{throttleSeconds};
    platform::Handlers<void()> OnSocketConnectedAction;
    platform::Handlers<void()> OnSocketDisconnectedAction;

    TeamDBTestOption TestOption;

private:
    // What must hold before an operation begins.
    enum class Needs { Nothing, Connection, Team, NoTeam };

    template <typename... T>
    Operation<T...> Operate(const char* name, Needs needs,
                            std::type_identity_t<std::function<Operation<T...>()>> steps);
    DBErrorCode Check(Needs needs) const;
    DBErrorCode WhyUntold(const std::string& teamId, DBErrorCode error) const;
    static std::string Line(std::string_view text);
    // Throws when there are none.
    Troupel& Settings() const;
    static engine::Moment GetServerTime();

    void SubscribeToChat();
    void Disconnect();
    void FollowAccount();
    engine::Task<> ConnectAnew();
    engine::Task<SoleReader::TakeOver> ReadMyInfo();
    void TakeMyInfo(const DBResult<TeamMember>& read, std::optional<Team> team);
    void TakeMember(const TeamMember& me, std::optional<Team> team);
    void TakeTeam(Team team);
    // What somebody has read of it.
    void FollowOwnTeam(const Team& team);
    // Until the service has told of it anew, it isn't known.
    engine::Task<> FollowMembership();
    void ReadUntilKnown();
    engine::Task<> FollowTeam();
    void ForgetTeam();
    void ClearTeamData() { teamData = {}; }
    void OnMyDataChanged();
    void ConnectChatRoom();
    engine::Task<bool> MayReceiveHearts();
    engine::Task<> CheckHearts();
    engine::Task<> TakeHearts(std::vector<HeartData> hearts);
    engine::Task<> EnterAndRequestLog(Force force);
    void OnNetworkStateChanged(bool reachable);
    void OnSocketStatusChanged(SocketStatusEvent value);

    void OnChatMessageAdded(const ChatMessage& message);
    void OnChatMessageListUpdated(const std::vector<ChatMessage>& messages);
    void OnChatMessageRemoved(const std::string& chatId);
    void OnOnlineHeartReceived(const HeartData& heart);
    void OnOfflineHeartReceived(const std::vector<HeartData>& hearts);
    void OnHeartCountRaised(const std::string& requestUserId, const std::string& senderUserId);
    void OnKickedRequested(const std::string& kickedUserId);
    void OnTeamInvited(const std::string& teamId);
    void OnReceiveGiftRequested(const ReceiveGiftRequestResponseData& data);
    void OnSendGiftRequested(const SendGiftRequestResponseData& data);
    void OnRequestGiftRequested(const RequestGiftRequestResponseData& data);
    void OnTransferGiftRequested(const TransferGiftRequestResponseData& data);

    // Null when that player has no open request for lives.
    ChatMessage* GetHeartMessage(const std::string& userId);
    // False when the chat already had one of that id, which it replaces.
    bool PutMessage(const ChatMessage& message);
    size_t RemoveMessage(std::string chatId);
    void ClearChats();
    void GiveHeart(const HeartData& heart);
    void RewardHelp(const std::string& requestId);
    // Those whose life the chat shows.
    void RewardOpenHelps();

    Operation<TeamList> FetchTeamList(std::optional<std::string> country, std::string search, int maxCount);
    engine::Task<DBErrorCode> EndEntry(DBErrorCode answer);
    void SettleEntry();
    engine::Task<bool> HasLeft();
    // Nothing when the service doesn't say.
    engine::Task<std::optional<bool>> IsMemberByNow(std::string userId);
    Operation<> ChangeRank(std::string memberId, MemberRank rank);
    Operation<> UploadScore(TeamMemberScoreUpdateRequest request);
    Operation<> UploadApplicantsName(std::string userName);
    Operation<> UploadHelpCount();
    engine::Task<bool> Post(const std::string& teamId, ChatType type, std::string text, ChatSubType subType);
    void PostSystemMessage(std::string text, ChatSubType subType);
    engine::Task<> PostJoinRequest(std::string teamId);
    engine::Task<> DeleteHeartMessageOf(std::string userId);
    engine::Task<> CloseJoinRequest(ChatMessage request, bool isAccepted);
    engine::Task<> Welcome(ChatMessage request);
    engine::Task<> AnnounceKick(std::string memberId, std::string memberName);

    QorviChatServerConnector& chat;
    std::shared_ptr<Troupel> troupel;
    engine::CancellationToken account;  // whose team and connection these are
    bool localInitialized = false;
    bool isConnected = false;
    bool socketConnecting = false;

    SoleReader myInfo{[this] { return ReadMyInfo(); }};
    bool isMembershipKnown = false;
    bool isReadingAgain = false;
    bool followsTeam = false, isLeaving = false;
    Team teamData;
    std::vector<std::string> pendingTeamIdList;
    std::vector<ChatMessage> chats;
    std::unordered_map<std::string, size_t> ChatDict;  // each message's place in `chats`, by its id
    int helpsUnderWay = 0;

    Team cachedTeamInfo;
    engine::Moment teamInfoCachingExpiredTime;
    TeamList cachedTeamList;
    engine::Moment teamListCachingExpiredTime;

    std::vector<engine::Subscription> subscriptions;
};

}  // namespace services::team
