/*
 * Plays seeded evenings of random team actions over a faulty line, then compares what the player
 * was told with the chat server's log. Each of 40 steps sets a new fault, starts one action
 * without waiting for it and lets some time pass, so operations overlap. Writing coroutines leave
 * their outcomes in a shared record, which is read only once the line is healed and the loop has
 * run on.
 */
#include "engine/core/random.h"
#include "support/team_fixture.h"

#include <algorithm>
#include <cstdlib>

#include <nlohmann/json.hpp>

// An evening in a team, over a line that is slow, jittery or cut, so that answers come late and in any order.
// EVENING_SEEDS=500 tries harder.

namespace services::team {
namespace {

class TeamEvening : public TeamTest {
public:
    // The test makes these objects itself, one for each seed, so the constructor has to call
    // SetUp, which GoogleTest would otherwise do.
    explicit TeamEvening(int seed) : random(static_cast<uint64_t>(seed)) {
        SetUp();
        EXPECT_EQ(Do(Teams().JoinTeamAsync(openTeam)), DBErrorCode::None);
    }
    ~TeamEvening() override { Restart(); }

    // Pure virtual in testing::Test, so the class needs it to be created at all. Spend does the
    // work.
    void TestBody() override {}

    void Spend() {
        // These delays draw from their own generator. The number of messages sent therefore can't
        // shift the actions and faults that a seed gives.
        network.wayToServers = [this] { return 3 * way.NextDouble(); };
        for (int step = 0; step < 40; ++step) {
            SpoilLine();
            Act();
            loop.RunFor(6 * random.NextDouble());
        }
        servers.ClearFaults();
        network.wayToServers = {};
        loop.RunFor(70);
        Await(Teams().UpdateMyInfoAsync());
        loop.RunFor(3);
        CheckMessages();
        CheckHelps();
        EXPECT_EQ(Teams().HasTeam(), chat.Teams().TeamIdOf("player-1") != "");
    }

private:
    // Draws from 5 upward all fall to the default, so writing is the likeliest action.
    void Act() {
        switch (random.Next(0, 8)) {
            case 0:
                return chat.DropClients();
            case 1:
                return running.Run(Teams().UpdateMyInfoAsync());
            case 2:
                return AskForHelp();
            case 3:
                return running.Run(ChangeTeam());
            case 4:
                return running.Run(Teams().GetTeamInfoAsync(openTeam, Force::Yes));
            default:
                // The running number makes each text unique, so an outcome and a log entry can be
                // matched by text alone.
                return running.Run(Write(std::to_string(++written)));
        }
    }

    // What is told as lost he writes again.
    engine::Task<> Write(std::string text) {
        // The first try passes without reading results, so a text gets its entry only with its
        // first answer. A TransactionFail followed by None makes two tries and is recorded as
        // None.
        for (int tries = 0; tries < 3 && (tries == 0 || results[text].second == DBErrorCode::TransactionFail);
             ++tries) {
            // Read before the wait, because ChangeTeam may move the player while the message is
            // under way.
            const std::string team = Teams().TeamData().UId;
            const DBResult<> result = co_await Teams().SendNormalChatMessageAsync(text);
            results[text] = {team, result.error};
        }
    }

    // A teammate asks, and the player answers as soon as he sees it.
    void AskForHelp() {
        const backend::ChatAuthor asker{"guest-" + std::to_string(1000 + ++askers), "Bo"};
        chat.AskForLives(openTeam, asker, "Lives, please");
        running.Run(Help(asker.userId));
    }
    engine::Task<> Help(std::string asker) {
        for (int tries = 0; tries < 3; ++tries) {
            co_await engine::Delay(2);
            // Searched anew after each delay, as the list may have changed meanwhile. A request
            // that already shows the player's heart gets no second one.
            const auto& chats = Teams().Chats();
            const auto request = std::ranges::find(chats, asker, &ChatMessage::SenderId);
            if (request != chats.end() && std::ranges::count(request->HeartSenderIdList, "player-1") == 0)
                co_await Teams().SendHeartAsync(*request);
        }
    }

    engine::Task<> ChangeTeam() {
        if (Teams().HasTeam()) {
            co_await Teams().LeaveTeamAsync();
        } else {
            co_await Teams().JoinTeamAsync(openTeam);
        }
    }

    // Only one of the two servers is faulty at a time. Kinds 0, 1 and 2 exclude each other, and
    // the others leave just a delay of 0.1 to 6.
    void SpoilLine() {
        servers.ClearFaults();
        backend::Fault fault{.delay = 0.1 + 5.9 * random.NextDouble()};
        const int kind = random.Next(0, 10);
        fault.down = kind == 0;
        fault.silent = kind == 1;
        fault.cut = kind == 2;
        servers.SetFault(random.Next(0, 2) ? "troupel" : "troupel-chat", fault);
    }

    // What the player was told of is there, nothing is there twice, and what he was told as lost isn't there.
    void CheckMessages() {
        // An entry appears only with an answer, so equal counts show that no Write is still
        // waiting.
        EXPECT_EQ(std::ssize(results), written);
        std::map<std::string, int> seen;
        for (const backend::Json& message : chat.Log(openTeam))
            ++seen[message.at("context")];
        for (const auto& [text, result] : results) {
            const auto& [team, error] = result;
            // Catches a text reported as lost that had arrived after all: writing it again would
            // make it 2.
            EXPECT_LE(seen[text], 1) << "message " << text;
            // Of one who has left the team meanwhile it isn't known.
            if (team == openTeam && error != DBErrorCode::UserNotJoinTeam)
                EXPECT_EQ(seen[text] == 1, error == DBErrorCode::None) << "message " << text;
        }
    }
    void CheckHelps() {
        int helps = 0;
        for (const backend::Json& message : chat.Log(openTeam)) {
            if (message.at("type") == "h")
                helps += static_cast<int>(std::ranges::count(message.at("senders"), "player-1"));
        }
        // Not an equality, since a heart can reach the server while its answer is lost on the way
        // back.
        EXPECT_LE(std::ranges::count(settings->notes, "sent"), helps);
    }

    engine::Random random, way{7};
    int written = 0, askers = 0;
    std::map<std::string, std::pair<std::string, DBErrorCode>>
        results;  // of each text: the team, and the end
    // Declared last and so destroyed first, before the records that its tasks write to.
    engine::TaskScope running{"evening"};
};

TEST(RandomEveningTest, EachMessageIsThereOnceOrToldAsLostAndEachHelpPaidOnce) {
    const char* const wanted = std::getenv("EVENING_SEEDS");
    const int seeds = wanted ? std::atoi(wanted) : 4;
    // Stops at the first failing seed, which the trace then names.
    for (int seed = 1; seed <= seeds && !testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        TeamEvening(seed).Spend();
    }
}

}  // namespace
}  // namespace services::team
