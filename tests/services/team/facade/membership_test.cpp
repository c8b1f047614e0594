/*
 * Follows a player's membership from founding, joining or applying to leaving and being kicked,
 * with Teams() on one side and a simulated "troupel" service on the other. The tests compare the
 * returned code, the client's own TeamData and MyData, the service's copy, and often the chat
 * lines and reported actions that go with a change. Changes made through chat.Teams() happen at
 * the service behind the client's back, so the client learns of them by reading or by an
 * announcement. Many cases delay or spoil the service's answers, because a deed may have been done
 * although its answer was lost.
 */
#include "support/team_fixture.h"

#include <algorithm>
#include <climits>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace services::team {
namespace {

using enum DBErrorCode;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// The player starts without a team here, so a test founds, joins or applies before it checks
// anything that needs one.
class MembershipTest : public TeamTest {
protected:
    // Asks without forcing, so it may get the list that the client has kept. The test on the five
    // seconds depends on that.
    std::vector<std::string> ListedIds() {
        std::vector<std::string> ids;
        for (const Team& team : Await(Teams().GetTeamListAsync()).data.Teams)
            ids.push_back(team.UId);
        return ids;
    }
    // The service does what it is asked for there, and its answer comes too late.
    void LoseAnswersOf(const char* path) { servers.SetFault("troupel", {.delay = 11, .path = path}); }
    // Forces a new read, so that a comparison is with the service and not with what the client
    // remembers. Read for the player's own team, it also brings TeamData() up to date.
    Team AsTheServiceHasIt(const std::string& teamId) {
        return Await(Teams().GetTeamInfoAsync(teamId, Force::Yes)).data;
    }
};

TEST_F(MembershipTest, ALeaderFoundsEditsPromotesDemotesAndKicksAndNoLogHoldsTheToken) {
    const std::string id = FoundTeam();
    EXPECT_THAT(analytics->Take(),
                Contains(testing::StartsWith("User_Teamevent|Create|Crumbs|team-301|1/20/5/Open|")));
    EXPECT_THAT(settings->notes, ElementsAre("created"));
    EXPECT_EQ(Teams().MyData().Rank, MemberRank::Leader);
    EXPECT_EQ(Do(Teams().JoinTeamAsync(openTeam)), AlreadyHasJoinedTeam);
    EXPECT_EQ(Await(Teams().SearchTeamAsync("crumbs")).data.Teams.at(0).UId, id);

    EXPECT_EQ(Do(Teams().EditTeamAsync(9, "매일", true, 8)), None);
    // Compares the whole team as text, so a field that the edit changed on just one side would
    // show.
    EXPECT_EQ(Teams().TeamData().ToString(), AsTheServiceHasIt(id).ToString());
    EXPECT_EQ(Do(Teams().ChangeNameAsync("Annie")), None);
    EXPECT_EQ(AsTheServiceHasIt(id).Members.at("player-1").UserName, "Annie");

    Admit(bo);
    EXPECT_EQ(Do(Teams().PromoteMemberAsync(bo.userId)), None);
    EXPECT_EQ(Teams().TeamData().Members.at(bo.userId).Rank, MemberRank::CoLeader);
    EXPECT_EQ(Do(Teams().DemoteMemberAsync(bo.userId)), None);
    EXPECT_EQ(AsTheServiceHasIt(id).Members.at(bo.userId).Rank, MemberRank::Member);

    // Gives Bo an open request, which must vanish from the chat together with him when he is
    // kicked.
    chat.AskForLives(id, bo, "Bo asking for lives!");
    Settle();
    EXPECT_EQ(Do(Teams().KickMemberAsync(bo.userId, "Bo")), None);
    EXPECT_FALSE(Teams().TeamData().Members.contains(bo.userId));
    EXPECT_THAT(AsTheServiceHasIt(id).BlackList, ElementsAre(bo.userId));
    EXPECT_THAT(Lines(), ElementsAre("Ann joined the team!", "Bo has been kicked out by Crumbs!"));
    // Founding is missing because Take() above has already fetched it. Demoting and renaming
    // report no action.
    EXPECT_THAT(TakeActions(), ElementsAre("Edit", "Promote", "Kick"));

    // Shows first that requests with a masked token were logged at all. Otherwise the zero below
    // would also be met by an empty log.
    EXPECT_GT(TimesLogged("\"accessToken\":\"********\""), 4);
    EXPECT_EQ(TimesLogged(settings->AccessToken().Reveal()), 0);
}

TEST_F(MembershipTest, ALeaderWhoLeavesPostsThreeLinesThoughHisPopupHasClosed) {
    const std::string id = FoundTeam();
    Admit(bo);
    Admit(cy);
    // Makes Cy the only co-leader, so it is clear which of the two remaining members follows as
    // leader.
    Do(Teams().PromoteMemberAsync(cy.userId));
    Do(Teams().RequestHeartAsync());
    // Drops the task as a closed popup would. The lines have to be posted although nobody waits
    // for the result.
    static_cast<void>(Teams().LeaveTeamAsync());
    loop.RunFor(2);

    std::vector<std::string> lines;
    // Read at the server, because the client shows no lines any more once the player has left.
    for (const auto& message : chat.Log(id))
        lines.push_back(message.at("context"));
    // The leader's own request for lives has gone from the log with her.
    EXPECT_THAT(lines, ElementsAre("Ann joined the team!", "Ann has left the team!",
                                   "Team leader left the team!", "Cy became a team leader!"));
    EXPECT_FALSE(Teams().HasTeam());
    EXPECT_THAT(Lines(), IsEmpty());
    EXPECT_EQ(TakeActions().back(), "Leave");
}

TEST_F(MembershipTest, TheServicesRefusalsComeAsTheirCodes) {
    EXPECT_EQ(Do(Teams().JoinTeamAsync(fullTeam)), TeamIsFull);
    EXPECT_EQ(Do(Teams().JoinTeamAsync(demandingTeam)), LevelIsNotEnough);
    EXPECT_EQ(Do(Teams().JoinTeamAsync("nowhere")), NotExistTeamID);
    EXPECT_EQ(Do(Teams().GetTeamInfoAsync("nowhere")), NotExistTeamID);
    // The same unknown id gives another code here than in the call above, so callers have to
    // expect the one that belongs to the method they use.
    EXPECT_EQ(Do(Teams().GetTeamByUIdAsync("nowhere")), FirebaseTeamNotFound);
    EXPECT_EQ(Do(Teams().GetTeamByUIdAsync(openTeam)), None);
    EXPECT_EQ(Do(Teams().CreateMyTeamAsync(" ", "", 0, 0, false)), InvalidInput);
    EXPECT_EQ(Do(Teams().LeaveTeamAsync()), UserNotJoinTeam);

    // From here on the player is an ordinary member, which is what the refusals for lack of
    // authority need.
    ASSERT_EQ(Do(Teams().JoinTeamAsync(openTeam, "list")), None);
    EXPECT_THAT(Lines(), ElementsAre("Ann joined the team!"));
    EXPECT_THAT(TakeActions(), ElementsAre("Join"));
    const std::string leader = Teams().TeamData().Members.begin()->first;
    EXPECT_EQ(Do(Teams().EditTeamAsync(1, "", false, 0)), NoAuthority);
    EXPECT_EQ(Do(Teams().KickMemberAsync(leader, "Leader")), NoAuthority);
    // Bo is not in this team, so a missing target is reported as such even to somebody who could
    // not kick him anyway.
    EXPECT_EQ(Do(Teams().KickMemberAsync(bo.userId, "Bo")), NotExistUserID);
    EXPECT_EQ(Do(Teams().PromoteMemberAsync("player-1")), NoAuthority);
    EXPECT_EQ(Do(Teams().ChangeLeaderAsync(openTeam, "player-1")), NoAuthority);

    Teams().Clear();
    EXPECT_EQ(Do(Teams().GetTeamListAsync()), NoInternetConnection);
}

TEST_F(MembershipTest, ABadReplyIsAnUnknownErrorAndTakesNoTeamAway) {
    FoundTeam();
    // Each pair is a spoiled reply and the text it must leave in the log. They go from a bare
    // status through broken JSON, a field of the wrong type and an incomplete team to a
    // well-formed refusal whose reason does not lead to a code of its own.
    const struct {
        backend::Fault fault;
        const char* logged;
    } cases[] = {{{.status = 500}, "error.text : "},
                 {{.body = "{\"result\":"}, "deserialize fail : "},
                 {{.body = R"({"result":"success","capacity":[]})"}, "capacity: expected a whole number"},
                 {{.body = R"({"result":"success","team":{"_id":"t"}})"}, "ConvertTeamDataToTeam fail"},
                 {{.body = R"({"result":"failure","reason":"team not found"})"}, "error:UnknownError"}};
    for (auto [fault, logged] : cases) {
        // Emptied each round, so a text that an earlier case has logged cannot satisfy this one.
        console.clear();
        fault.path = "/teams/read";
        servers.SetFault("troupel", fault);
        EXPECT_EQ(Do(Teams().GetTeamInfoAsync(openTeam)), UnknownError) << logged;
        EXPECT_GT(TimesLogged(logged), 0) << logged;
        // The fault is still set, so the client refreshes its data from a bad reply and must keep
        // the team it knew.
        Await(Teams().UpdateMyInfoAsync());
        EXPECT_TRUE(Teams().HasTeam()) << logged;
    }
    // Without a path the fault meets every request to the service. A reply without a usable member
    // leaves the name and the rank as they were.
    servers.SetFault("troupel", {.body = R"({"result":"success","member":null})"});
    Await(Teams().UpdateMyInfoAsync());
    EXPECT_EQ(Teams().MyData().Name, "Ann");
    EXPECT_EQ(Teams().MyData().Rank, MemberRank::Leader);
    EXPECT_EQ(TimesLogged("ConvertTeamMemberDataToTeamMember fail"), 1);
    servers.SetFault("troupel", {.body = "{}"});
    EXPECT_EQ(Do(Teams().LeaveTeamAsync()), UnknownError);
    EXPECT_EQ(TimesLogged("result missing"), 1);

    servers.ClearFaults();
    // An expired token here ends the login as well, unlike the chat's refusal of a token, which
    // leaves the player logged in.
    accounts.ExpireTokens("player-1");
    EXPECT_EQ(Do(Teams().LeaveTeamAsync()), UnknownError);
    EXPECT_FALSE(platform::OstraneHelper::IsReady());
}

TEST_F(MembershipTest, NoMembersLevelTakesTheTeamFromTheOthers) {
    const std::string team = FoundTeam();
    const auto eve = accounts.Create(), mia = accounts.Create();
    // As older folders hold them.
    for (const auto& account : {eve, mia})
        chat.Teams().Admit(team, chat.Teams().NewMember(account.userId, "Eve", INT_MIN, 0));
    const auto read = Await(Teams().GetTeamInfoAsync(team, Force::Yes));
    EXPECT_EQ(read.error, None);
    // The service holds INT_MIN, but the client makes it 0. One member's impossible level must not
    // make the whole team unreadable.
    EXPECT_EQ(read.data.Members.at(eve.userId).Level, 0);

    // Below zero, just above the largest int, far beyond it, a fraction, a text and null: only a
    // whole number that fits may become a level.
    for (const char* level : {"-1", "-1e308", "2147483648", "18446744073709551615", "5.5", "\"5\"", "null"}) {
        const std::string body =
            fmt::format(R"({{"targetUserId":"{}","teamId":"{}","userName":"Eve","score1":{},"score2":0}})",
                        eve.userId, team, level);
        // Goes to the service directly with Eve's own token and id, so the level is the only thing
        // that can be refused.
        const backend::Reply reply =
            servers
                .Handle({.service = "troupel",
                         .method = "POST",
                         .path = "/teams/members/updateScore",
                         .headers = {{"Authorization", "Bearer " + eve.accessToken}, {"userId", eve.userId}},
                         .body = body})
                .reply;
        EXPECT_THAT(reply.body, testing::HasSubstr("invalid input")) << level;
    }

    // A service that adds them up all the same.
    servers.SetFault("troupel", {.body = R"({"result":"success","capacity":50,"members":[],
        "team":{"_id":"t","name":"Crumbs","score":-4294967236,"members":["player-1"]}})"});
    // The score of -4294967236 is far below what an int holds: two members at INT_MIN and 60 more
    // would add up to it. The team has to be readable even so.
    EXPECT_EQ(Do(Teams().GetTeamInfoAsync("t", Force::Yes)), None);
}

TEST_F(MembershipTest, WhatTheServiceDidWithoutAnAnswerCountsAndIsToldToTheTeam) {
    // Only this one path is slow, so the client can still read the team and find out that the
    // joining was done.
    LoseAnswersOf("/teams/members/create");
    EXPECT_EQ(Do(Teams().JoinTeamAsync(openTeam)), None);
    EXPECT_THAT(Lines(), ElementsAre("Ann joined the team!"));
    LoseAnswersOf("/teams/members/delete");
    EXPECT_EQ(Do(Teams().LeaveTeamAsync()), None);
    EXPECT_FALSE(Teams().HasTeam());
    // The farewell is looked up at the server, as the client no longer has a room to show it.
    EXPECT_EQ(chat.Log(openTeam).back().at("context"), "Ann has left the team!");

    LoseAnswersOf("/teams/create");
    const std::string id = FoundTeam(true);
    EXPECT_THAT(settings->notes, ElementsAre("created"));
    // Accepting an applicant goes through the change of rank at the service, so that is the answer
    // to lose here.
    LoseAnswersOf("/teams/members/updateRank");
    chat.Teams().Apply(id, chat.Teams().NewMember(bo.userId, "Bo", 10, 0));
    chat.Say(id, bo, "j", "Bo wants to join the team!");
    Settle();
    EXPECT_EQ(Do(Teams().AcceptJoinRequestAsync(Teams().Chats().back())), None);
    // Kicking uses the same path as leaving, this time with another member as its target.
    LoseAnswersOf("/teams/members/delete");
    EXPECT_EQ(Do(Teams().KickMemberAsync(bo.userId, "Bo")), None);
    EXPECT_THAT(Lines(), ElementsAre("Ann joined the team!", "Bo was accepted to the team by Ann!",
                                     "Bo joined the team!", "Bo has been kicked out by Crumbs!"));
    // Each deed is reported once although its answer never came in time, and accepting reports
    // nothing.
    EXPECT_THAT(TakeActions(), ElementsAre("Join", "Leave", "Create", "Kick"));
}

TEST_F(MembershipTest, AnAnswerFromBeforeAChangeDoesNotUndoIt) {
    // Delays a single read by 2.8 seconds and does not wait for it. Later reads are fast, so the
    // change that follows is finished before the old answer comes in.
    const auto readSlowly = [this] {
        servers.SetFault("troupel", {.delay = 2.8, .path = "/teams/members/read", .times = 1});
        static_cast<void>(Teams().UpdateMyInfoAsync());
    };
    readSlowly();
    EXPECT_EQ(Do(Teams().JoinTeamAsync(openTeam)), None);
    // Lets the old answer arrive, which still says that there is no team. The next two rounds do
    // the same with an old name and an old membership.
    loop.RunFor(5);
    EXPECT_TRUE(Teams().HasTeam());
    readSlowly();
    EXPECT_EQ(Do(Teams().ChangeNameAsync("Annie")), None);
    loop.RunFor(5);
    EXPECT_EQ(Teams().MyData().Name, "Annie");
    readSlowly();
    EXPECT_EQ(Do(Teams().LeaveTeamAsync()), None);
    loop.RunFor(5);
    EXPECT_FALSE(Teams().HasTeam());
}

TEST_F(MembershipTest, WhoWasPromotedHasHisRankAsSoonAsHisTeamIsReadForAnything) {
    Do(Teams().JoinTeamAsync(openTeam));
    chat.Teams().SetRank("player-1", backend::ranks::coLeader);
    // Reads the team and not the player's own data, yet MyData() has to follow, or the two would
    // disagree about his rank.
    Do(Teams().GetTeamInfoAsync(openTeam, Force::Yes));
    EXPECT_EQ(Teams().TeamData().Members.at("player-1").Rank, MemberRank::CoLeader);
    EXPECT_EQ(Teams().MyData().Rank, MemberRank::CoLeader);
}

TEST_F(MembershipTest, ATeamWhoseFoundingWasNeverAnsweredIsPaidForOnceWhenItIsSeen) {
    // The whole service is slow this time, so looking afterwards whether the team exists fails
    // too. The client can neither confirm nor deny, and nothing may be paid yet.
    servers.SetFault("troupel", {.delay = 11});
    EXPECT_EQ(Do(Teams().CreateMyTeamAsync("Crumbs", "We bake", 7, 5, false)), UnknownError);
    EXPECT_FALSE(Teams().IsMembershipKnown());
    EXPECT_THAT(settings->notes, IsEmpty());
    servers.ClearFaults();
    // And he tries again.
    EXPECT_EQ(Do(Teams().CreateMyTeamAsync("Crumbs", "We bake", 7, 5, false)), None);
    // The second attempt meets the team that the first has founded after all, and payment is noted
    // once for both.
    EXPECT_THAT(settings->notes, ElementsAre("created"));

    Do(Teams().LeaveTeamAsync());
    servers.SetFault("troupel", {.delay = 11});
    Do(Teams().CreateMyTeamAsync("Crumbs", "We bake", 7, 5, false));
    servers.ClearFaults();
    // Here a restart takes the place of the second attempt: the team is seen at the start and paid
    // for then, but not again at the one after it.
    StartGame();
    EXPECT_THAT(settings->notes, ElementsAre("created"));
    StartGame();
    EXPECT_THAT(settings->notes, IsEmpty());
}

TEST_F(MembershipTest, AnExceptionIsNoSuccess) {
    // Throws from a setting the client needs for its requests. The exception has to end as an
    // error code, neither escaping to the caller nor passing for success.
    struct Broken : Troupel {
        std::string CurrentLocale() const override { throw std::runtime_error("no locale"); }
    };
    Teams().Clear();
    Teams().Initialize(std::make_shared<Broken>());
    Settle();
    EXPECT_EQ(Do(Teams().GetTeamListAsync()), UnknownError);
    EXPECT_EQ(Do(Teams().CreateMyTeamAsync("Crumbs", "", 0, 0, false)), UnknownError);
}

TEST_F(MembershipTest, TheListIsKeptForFiveSeconds) {
    // Counts the requests that reached the service, since a kept list and a new one look the same
    // to the caller.
    const auto asked = [&] {
        return std::ranges::count(servers.Requests("troupel"), "/teams/list", &backend::Request::path);
    };
    EXPECT_EQ(ListedIds().size(), 25u);
    loop.RunFor(3);
    ListedIds();
    // Three seconds after the first request the kept list is still used. Four more make seven, so
    // the next call asks again, and the forced one asks in any case, which makes three.
    EXPECT_EQ(asked(), 1);
    loop.RunFor(4);
    ListedIds();
    EXPECT_EQ(Await(Teams().GetTeamListAsync("KR", 3, Force::Yes)).data.Teams.size(), 3u);
    EXPECT_EQ(asked(), 3);
}

TEST_F(MembershipTest, AKickedPlayerLosesTheTeamAtOnceAndNoLongerFindsIt) {
    Do(Teams().JoinTeamAsync(openTeam));
    EXPECT_THAT(ListedIds(), Contains(openTeam));
    // This is a copy, so the longer blacklist counts only once PutTeam has stored it.
    backend::Json team = chat.Teams().Team(openTeam);
    team["blacklist"].push_back("player-1");
    chat.Teams().PutTeam(team);
    chat.Teams().Remove("player-1");
    // The announcement is what tells the client. No read is requested here, and the team has to be
    // gone by the time things settle.
    chat.AnnounceKick(openTeam, "player-1");
    Settle();
    EXPECT_FALSE(Teams().HasTeam());
    EXPECT_THAT(ListedIds(), Not(Contains(openTeam)));
    EXPECT_EQ(Do(Teams().JoinTeamAsync(openTeam)), KickedMemberID);
}

TEST_F(MembershipTest, AnApplicantHasTeamAndChatOnceHeIsAcceptedAlsoAfterARestart) {
    EXPECT_EQ(Do(Teams().JoinTeamAsync(closedTeam)), PendingJoinRequest);
    EXPECT_EQ(chat.Log(closedTeam).back().at("context"), "Ann wants to join the team!");
    // With this seed the leader says yes.
    chat.WakeTeammates(2);
    // The application has to survive a restart, and until the leader decides it must not pass for
    // a membership.
    StartGame();
    EXPECT_TRUE(Teams().IsPendingTeamId(closedTeam));
    EXPECT_FALSE(Teams().HasTeam());

    ASSERT_TRUE(loop.RunUntil([] { return Teams().HasTeam(); }, 20));
    Settle();
    EXPECT_FALSE(Teams().IsPendingTeamId(closedTeam));
    EXPECT_THAT(Lines(), Contains("Ann joined the team!"));
    // The request is answered, so its line has to leave the chat in favour of the one about
    // joining.
    EXPECT_THAT(Lines(), Not(Contains("Ann wants to join the team!")));
}

TEST_F(MembershipTest, AnApplicantsNewNameReachesTheService) {
    EXPECT_EQ(Do(Teams().ChangeNameAsync("Anna")), UserNotJoinTeam);
    EXPECT_EQ(Do(Teams().JoinTeamAsync(closedTeam)), PendingJoinRequest);
    // An applicant has a record at the service although he has no team, so renaming works for him.
    // Before applying and after the refusal there is no such record, and the same call fails.
    EXPECT_EQ(Do(Teams().ChangeNameAsync("Annie")), None);
    Await(Teams().UpdateMyInfoAsync());
    EXPECT_EQ(Teams().MyData().Name, "Annie");

    chat.Teams().Refuse(closedTeam, "player-1");
    EXPECT_EQ(Do(Teams().ChangeNameAsync("Nan")), UserNotJoinTeam);
}

TEST_F(MembershipTest, ANewNameOutlastsATeamThatCouldNotBeReadAtTheStart) {
    Do(Teams().JoinTeamAsync(openTeam));
    servers.SetFault("troupel", {.down = true});
    StartGame();
    // The client does not know whether there is a team, so it reports an unknown error and not
    // that the player has none.
    EXPECT_EQ(Do(Teams().ChangeNameAsync("Anna")), UnknownError);
    servers.ClearFaults();
    EXPECT_EQ(Do(Teams().ChangeNameAsync("Annie")), None);
    EXPECT_EQ(AsTheServiceHasIt(openTeam).Members.at("player-1").UserName, "Annie");
}

TEST_F(MembershipTest, AnApplicantWhoHasGoneOnPlayingJoinsATeamForHisLevel) {
    EXPECT_EQ(Do(Teams().JoinTeamAsync(closedTeam)), PendingJoinRequest);
    // The code says that he has no team, but the new score still reaches the service and counts
    // when he joins below.
    EXPECT_EQ(Do(Teams().UpdateMyScoreAsync(2000)), UserNotJoinTeam);
    Await(Teams().UpdateMyInfoAsync());
    // An application elsewhere does not stand in the way of joining. The team refuses this player
    // at his first level, so success here depends on the 2000.
    EXPECT_EQ(Do(Teams().JoinTeamAsync(demandingTeam)), None);
    EXPECT_EQ(AsTheServiceHasIt(demandingTeam).Members.at("player-1").Level, 2000);
}

TEST_F(MembershipTest, ALeaderAnswersThoseWhoApplyToHerClosedTeam) {
    chat.WakeTeammates(1);
    const std::string id = FoundTeam(true);
    // Waits up to 65 seconds and then searches again, because the list may have changed while the
    // loop ran. If nobody applies it returns an empty message, and the check after it fails.
    const auto nextRequest = [&] {
        const auto find = [] {
            return std::ranges::find(Teams().Chats(), ChatType::JoinRequest, &ChatMessage::Type);
        };
        return loop.RunUntil([&] { return find() != Teams().Chats().end(); }, 65) ? *find() : ChatMessage();
    };
    const ChatMessage first = nextRequest();
    EXPECT_EQ(Do(Teams().DeclineJoinRequestAsync(first)), None);
    // Declining has removed the applicant, so the same request can no longer be accepted.
    EXPECT_EQ(Do(Teams().AcceptJoinRequestAsync(first)), NotExistUserID);
    EXPECT_THAT(TakeActions(), ElementsAre("Create", "Decline"));

    const ChatMessage second = nextRequest();
    EXPECT_EQ(Do(Teams().AcceptJoinRequestAsync(second)), None);
    // The declined applicant leaves no trace, and the accepted one's request has given way to two
    // lines about the admission.
    EXPECT_THAT(Lines(),
                ElementsAre("Ann joined the team!", second.Sender + " was accepted to the team by Ann!",
                            second.Sender + " joined the team!"));
    // The line about the acceptance bears the applicant's id, although it was Ann who accepted.
    EXPECT_EQ(Teams().Chats().at(1).SenderId, second.SenderId);
    EXPECT_EQ(Do(Teams().ChangeLeaderAsync(id, second.SenderId)), None);
    EXPECT_EQ(AsTheServiceHasIt(id).Members.at(second.SenderId).Rank, MemberRank::Leader);
}

}  // namespace
}  // namespace services::team
