/*
 * Plays random evenings against the lives and the unlimited timers and compares the game with a
 * small model, the Ledger, after each step. Step does one random thing to the game and enters in
 * the ledger what it earns or costs the player. ExpectAsPromised then brings the ledger up to the
 * true time and compares both. The ledger reads only the true time, so a wrong phone clock,
 * another zone or a dead time server must not change the result.
 */
#include "engine/core/random.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "support/economy_fixture.h"

#include <fmt/format.h>

namespace game {
namespace {

using namespace std::chrono_literals;
using engine::Moment;
using engine::TimeSpan;

// What the player was promised, by the true time, which the phone seldom knows.
struct Ledger {
    void Follow(Moment now) {
        // Adds a life for each half hour that has passed. With 3 lives, nextLife at 10:00 and now
        // at 10:45, lives go to 5 and nextLife ends at 11:00. At full lives nextLife is stale
        // until LoseLife sets it again.
        for (; lives < HeartManager::DefaultMaxHeart && nextLife <= now; nextLife += 30min)
            ++lives;
    }
    void LoseLife(Moment now) {
        if (unlimitedLives > now || lives == 0) return;
        // The old count is compared, so only the loss from full lives starts a new half hour.
        // Later losses leave the running one alone.
        if (lives-- == HeartManager::DefaultMaxHeart) nextLife = now + 30min;
    }
    void AddUnlimitedLives(Moment now, std::chrono::minutes span) {
        // New minutes are added to the later of the old end and now: 10 min left plus 20 make 30,
        // while a span that ended long ago counts from now.
        unlimitedLives = std::max(unlimitedLives, now) + span;
        lives = HeartManager::DefaultMaxHeart;
    }
    // Where a second decides, both may be right.
    bool IsClose(Moment now) const {
        // Loop runs take some seconds, so within 15 s of a change the game and the ledger may
        // stand on different sides of it.
        return std::chrono::abs(nextLife - now) < 15s || std::chrono::abs(unlimitedLives - now) < 15s;
    }

    int lives = HeartManager::DefaultMaxHeart;
    // Their default must lie in the past, as LoseLife takes a later unlimitedLives for a running
    // span.
    Moment nextLife, unlimitedLives, unlimitedBombs;
};

class EveningTest : public EconomyTest, public testing::WithParamInterface<int> {
protected:
    // The clock error is static state and would otherwise reach the next test, also after a failed
    // one.
    ~EveningTest() override { engine::Clock::SetDateError({}); }

    template <typename T>
    T OneOf(std::initializer_list<T> choices) {
        // The upper bound of Next has to be exclusive, or this would read past the end of the
        // list.
        return choices.begin()[random.Next(0, static_cast<int>(choices.size()))];
    }
    // He leaves the game for the settings.
    void SetClock(TimeSpan error) {
        phone.ToggleBackground();
        // The frame lets the game notice that it is in the background before the clock changes
        // under it.
        loop.RunFrame();
        engine::Clock::SetDateError(error);
        phone.ToggleBackground();
        loop.RunFor(1);
    }
    void SetNetwork() {
        servers.ClearFaults();
        phone.device.SetOnline(random.Next(0, 2) == 0);
        // 0 leaves the time server working, 1 lets it fall silent and 2 lets it answer with an
        // error. This is drawn apart from being online, so both troubles can meet.
        const int fault = random.Next(0, 3);
        if (fault == 1) servers.SetFault("time", {.silent = true});
        if (fault == 2) servers.SetFault("time", {.status = 503});
    }
    std::string Step();
    void ExpectAsPromised(const std::string& when);

    engine::Random random{static_cast<uint64_t>(GetParam())};
    Ledger ledger;
};

std::string EveningTest::Step() {
    const std::chrono::minutes span(random.Next(1, 50));
    switch (random.Next(0, 10)) {
        case 0: {
            // 0h stands twice, so two of seven draws put the clock right again.
            const TimeSpan error = OneOf<TimeSpan>({0h, 0h, 1h, -2h, 24h, 240h, -720h});
            SetClock(error);
            return fmt::format("the clock is set to {} h", error / 1h);
        }
        case 1:
            time.SetTimeZone(OneOf({"Pacific/Honolulu", "Europe/Berlin", "Pacific/Auckland", "UTC"}));
            return "another zone";
        case 2:
            SetNetwork();
            return "another network";
        case 3:
            Kill();
            return "a kill";
        case 4:
            Reboot();
            Kill();
            return "a restart of the phone";
        case 5:
            HeartManager::Instance().AddInfiniteHeartTime(static_cast<int>(span.count()));
            ledger.AddUnlimitedLives(time.TrueNow(), span);
            return fmt::format("{} min of lives", span.count());
        case 6:
            BoosterData::AddInfiniteBoosterTime(BoosterType::BOMB, static_cast<int>(span.count()));
            // Saved here so that a kill in a later step still finds the minutes that the ledger
            // already counts.
            stored->Save();
            ledger.unlimitedBombs = std::max(ledger.unlimitedBombs, time.TrueNow()) + span;
            return fmt::format("{} min of bombs", span.count());
        case 7:
        case 8:
            // Whether a life is lost or free depends on which side of the moment the game stands,
            // so the step is skipped there. The empty text still leaves a comma in the story.
            if (ledger.IsClose(time.TrueNow())) return "";
            HeartManager::Instance().UseHeart(1, "playscene");
            ledger.LoseLife(time.TrueNow());
            return "a lost level";
        default:
            StayAway(span);
            return fmt::format("{} min away", span.count());
    }
}

void EveningTest::ExpectAsPromised(const std::string& when) {
    const Moment now = time.TrueNow();
    ledger.Follow(now);
    const auto left = [](const ServerTimers::TimerPtr& timer) {
        // No timer and a timer that has run out both count as 0 seconds, just as promised() does
        // for an end in the past.
        return timer ? std::max(0.0, std::chrono::duration<double>(timer->Span()).count()) : 0;
    };
    const auto promised = [now](Moment end) {
        return std::max(0.0, std::chrono::duration<double>(end - now).count());
    };
    constexpr double tolerance = 15;
    EXPECT_NEAR(left(HeartManager::Instance().GetInfiniteHeartTimer()), promised(ledger.unlimitedLives),
                tolerance)
        << when;
    EXPECT_NEAR(left(BoosterData::GetInfiniteBoosterTimer(BoosterType::BOMB)),
                promised(ledger.unlimitedBombs), tolerance)
        << when;
    // Lives are whole numbers and have no tolerance, so they are compared only away from a moment
    // of change.
    if (!ledger.IsClose(now)) EXPECT_EQ(HeartManager::Instance().GetHeart(), ledger.lives) << when;
}

TEST_P(EveningTest, EveryPromisedMinuteIsThereAndNoneMore) {
    HeartManager::Instance().GetHeart();
    std::string story;
    // Stops at the first failure, so that the story ends with the step that caused it.
    for (int step = 0; step < 80 && !HasFailure(); ++step) {
        story += Step() + ", ";
        ExpectAsPromised(story);
    }
    // Clock, servers and network are all put right before the last wait, so what remains wrong
    // after it is a lasting loss or gain.
    engine::Clock::SetDateError({});
    servers.ClearFaults();
    phone.device.SetOnline(true);
    loop.RunFor(130);
    ExpectAsPromised(story + "and the servers have answered");
}

// The end of the range is not included: the seeds are 1 to 8, and each replays its own evening.
INSTANTIATE_TEST_SUITE_P(Seeds, EveningTest, testing::Range(1, 9));

}  // namespace
}  // namespace game
