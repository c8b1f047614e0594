/*
 * Plays the team chat through from the player's client to a simulated chat server and back. The
 * player acts through Teams(), chat writes as the server and the other members, and the checks
 * read the lines the client shows, the server's log and settings->notes, where requests, lives and
 * rewards leave their marks. SetUp puts the player into openTeam, so a test begins with a log of
 * one line. Time passes as the loop is run, and a fault set on servers lasts until ClearFaults, so
 * the order of fault, deed, waiting and clearing decides which moment is tested. Pretender goes
 * round Teams() with a connection of its own and sends what the real client would not.
 */
#include "engine/core/application.h"
#include "engine/net/socket_io/socket_manager.h"
#include "platform/account/ostrane_base_extern.h"
#include "platform/account/ostrane_helper.h"
#include "platform/age/controllers.h"
#include "platform/tasks/task_runner.h"
#include "services/team/chat/qorvi_chat_server_connector.h"
#include "support/team_fixture.h"

#include <algorithm>

#include <nlohmann/json.hpp>

namespace services::team {
namespace {

using enum DBErrorCode;
using testing::ElementsAre;
using testing::IsEmpty;

// The tests share one player, "player-1" called Ann, who is a plain member of openTeam before a
// test body runs.
class TeamChatTest : public TeamTest {
protected:
    // The base has to start the game before a team can be joined. If joining fails, the fatal
    // assertion keeps GoogleTest from running the test body, which would otherwise fail in
    // misleading places.
    void SetUp() override {
        TeamTest::SetUp();
        ASSERT_EQ(Do(Teams().JoinTeamAsync(openTeam)), None);
    }
    // Gives each life a sender of its own, since a request counts its senders by id. The numbers
    // run on between calls: SendLives(1) and then SendLives(4) send from guest-1 and from guest-2
    // to guest-5. The sender's name is the bare number, which is why the notes read "life from 1".
    void SendLives(int count) {
        for (int sent = 0; sent < count; ++sent, ++senders)
            chat.SendLife(openTeam, {"guest-" + std::to_string(senders), std::to_string(senders)},
                          "player-1");
    }
    // Returns a copy, so a test can keep a request and answer it later although the list has
    // changed meanwhile. There must be at least one line, because back() of an empty list is
    // undefined.
    static ChatMessage Last() { return Teams().Chats().back(); }

    static constexpr const char* joined = "Ann joined the team!";
    // GoogleTest builds a new fixture for each test, so the numbering begins at 1 every time and
    // notes can be compared with fixed names.
    int senders = 1;
};

TEST_F(TeamChatTest, FiftyMessagesCallAListenerOnceAndTheLogKeepsAHundred) {
    std::vector<size_t> calls;
    const auto listening =
        Teams().OnMyChatValueChanged.AddListener([&](const auto& chats) { calls.push_back(chats.size()); });
    // The messages go straight into the connector's event without the loop running in between, so
    // they all fall into the same moment for the listeners.
    for (int count = 0; count < 50; ++count) {
        ChatMessage message;
        message.UId = std::to_string(count);
        QorviChatServerConnector::Instance().ChatMessageAdded.Call(message);
    }
    Settle();
    // One call with 51 lines: the one from joining and the 50 added here. A listener told of each
    // message by itself would have recorded fifty sizes.
    EXPECT_THAT(calls, ElementsAre(51));

    // The request is written before the 120 plain lines, so by age alone it would be among the
    // first to fall out of a log of 100.
    Do(Teams().RequestHeartAsync());
    for (int count = 0; count < 120; ++count)
        chat.Say(openTeam, bo, "n", "Hello");
    // Quotation marks and Korean letters have to survive the way into the log and back. The log is
    // asked for again below, so the comparison is with what the server kept.
    EXPECT_EQ(Do(Teams().SendNormalChatMessageAsync("안녕 \"여러분\"")), None);
    Teams().RequestAllChatLog();
    Settle();
    EXPECT_EQ(Teams().Chats().size(), 100u);
    EXPECT_EQ(Last().Message, "안녕 \"여러분\"");
    // It waits for an answer, and nobody can write it away.
    EXPECT_EQ(Lines().front(), "Ann asking for lives!");

    // Nor does what waits leave no room to talk.
    for (int count = 0; count < 120; ++count)
        chat.Say(openTeam, bo, "j", "Let me in");
    // These come after 120 requests to join, more than the whole log holds. If such requests kept
    // their places at any price, the new lines would be pushed out.
    for (int count = 0; count < 3; ++count)
        chat.Say(openTeam, bo, "n", "Good morning");
    Teams().RequestAllChatLog();
    Settle();
    // Counts all three, because a look at the last line alone would also pass if just one of them
    // had been kept.
    EXPECT_EQ(std::ranges::count(Lines(), "Good morning"), 3);
}

// A changed client on a line of its own, which proves to be that account and says that it is "player-1".
class Pretender {
public:
    // The handlers registered here hold this, so a Pretender has to stay where it was built: a
    // copy would share the connection, while the lines went on into the first object's list.
    explicit Pretender(const std::string& token)
        : manager(SocketManager::Create("https://troupel-chat.backend.test/socket/",
                                        std::make_unique<engine::socket_io::JsonPacketParser>(),
                                        {.authentication = [token] {
                                            // The token is captured by value, as the function may
                                            // be called when the constructor's argument no longer
                                            // exists.
                                            return engine::JsonObject{{"token", token}};
                                        }})) {
        // Whatever account the token proves, the answer to the server's question is "player-1".
        // That sets the claimed name against the proven one from the first moment.
        Socket().On<engine::JsonObject>("requestInfo",
                                        [this](const auto&) { Say("responseInfo", "player-1"); });
        // Single lines and whole logs end up in the same list, so an empty heard means that
        // neither way has let anything through.
        Socket().On<engine::JsonValue>("chat", [this](const auto& line) { Hear(line); });
        Socket().On<engine::JsonArray>("chatlog", [this](const auto& log) {
            for (const engine::JsonValue& line : log)
                Hear(line);
        });
    }

