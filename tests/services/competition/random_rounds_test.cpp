#include "competition_fixture.h"
#include "engine/core/random.h"

#include <cstdlib>

// One account on two phones, whose lines are slow, jittery or cut, so that answers come late and in any
// order. ROUND_SEEDS=500 tries harder.

namespace services::vantrell {
namespace {

class TwoPhones : public CompetitionTest {
public:
    explicit TwoPhones(int seed) : random(static_cast<uint64_t>(seed)) {
        second.Init();
        for (VantrellHelperImpl* phone : phones)
            Await(phone->Join(race));
    }
    // Whatever still runs belongs to a phone.
    ~TwoPhones() override {
        running.End();
        Restart();
    }

    void TestBody() override {}

    // One plays while the other lies in a drawer, and goes back there once its wins have been sent.
    void PlayByTurns() {
        int wins = 0;
        for (int turn = 0; turn < 5; ++turn) {
            VantrellHelperImpl& phone = *phones[random.Next(0, 2)];
            const int levels = random.Next(1, 4);
            for (int level = 0; level < levels; ++level) {
                SpoilLine();
                running.Run(phone.Submit(race));
                ReadSomething(phone);
                loop.RunFor(5 * random.NextDouble());
            }
            wins += levels;
            SendAll();
            ASSERT_EQ(ScoreOnService(), wins) << "after turn " << turn;
        }
    }

    // Both at once, while tables end and are closed on either. Nothing may crash, and nothing counts twice.
    void PlayWildly() {
        int wins = 0;
        for (int step = 0; step < 40; ++step) {
            SpoilLine();
            VantrellHelperImpl& phone = *phones[random.Next(0, 2)];
            switch (random.Next(0, 8)) {
                case 0:
                    service.PassTime(std::chrono::hours(random.Next(1, 30)));
                    break;
                case 1:
                case 2:
                    running.Run(CloseTable(phone));
                    break;
                case 3:
                    if (random.Next(0, 4) == 0) phone.Reload();
                    break;
                default:
                    ++wins;
                    running.Run(phone.Submit(race));
            }
            for (VantrellHelperImpl* reader : phones)
                ReadSomething(*reader);
            loop.RunFor(3 * random.NextDouble());
        }
        SendAll();
        EXPECT_LE(ScoreOnService(), wins);
    }

private:
    void ReadSomething(VantrellHelperImpl& phone) {
        phone.ReserveUpdateCache(race);
        if (random.Next(0, 2)) running.Run(phone.GetLeaderboardData(race));
        if (random.Next(0, 4) == 0) running.Run(phone.SubmitWithoutIncreaseScore(race));
        if (random.Next(0, 4) == 0) phone.RetryNow();
    }

    engine::Task<> CloseTable(VantrellHelperImpl& phone) {
        const auto claim = co_await phone.ReceiveReward(race);
        const bool isOver =
            claim && (claim->IsAllowRemoveCacheAfterClaim() || claim->IsAllowRemoveCacheBeforeClaim());
        if (!isOver || !co_await phone.Confirm(race)) co_return;
        phone.RemoveCache(race);
        co_await phone.Join(race);
    }

    void SpoilLine() {
        network.wayToServers = [this] { return 3 * way.NextDouble(); };
        static constexpr const char* paths[] = {"", "", "/GetMyGroup", "/Submit", "/GetRankingDocuments"};
        backend::Fault fault{.delay = 0.1 + 5.9 * random.NextDouble(), .path = paths[random.Next(0, 5)]};
        switch (random.Next(0, 12)) {
            case 0:
                fault.down = true;
                break;
            case 1:
                fault.silent = true;
                break;
            case 2:
                fault.cut = true;
                break;
            case 3:
                fault.status = 500;
                break;
            case 4:
                fault.body = R"({"result":"failure","reason":"busy"})";
                break;
            default:
                break;
        }
        Fail(fault);
    }

    bool HasUnsent() const {
        return std::ranges::any_of(phones, [&](const VantrellHelperImpl* phone) {
            const SharedMyData record = phone->GetMyData(race);
            return record && record->isAlive && record->score > record->lastSubmittedScore;
        });
    }
    // The line is well again, and both phones are at home.
    void SendAll() {
        servers.ClearFaults();
        network.wayToServers = {};
        loop.RunFor(20);
        for (int visit = 0; visit < 10 && HasUnsent(); ++visit) {
            for (VantrellHelperImpl* phone : phones)
                phone->RetryNow();
            loop.RunFor(30);
        }
    }
    int ScoreOnService() {
        FreshTable(race);
        const SharedMyData record = Client().GetMyData(race);
        return record && record->myItemData ? record->myItemData->Score() : 0;
    }

    engine::Random random, way{7};
    // With records of its own.
    VantrellHelperImpl second{platform::Environment::Staging};
    const std::array<VantrellHelperImpl*, 2> phones{&Client(), &second};
    engine::TaskScope running{"two phones"};
};

int Seeds() {
    const char* const wanted = std::getenv("ROUND_SEEDS");
    return wanted ? std::atoi(wanted) : 4;
}

TEST(RandomRoundsTest, EachWinCountsOnceOnWhicheverPhoneItWasWon) {
    for (int seed = 1; seed <= Seeds() && !testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        TwoPhones(seed).PlayByTurns();
    }
}

TEST(RandomRoundsTest, NothingCrashesOrCountsTwiceWhileRoundsEndOnBothPhones) {
    for (int seed = 1; seed <= Seeds() && !testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        TwoPhones(seed).PlayWildly();
    }
}

}  // namespace
}  // namespace services::vantrell