    engine::socket_io::Socket& Socket() { return manager->GetSocket(); }
    // One packet serves all events by filling every field they may read: text is also the chatId,
    // so "deleteChat" gets the line's id through it, and userId is also the requestUserId. The
    // userName is "Ann" for everybody, so a line shown as from Mia or Eve must have got its name
    // from the server. The team is fixed, so accounts have to be admitted to openTeam for these
    // packets to concern them.
    void Say(std::string_view event, const std::string& userId, const std::string& text = "",
             const std::string& type = "n", const std::string& subType = "") {
        Socket().Emit(event, {engine::JsonObject{{"teamId", "team-13"},
                                                 {"type", type},
                                                 {"subType", subType},
                                                 {"userId", userId},
                                                 {"userName", "Ann"},
                                                 {"requestUserId", userId},
                                                 {"chatId", text},
                                                 {"message", text}}});
    }

    // Texts in the order of arrival, including the echoes of what this account has written itself.
    std::vector<std::string> heard;

private:
    using SocketManager = engine::socket_io::SocketManager;

    void Hear(const engine::JsonValue& line) { heard.push_back(line["context"].AsText()); }

    // Declared after heard and so destroyed before it: the list the handlers write to still exists
    // while the connection is being released.
    std::shared_ptr<SocketManager> manager;
};

TEST_F(TeamChatTest, NobodyElseReadsWritesOrConfirmsInThePlayersName) {
    Pretender unproven("guess");
    Settle();
    EXPECT_FALSE(unproven.Socket().IsOpen());

    const auto stranger = accounts.Create(), mate = accounts.Create();
    // Only mate becomes a member. The stranger has an equally valid token, which separates having
    // an account from belonging to the team.
    chat.Teams().Admit(openTeam, chat.Teams().NewMember(mate.userId, "Mia", 20, 0));
    // Each account tries twice: first while it claims to be "player-1", then after it has given
    // its own id but still signs its packets as "player-1".
    for (const auto& account : {stranger, mate}) {
        Pretender pretender(account.accessToken);
        Settle();
        ASSERT_TRUE(pretender.Socket().IsOpen());
        pretender.Say("enterTeamChat", "player-1");
        pretender.Say("chat", "player-1", "I hate you all");
        // By now in his own name.
        pretender.Say("responseInfo", account.userId);
        pretender.Say("enterTeamChat", "player-1");
        pretender.Say("chat", "player-1", "I hate you all");
        Settle();
    }
    // Four attempts leave one line. The stranger's two fail for want of membership, and Mia's
    // first fails because the id she claimed is not that of her token.
    EXPECT_THAT(Lines(), ElementsAre(joined, "I hate you all"));
    // The packet said "player-1" and "Ann", yet the line bears Mia's id and name, so the server
    // goes by the proven account and not by the packet's fields.
    EXPECT_EQ(Last().SenderId, mate.userId);
    EXPECT_EQ(Last().Sender, "Mia");
}

TEST_F(TeamChatTest, AnApplicantAsksOnceHearsNothingElseAndDeletesNothing) {
    const auto eve = accounts.Create();
    const auto apply = [&] {
        chat.Teams().Apply(openTeam, chat.Teams().NewMember(eve.userId, "Eve", 20, 0));
    };
    apply();
    Pretender pretender(eve.accessToken);
    Settle();
    pretender.Say("responseInfo", eve.userId);
    pretender.Say("enterTeamChat", eve.userId);
    Do(Teams().RequestHeartAsync());
    // Taken after the request for lives, so the log holds something that Eve could try to delete.
    // Everything she does next is measured against this state.
    std::vector<std::string> lines = Lines();

    pretender.Say("chatlog", eve.userId);
    // The ids come from the player's client, since Eve is sent no log. Even somebody who knows the
    // right ids must not be able to delete.
    for (const ChatMessage& line : Teams().Chats())
        pretender.Say("deleteChat", eve.userId, line.UId);
    pretender.Say("joinPrivateTeamResult", "player-1");
    pretender.Say("chat", eve.userId, "I hate you all");
    pretender.Say("chat", eve.userId, "Bo left the team!", "s", "leave");
    pretender.Say("requestHeart", eve.userId, "Lives for Ann");
    // A line from a real member shows that the room still works and gives Eve something to
    // overhear, so her empty list below means more than silence.
    chat.Say(openTeam, bo, "n", "Who is that?");
    Settle();
    lines.push_back("Who is that?");
    EXPECT_EQ(Lines(), lines);
    EXPECT_THAT(pretender.heard, IsEmpty());

    // Type "j" is the one kind of line that an applicant may write. Settling after each makes sure
    // that they are handled one by one.
    const auto ask = [&](const std::string& text) {
        pretender.Say("chat", eve.userId, text, "j");
        Settle();
    };
    ask("Please");
    ask("Please, please");
    EXPECT_EQ(Last().Message, "Please, please");
    EXPECT_EQ(Last().Sender, "Eve");
    // Two requests have been made but the log has grown by one line, because the later takes the
    // place of the earlier.
    EXPECT_EQ(Teams().Chats().size(), lines.size() + 1);
    chat.Teams().Refuse(openTeam, eve.userId);
    ask("Why?");
    apply();
    ask("Once more");
    // She hears her own requests come back, the replaced one included. "Why?" is missing because
    // the refusal ended her application, and "Once more" is there because she applied again.
    EXPECT_THAT(pretender.heard, ElementsAre("Please", "Please, please", "Once more"));
}

TEST_F(TeamChatTest, WhoHasLeftTellsTheTeamSoAndNoMore) {
    const auto mia = accounts.Create();
    chat.Teams().Admit(openTeam, chat.Teams().NewMember(mia.userId, "Mia", 20, 0));
    Pretender pretender(mia.accessToken);
    Settle();
    pretender.Say("responseInfo", mia.userId);
    pretender.Say("enterTeamChat", mia.userId);
    // Asking for the log while she is still a member makes sure that she is really in the room
    // before she is removed.
    pretender.Say("chatlog", mia.userId);
    Settle();
    // Removes her at the service alone. Her connection stays open, so the lines below come from
    // somebody who is in the room but no longer in the team.
    chat.Teams().Remove(mia.userId);
    for (int line = 0; line < 9; ++line)
        pretender.Say("chat", mia.userId, "Mia left the team!", "s", "leave");
    pretender.Say("chat", mia.userId, "I hate you all");
    Settle();
    // One line from joining and three of the nine that report her leaving. The limit keeps a
    // former member from filling the log, and her plain message is not counted among them because
    // it is refused altogether.
    EXPECT_EQ(Teams().Chats().size(), 1u + 3u);
    EXPECT_EQ(Last().Message, "Mia left the team!");
    EXPECT_EQ(Last().Sender, "Mia");
}

TEST_F(TeamChatTest, AnOversizedTextIsRefusedBeforeOthersMustReadIt) {
    Do(Teams().SendNormalChatMessageAsync(std::string(5000, 'x')));
    EXPECT_THAT(Lines(), ElementsAre(joined));
    // Without a team, the refusal of the 500 characters cannot be for already having one. The same
    // call with 120 characters succeeds, which leaves the length as the only difference.
    Do(Teams().LeaveTeamAsync());
    EXPECT_NE(Do(Teams().CreateMyTeamAsync("Crumbs", std::string(500, 'x'), 7, 5, false)), None);
    EXPECT_EQ(Do(Teams().CreateMyTeamAsync("Crumbs", std::string(120, 'x'), 7, 5, false)), None);
}

TEST_F(TeamChatTest, AChatThatRefusesTheTokenEndsNothingAndLetsThePlayerInOnceHeIsLoggedInAgain) {
    // The tokens must expire before the line is cut, so that the client comes back with one that
    // the chat refuses.
    accounts.ExpireTokens("player-1");
    chat.DropClients();
    loop.RunFor(10);
    EXPECT_FALSE(Teams().IsSocketConnected());
    // The refusal concerns only the chat: the player stays logged in, and no step here logs him
    // out.
    EXPECT_EQ(platform::OstraneHelper::CurrentState(), platform::LoginState::Connected);
    // A new login brings a new token. The test does not ask for a connection afterwards, so the
    // client has to come back to the chat on its own within the three seconds.
    Await(platform::OstraneHelper::InitAsync());
    loop.RunFor(3);
    EXPECT_EQ(Do(Teams().SendNormalChatMessageAsync("I am back")), None);
    EXPECT_EQ(Lines().back(), "I am back");
}

TEST_F(TeamChatTest, ASecondRequestForLivesReplacesTheFirstAndTheFifthLifeClosesIt) {
    Do(Teams().RequestHeartAsync());
    // This life belongs to the first request. It is given to the player but must not be counted
    // for the second one.
    SendLives(1);
    Do(Teams().RequestHeartAsync());
    EXPECT_THAT(Lines(), ElementsAre(joined, "Ann asking for lives!"));
    SendLives(4);
    Settle();
    // Four and not five: guest-1 answered the request that has been replaced.
    EXPECT_EQ(Last().HeartSenderIdList.size(), 4u);
    // The first of these is the fifth life and closes the request, the second finds none open any
    // more.
    SendLives(2);
    Settle();
    EXPECT_THAT(Lines(), ElementsAre(joined));
    EXPECT_EQ(std::ranges::count(settings->notes, "asked"), 2);
    // Two notes for asking and six for lives. Seven were sent, 1 + 4 + 2, and the last came after
    // the request had closed.
    EXPECT_EQ(settings->notes.size(), 2u + 6u);
}

TEST_F(TeamChatTest, LivesForAnAbsentPlayerArriveOnceAtTheNextStart) {
    Do(Teams().RequestHeartAsync());
    // Ends the client while its request stays open at the server, so both lives are sent to a
    // player who has no connection.
    Teams().Clear();
    Settle();
    SendLives(2);
    StartGame();
    EXPECT_THAT(settings->notes, ElementsAre("life from 1", "life from 2"));
    // StartGame begins with fresh notes, so this second start would show the same lives again if
    // the server had not been told that they were received.
    StartGame();
    EXPECT_THAT(settings->notes, IsEmpty());
}

TEST_F(TeamChatTest, ALineThatBreaksAtAnyMomentLosesAndDoublesNoLife) {
    // With 0.4 seconds of way, packets and acknowledgements are still travelling when the line is
    // cut at many of the moments below.
    network.wayToServers = [] { return 0.4; };
    // The gap between the lives runs through 0, 0.2, 0.4 and 0.6 seconds, and the cut follows 0 to
    // 1.65 seconds after the second. For moment 7 that is a gap of 0.6 and a cut after 1.05
    // seconds.
    for (int moment = 0; moment < 12; ++moment) {
        chat.AskForLives(openTeam, {"player-1", "Ann"}, "Lives, please");
        settings->notes.clear();
        SendLives(1);
        loop.RunFor(0.2 * (moment % 4));
        SendLives(1);
        loop.RunFor(0.15 * moment);
        chat.DropClients();
        // Right after the cut the client may still take its old line for open. Without this wait,
        // the condition below could be met by the connection that has just been broken.
        loop.RunFor(2);
        // He waits longer for a server that hangs up each time.
        ASSERT_TRUE(loop.RunUntil([] { return Teams().IsSocketConnected(); }, 300));
        loop.RunFor(3);
        // Fewer than two means that a life was lost with the line, more than two that the server's
        // repetition was given as well.
        EXPECT_EQ(settings->notes.size(), 2u) << moment;
    }
}

TEST_F(TeamChatTest, LivesThatHadToWaitComeWithTheNextLineWhereTheirsHasBroken) {
    Do(Teams().RequestHeartAsync());
    settings->notes.clear();
    settings->mayReceive = false;
    const auto breakLine = [this] {
        chat.DropClients();
        loop.RunFor(2);
    };
    // The first break is followed by a working connection made while lives may not be received.
    // The second meets a server that is down, so the player has no line when the life is sent.
    breakLine();
    ASSERT_TRUE(Teams().IsSocketConnected());
    servers.SetFault("troupel-chat", {.down = true});
    breakLine();
    SendLives(1);
    // Permission comes back while there is still no line to fetch anything with, so the life can
    // only come with the next connection, without another change of permission to prompt it.
    settings->mayReceive = true;
    loop.RunFor(30);
    servers.ClearFaults();
    ASSERT_TRUE(loop.RunUntil([] { return Teams().IsSocketConnected(); }, 300));
    loop.RunFor(3);
    EXPECT_THAT(settings->notes, ElementsAre("life from 1"));
}

// They would come into a game that is about to be replaced.
TEST_F(TeamChatTest, LivesWaitUntilTheyMayBeReceived) {
    Do(Teams().RequestHeartAsync());
    settings->notes.clear();
    settings->mayReceive = false;
    SendLives(1);
    // The pauses let each life reach the phone by itself, so the second arrives while the first is
    // already waiting. Both must be kept, in their order.
    loop.RunFor(5);
    SendLives(1);
    loop.RunFor(5);
    EXPECT_THAT(settings->notes, IsEmpty());
    settings->mayReceive = true;
    Settle();
    EXPECT_THAT(settings->notes, ElementsAre("life from 1", "life from 2"));
}

// The newest game, for which it has waited here, holds it then.
TEST_F(TeamChatTest, ALifeThatHadToWaitIsNotGivenAgainWhenThePlayersOtherPhoneHasTakenIt) {
    using namespace engine::socket_io;
    Do(Teams().RequestHeartAsync());
    settings->notes.clear();
    settings->mayReceive = false;
    // This life reaches the player's own phone but is held back there, unacknowledged, so the
    // server can still offer it to another connection of the account.
    SendLives(1);
    Settle();

    // Shows the same account's token, as a second phone of the player would. It is declared before
    // otherPhone because the authentication function refers to it and must find it for as long as
    // that connection lives.
    const engine::JsonObject proof{{"token", platform::OstraneHelper::AccessToken().Reveal()}};
    const auto otherPhone =
        SocketManager::Create(settings->ChatServerURL() + "/socket/", std::make_unique<JsonPacketParser>(),
                              {.autoConnect = false, .authentication = [&] { return proof; }});
    // The manager was created without connecting, so that the handler for "heartMessage" is in
    // place before the line opens.
    Socket& socket = otherPhone->GetSocket();
    size_t shown = 0;
    // Keeps the length of the latest answer and not a sum, so the 0 at the end can only come from
    // a new, empty answer after the earlier 1.
    socket.On<engine::JsonValue>("heartMessage",
                                 [&](const engine::JsonValue& lives) { shown = lives.Items().size(); });
    otherPhone->Open();
    ASSERT_TRUE(loop.RunUntil([&] { return socket.IsOpen(); }));
    const engine::JsonObject me{{"userId", "player-1"}};
    // The order matters: say who it is, ask for the waiting lives, then acknowledge them. After
    // the third step the life counts as taken by this phone.
    for (const char* const event : {"responseInfo", "checkHeartMessage", "heartMessageReceive"})
        socket.Emit(event, {me});
    Settle();
    EXPECT_EQ(shown, 1);

    settings->mayReceive = true;
    Settle();
    // The life held back on the first phone has been acknowledged elsewhere meanwhile, so giving
    // it now would count it twice for the same account.
    EXPECT_THAT(settings->notes, IsEmpty());
    // A life that nobody else has taken still comes through, so what stopped the first was its
    // being taken and not the waiting.
    SendLives(1);
    Settle();
    EXPECT_THAT(settings->notes, ElementsAre("life from 2"));
    // Or that phone would get it too.
    socket.Emit("checkHeartMessage", {me});
    Settle();
    EXPECT_EQ(shown, 0);
}

TEST_F(TeamChatTest, LivesThatTheServerSendsAgainForWantOfAnAcknowledgementAreGivenOnce) {
    auto& offlineLives = QorviChatServerConnector::Instance().OfflineHeartReceived;
    offlineLives.Call({{"life-1", bo.userId, "Bo"}});
    // The second list repeats "life-1" and adds "life-2", as a server does that has had no
    // acknowledgement. Lives are told apart by their ids, so only Cy's is new.
    offlineLives.Call({{"life-1", bo.userId, "Bo"}, {"life-2", cy.userId, "Cy"}});
    EXPECT_THAT(settings->notes, ElementsAre("life from Bo", "life from Cy"));
}

TEST_F(TeamChatTest, AfterASignInToAnotherAccountThePlayerIsInThatOnesTeamAndGetsItsLives) {
    using platform::OstraneBaseExtern;
    const auto other = accounts.Create();
    const std::string othersTeam = "team-49";
    // Team, request and life are all prepared before the sign-in, so the life is already waiting
    // when the other account connects for the first time.
    chat.Teams().Admit(othersTeam, chat.Teams().NewMember(other.userId, "Dee", 20, 0));
    chat.AskForLives(othersTeam, {other.userId, "Dee"}, "Lives, please");
    chat.SendLife(othersTeam, bo, other.userId);

    const auto login = Await(
        OstraneBaseExtern::LoginWithRequestedInfoAsync(other.userId, engine::Secret(other.password), {}));
    ASSERT_TRUE(OstraneBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo(login.value()));
    // Checked before the loop runs again: the former account's team must be gone at once, and not
    // only when the new one has been read.
    EXPECT_FALSE(Teams().HasTeam());
    loop.RunFor(2);
    EXPECT_EQ(Teams().TeamData().UId, othersTeam);
    EXPECT_THAT(settings->notes, ElementsAre("life from Bo"));
    EXPECT_EQ(Do(Teams().SendNormalChatMessageAsync("Hi")), None);
    // None of the lines from openTeam may remain. What stands here is the log of the other team
    // and the message just sent.
    EXPECT_THAT(Lines(), ElementsAre("Lives, please", "Hi"));
    EXPECT_EQ(Last().SenderId, other.userId);
}

TEST_F(TeamChatTest, ALifeCountsOnceHoweverLateItIsConfirmed) {
    // Bo's request is answered on a normal line, Cy's on one where the confirmation comes late.
    for (const backend::ChatAuthor& asker : {bo, cy}) {
        chat.AskForLives(openTeam, asker, "Lives, please");
        Settle();
        if (asker.name == "Cy") {
            // The poll that is already waiting would bring the confirmation in time.
            servers.SetFault("troupel-chat", {.delay = 2.5});
            // The empty line and its withdrawal use up the waiting poll and leave nothing in the
            // log, so Last() is still Cy's request afterwards.
            chat.Say(openTeam, bo, "s", "");
            chat.Withdraw(openTeam, bo.userId, "s");
            Settle();
        }
        EXPECT_EQ(Do(Teams().SendHeartAsync(Last())), None);
        servers.ClearFaults();
        // Longer than the delay of 2.5 seconds, so a late confirmation or a repeated attempt has
        // time to show up as a second entry.
        loop.RunFor(6);
        EXPECT_THAT(Last().HeartSenderIdList, ElementsAre("player-1")) << asker.name;
    }
    // One help for Bo and one for Cy. A repeated attempt that the service counted again would make
    // it three.
    EXPECT_EQ(Await(Teams().GetTeamInfoAsync(openTeam)).data.Members.at("player-1").HelpCount, 2);
}

TEST_F(TeamChatTest, AHelpThatAStopKeptFromItsRewardIsRewardedOnceAtTheNextStart) {
    // The server gets a life from the player without his client knowing, so the one that the
    // client sends next is his second for the same request and stays unconfirmed.
    chat.AskForLives(openTeam, bo, "Lives, please");
    // The server confirms no second life, so the reward has to wait.
    chat.SendLife(openTeam, {"player-1", "Ann"}, bo.userId);
    Settle();
    static_cast<void>(Teams().SendHeartAsync(Last()));
    Settle();
    EXPECT_THAT(settings->notes, IsEmpty());
    // At the start the client finds the player's id among the senders of Bo's request and makes up
    // for the reward. The next start finds it already given.
    StartGame();
    EXPECT_THAT(settings->notes, ElementsAre("sent"));
    StartGame();
    EXPECT_THAT(settings->notes, IsEmpty());

    // And this one never arrives.
    chat.AskForLives(openTeam, cy, "Lives, please");
    Settle();
    // The fault lasts only for the sending itself, with no loop time before it is cleared, so the
    // life is lost while everything after it works. A help that the server never got must earn no
    // reward.
    servers.SetFault("troupel-chat", {.silent = true});
    static_cast<void>(Teams().SendHeartAsync(Last()));
    servers.ClearFaults();
    StartGame();
    EXPECT_THAT(settings->notes, IsEmpty());
}

// As when a phone changes from Wi-Fi to mobile: what it sends then is gone, and nobody tells it.
TEST_F(TeamChatTest, ASecondOfSilenceLosesAndDoublesNoMessageRequestOrLife) {
    enum class Lost { Posts, Echoes };
    // In the first case the posts themselves vanish and have to be sent again. In the second they
    // arrive but the answers vanish, so sending again must not write them twice.
    for (const Lost lost : {Lost::Posts, Lost::Echoes}) {
        SCOPED_TRACE(static_cast<int>(lost));
        // Each round starts from a log with Bo's request as its only line, or the lines of the
        // first case would be counted in the second.
        chat.Log(openTeam).clear();
        chat.AskForLives(openTeam, bo, "Lives, please");
        Teams().RequestAllChatLog();
        Settle();
        settings->notes.clear();
        if (lost == Lost::Posts) servers.SetFault("troupel-chat", {.silent = true});
        // All four are under way at once. Last() is still Bo's request here, because the lines
        // sent just before it are not shown until the loop runs.
        engine::Task<DBResult<>> deeds[] = {Teams().SendNormalChatMessageAsync("One"),
                                            Teams().SendNormalChatMessageAsync("Two"),
                                            Teams().RequestHeartAsync(), Teams().SendHeartAsync(Last())};
        // Four entries are Bo's request, the two messages and the player's own request. The life
        // is no line of its own, so it does not count here.
        if (lost == Lost::Echoes)
            ASSERT_TRUE(loop.RunUntil([&] { return chat.Log(openTeam).size() == 4; }, 1));
        servers.SetFault("troupel-chat", {.silent = true});
        loop.RunFor(1);
        // Nothing is confirmed during the silence, so neither the request nor the help may have
        // been noted yet.
        EXPECT_THAT(settings->notes, IsEmpty());

        servers.ClearFaults();
        for (auto& deed : deeds)
            EXPECT_EQ(Await(std::move(deed)).error, None);
        Settle();
        EXPECT_THAT(settings->notes, testing::UnorderedElementsAre("asked", "sent"));
        EXPECT_THAT(Lines(), ElementsAre("Lives, please", "One", "Two", "Ann asking for lives!"));
        EXPECT_THAT(Teams().Chats().front().HeartSenderIdList, ElementsAre("player-1"));
    }
}

TEST_F(TeamChatTest, ALineThatIsWrittenBeforeTheFirstLogStandsOnceAlsoWhenTheLineBreaks) {
    // Swaps the log for something that cannot be read and keeps the real one, so the game starts
    // without a chat. The real log is put back before it is asked for again.
    const backend::Json log = std::exchange(chat.Log(openTeam), "damaged");
    StartGame();
    chat.Log(openTeam) = log;
    ASSERT_TRUE(Teams().LacksChat());
    // With half a second of way, the log that is asked for is still travelling when "Hello" is
    // sent, so a new line and the old log can cross.
    network.wayToServers = [] { return 0.5; };
    Teams().RequestAllChatLog();
    engine::Task<DBResult<>> sending = Teams().SendNormalChatMessageAsync("Hello");
    loop.RunFor(0.1);
    // The poll that waits goes home with this, so that the next answers find none.
    chat.Say(openTeam, bo, "n", "Hi");
    // The joining line, "Hi" and "Hello" make three, so the message is certainly written. The line
    // is cut right then, when the sender may not have heard of it.
    ASSERT_TRUE(loop.RunUntil([&] { return chat.Log(openTeam).size() == 3; }, 9));
    chat.DropClients();
    EXPECT_EQ(Do(std::move(sending)), None);
    EXPECT_THAT(Lines(), ElementsAre(joined, "Hi", "Hello"));
}

TEST_F(TeamChatTest, ALineWhoseAnswersTakeLongIsSlowAndNotDead) {
    for (const double delay : {3.5, 6.0}) {
        chat.DropClients();
        servers.SetFault("troupel-chat", {.delay = delay});
        // Between two pings: a post waits for the one before it, which answers them.
        loop.RunFor(41);
        // The connection has to stand before the posts, or the test would show how a missing line
        // is handled and not a slow one.
        ASSERT_TRUE(Teams().IsSocketConnected()) << delay;
        // Taken after the cut above, so only a line given up during the two posts would change the
        // count.
        const int lines = QorviChatServerConnector::Instance().LostLines();
        for (const char* text : {"One", "Two"})
            EXPECT_EQ(Await(Teams().SendNormalChatMessageAsync(text)).error, None) << delay;
        EXPECT_EQ(QorviChatServerConnector::Instance().LostLines(), lines) << delay;
    }
    // The log is not cleared between the two delays, so each of them contributes one "One" and one
    // "Two".
    EXPECT_THAT(Lines(), ElementsAre(joined, "One", "Two", "One", "Two"));
}

TEST_F(TeamChatTest, WhatMayHaveArrivedIsNotCalledLostBeforeTheRoomHasTold) {
    // The first text never reaches the server, the second does but without any answer. The client
    // cannot tell them apart at first, so both must stay undecided.
    for (const char* text : {"Lost", "Arrived, but nobody says so"}) {
        const bool isLost = std::string_view(text) == "Lost";
        if (isLost) servers.SetFault("troupel-chat", {.silent = true});
        engine::Task<DBResult<>> sending = Teams().SendNormalChatMessageAsync(text);
        // Three lines are the joining line, "Lost" from the first round and this one, so the
        // second case relies on the first having been written in the end.
        if (!isLost) ASSERT_TRUE(loop.RunUntil([&] { return chat.Log(openTeam).size() == 3; }, 1));
        servers.SetFault("troupel-chat", {.silent = true});
        loop.RunFor(20);
        // After twenty seconds of silence it is neither a success nor a failure. Calling it lost
        // would lead the player to write again what may already stand in the room.
        EXPECT_FALSE(sending.IsDone());
        servers.ClearFaults();
        loop.RunFor(30);
        EXPECT_EQ(Do(std::move(sending)), None);
    }
    EXPECT_THAT(Lines(), ElementsAre(joined, "Lost", "Arrived, but nobody says so"));
}

TEST_F(TeamChatTest, ALogThatCouldNotBeReadIsAskedForAgain) {
    const backend::Json log = std::exchange(chat.Log(openTeam), "damaged");
    chat.DropClients();
    loop.RunFor(5);
    EXPECT_TRUE(Teams().LacksChat());
    chat.Log(openTeam) = log;
    // Reading the player's own data is enough to have the missing log asked for again. The test
    // itself never requests it.
    Await(Teams().UpdateMyInfoAsync());
    Settle();
    EXPECT_FALSE(Teams().LacksChat());
    EXPECT_THAT(Lines(), ElementsAre(joined));
}

TEST_F(TeamChatTest, AHelpThatWasTriedTwiceOnABadLineIsRewardedOnceWhenItHasArrived) {
    chat.AskForLives(openTeam, bo, "Lives, please");
    Settle();
    const ChatMessage request = Last();
    servers.SetFault("troupel-chat", {.down = true});
    // Two taps on the same request while nothing gets through. Both attempts stay open, since
    // either might still arrive.
    const auto first = Teams().SendHeartAsync(request), second = Teams().SendHeartAsync(request);
    loop.RunFor(12);
    EXPECT_FALSE(first.IsDone() || second.IsDone());
    // Stands for one of the attempts having arrived: the server now knows the player as a sender,
    // so both tasks can end, but the help is rewarded once.
    chat.SendLife(openTeam, {"player-1", "Ann"}, bo.userId);
    servers.ClearFaults();
    loop.RunFor(10);
    EXPECT_TRUE(first.IsDone() && second.IsDone());
    EXPECT_THAT(settings->notes, ElementsAre("sent"));
}

TEST_F(TeamChatTest, WhatIsSentWhileTheServerIsGoneFailsAndNeverArrives) {
    servers.SetFault("troupel-chat", {.down = true});
    chat.DropClients();
    // Waits until the client knows that its line is gone. A message is then given up after about
    // nine seconds, unlike one sent on a line still taken for open.
    ASSERT_TRUE(loop.RunUntil([] { return !Teams().IsSocketConnected(); }, 1));
    const double before = loop.Time();
    EXPECT_EQ(Await(Teams().SendNormalChatMessageAsync("Lost")).error, TransactionFail);
    EXPECT_NEAR(loop.Time() - before, 9, 0.1);
    EXPECT_EQ(Do(Teams().RequestHeartAsync()), TransactionFail);
    EXPECT_EQ(Do(Teams().SendGiftRequestAsync("spring", "premium")), TransactionFail);
    EXPECT_THAT(settings->notes, IsEmpty());

    // Written at the server while the player is away. It must appear once he is back, whereas his
    // own "Lost", already reported as failed, must not.
    chat.Say(openTeam, bo, "n", "Missed");
    servers.ClearFaults();
    loop.RunFor(8);
    Do(Teams().SendNormalChatMessageAsync("Back"));
    EXPECT_THAT(Lines(), ElementsAre(joined, "Missed", "Back"));
}

TEST_F(TeamChatTest, WhoIsBackBeforeTheTeamWasToldHasNotLeft) {
    servers.SetFault("troupel-chat", {.down = true});
    chat.DropClients();
    // Only the chat is down, so leaving and joining succeed at the team service while the line
    // about leaving cannot be posted.
    EXPECT_EQ(Do(Teams().LeaveTeamAsync()), None);
    EXPECT_EQ(Do(Teams().JoinTeamAsync(openTeam)), None);
    servers.ClearFaults();
    loop.RunFor(30);
    // By the time the chat is back the player is a member again, so the held-back farewell is
    // dropped and only the second joining is told.
    EXPECT_THAT(Lines(), ElementsAre(joined, joined));
}

TEST_F(TeamChatTest, AfterClearItConnectsAndEntersItsRoomAgain) {
    Teams().Clear();
    Teams().Initialize(settings);
    EXPECT_TRUE(Await(Teams().ManuallyConnectSocketAsync()));
    Settle();
    // The player never left, so entering the room again must not post a second joining line.
    EXPECT_THAT(Lines(), ElementsAre(joined));
}

TEST_F(TeamChatTest, APauseThatOutlastsTheServersPatienceCostsNoMessage) {
    engine::Application::SetPaused(true);
    loop.RunFor(50);
    // Said while the game is paused, so the client has to catch up on it from the server after
    // waking.
    chat.Say(openTeam, bo, "n", "Still there?");
    engine::Application::SetPaused(false);
    loop.RunFor(10);
    EXPECT_THAT(Lines(), ElementsAre(joined, "Still there?"));
}

TEST_F(TeamChatTest, WhatIsSentRightAfterALongSleepArrivesOnASlowLineToo) {
    // At once his phone still takes the dead line for open; a moment later it knows better.
    for (const auto& [delay, pause] : std::vector<std::pair<double, double>>{
             {0, 0}, {1, 0}, {3, 0}, {5, 0}, {0, 0.5}, {2, 0.5}, {3, 0.5}, {5, 0.5}, {5, 3}}) {
        SCOPED_TRACE(testing::Message() << delay << ", after " << pause);
        // Each pair starts from Bo's request alone, so the expected lines are the same for all
        // nine.
        chat.Log(openTeam).clear();
        chat.AskForLives(openTeam, bo, "Lives, please");
        Settle();
        settings->notes.clear();
        servers.SetFault("troupel-chat", {.delay = delay});
        // The hour passes without the loop working through it, as on a sleeping phone. The pause
        // after it decides how much the client has noticed before the deeds begin.
        time.Sleep(std::chrono::hours(1));
        loop.RunFor(pause);
        engine::Task<DBResult<>> deeds[] = {Teams().SendNormalChatMessageAsync("One"),
                                            Teams().SendNormalChatMessageAsync("Two"),
                                            Teams().RequestHeartAsync(), Teams().SendHeartAsync(Last())};
        for (auto& deed : deeds)
            EXPECT_EQ(Await(std::move(deed)).error, None);
        servers.ClearFaults();
        // Leaves time for late answers and repeated posts, so a line written twice would be seen
        // below.
        loop.RunFor(12);
        EXPECT_THAT(settings->notes, testing::UnorderedElementsAre("asked", "sent"));
        EXPECT_THAT(Lines(), ElementsAre("Lives, please", "One", "Two", "Ann asking for lives!"));
    }
}

TEST_F(TeamChatTest, WhoLosesHisTeamWhileHeSleepsIsNotToldOfABadLine) {
    chat.AskForLives(openTeam, bo, "Lives, please");
    Settle();
    // The team is taken away at the service only, so the client still believes in it when it wakes
    // and sends.
    chat.Teams().Remove("player-1");
    time.Sleep(std::chrono::hours(1));
    engine::Task<DBResult<>> deeds[] = {Teams().SendNormalChatMessageAsync("Hi"), Teams().RequestHeartAsync(),
                                        Teams().SendHeartAsync(Last())};
    // The answer has to name the real reason. A failure of the line would invite the player to try
    // again in vain.
    for (auto& deed : deeds)
        EXPECT_EQ(Await(std::move(deed)).error, UserNotJoinTeam);
}

TEST_F(TeamChatTest, AgeAndBanStopPlainMessagesButNoSystemLines) {
    // A system line takes the general way with an explicit type, so it shows whether a restriction
    // stops all sending or just plain messages.
    const auto postSystemLine = [&] {
        return Do(Teams().SendChatMessageAsync(openTeam, "player-1", "Ann", ChatType::System, "News",
                                               ChatSubType::None));
    };
    chat.Say(openTeam, bo, "n", "Hello");
    accounts.Ban("player-1", platform::RestrictionType::TeamChatBan);
    StartGame();
    EXPECT_EQ(Do(Teams().SendNormalChatMessageAsync("Hi")), ChatBannedUser);
    EXPECT_EQ(postSystemLine(), None);
    // The ban stops the player's writing but not his reading: Bo's "Hello" is still shown.
    EXPECT_THAT(Lines(), ElementsAre(joined, "Hello", "News"));

    phone.device.facts.country = "BR";
    phone.ageSignals.answer = engine::AgeAnswer::Minor;
    StartGame();
    platform::TaskRunner::Instance();
    platform::age_signals::Controllers::AutoStart();
    Await(platform::age_signals::Controllers::CheckAgeAsync());
    Teams().RequestAllChatLog();
    Settle();
    chat.Say(openTeam, bo, "n", "Hello again");
    // Nothing here has lifted the ban, so this code shows that age is looked at before it.
    EXPECT_EQ(Do(Teams().SendNormalChatMessageAsync("Hi")), AgeRestricted);
    EXPECT_EQ(postSystemLine(), None);
    // The age restriction also hides what others write. Both of Bo's messages are missing, while
    // the system lines from before and after it remain.
    EXPECT_THAT(Lines(), ElementsAre(joined, "News", "News"));
}

TEST_F(TeamChatTest, ADamagedLogLosesOnlyWhatIsDamaged) {
    // The damage differs from entry to entry: an extra that is no JSON, an entry that is no
    // object, one without an id, an id used twice, and fields of the wrong type.
    chat.Log(openTeam) = backend::Json::parse(R"([
        {"_id": "a", "type": "h", "context": "first", "extra": "{words}", "senders": ["x"]},
        {"_id": "b", "type": "n", "context": "old"},
        7,
        {"type": "n", "context": "nameless"},
        {"_id": "b", "type": "n", "context": "second", "createdAt": [], "reward": null},
        {"_id": "c", "type": "h", "context": "third", "extra": "{\"sender\":[\"y\",\"z\"]}", "senders": ["x"]}])");
    Teams().RequestAllChatLog();
    Settle();
    // Of the two entries with the id "b" the later one stands, and its broken createdAt costs only
    // that field.
    ASSERT_THAT(Lines(), ElementsAre("first", "second", "third"));
    // The extra of the first entry cannot be parsed, so its senders field counts. The last one has
    // a readable extra, which goes before its senders.
    EXPECT_THAT(Teams().Chats().front().HeartSenderIdList, ElementsAre("x"));
    EXPECT_THAT(Last().HeartSenderIdList, ElementsAre("y", "z"));
    EXPECT_EQ(TimesLogged("Ignored. Path: createdAt, Member: createdAt, Error: expected a text"), 1);
    EXPECT_EQ(TimesLogged("has no id of its own"), 2);
}

TEST_F(TeamChatTest, AGiftIsClaimedOnceAndStillUpdatedAndAnItemRequestFills) {
    std::vector<bool> claims;
    const auto listening = Teams().OnReceiveGiftRequestedAction.AddListener(
        [&](bool success, const auto&, const auto&) { claims.push_back(success); });
    EXPECT_EQ(Do(Teams().SendGiftRequestAsync("spring", "premium")), None);
    ChatMessage gift = Last();
    EXPECT_TRUE(gift.CanReceiveReward);
    EXPECT_EQ(gift.Reward.at("coin"), 10);
    // The second claim is for the same gift, which must be answered with a failure and not with a
    // second reward.
    for (int claim = 0; claim < 2; ++claim)
        Do(Teams().ReceiveGiftRequestAsync("player-1", gift.UId, gift.GiftId));
    EXPECT_THAT(claims, ElementsAre(true, false));
    EXPECT_FALSE(Last().CanReceiveReward);
    gift.Message = "changed";
    // The copy was made before the claims and has the id of a line already shown, so it changes
    // that line where it stands and adds none.
    QorviChatServerConnector::Instance().ChatMessageAdded.Call(gift);
    EXPECT_THAT(Lines(), ElementsAre(joined, "changed"));

    Do(Teams().RequestGiftRequestAsync("player-1", openTeam, "Ann", {"card", 2}, 3, "spring", "request"));
    Do(Teams().TransferGiftRequestAsync("player-1", openTeam, Last().UId, "Ann", 2));
    const ChatMessage request = Last();
    // Two of the three wanted items have been transferred, so the request stands at 2 of 3 and
    // stays open.
    EXPECT_EQ(std::tie(request.itemId, request.itemIndex, request.currentCount, request.goalCount),
              std::tuple("card", 2, 2, 3));
    // The joining line, the gift and the item request. The transfer changed the request without
    // writing a line.
    EXPECT_EQ(Teams().Chats().size(), 3u);
}

TEST_F(TeamChatTest, AwakeTeammatesSendLivesWithinAMinuteAndTalk) {
    chat.WakeTeammates(3);
    Do(Teams().RequestHeartAsync());
    loop.RunFor(62);
    // One note is for asking, so at least two lives must have come from the teammates.
    EXPECT_GE(settings->notes.size(), 1u + 2u);
    EXPECT_TRUE(
        std::ranges::any_of(Teams().Chats(), [](const auto& line) { return line.SenderId != "player-1"; }));
}

// He may not ask again for hours.
TEST_F(TeamChatTest, WhoHasAskedForLivesAndClosedTheGameGetsThemAtTheNextStart) {
    Do(Teams().RequestHeartAsync());
    // They wake only after the request, and the game restarts at once, so the new start has to
    // take the open request up again.
    chat.WakeTeammates(3);
    StartGame();
    loop.RunFor(62);
    // The note for asking belongs to the earlier start, so everything counted here came
    // afterwards.
    EXPECT_GE(settings->notes.size(), 2u);
}

}  // namespace
}  // namespace services::team
