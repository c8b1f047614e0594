#include "services/ranking/timer_cache.h"

#include "support/platform_fixture.h"

namespace services {
namespace {

using namespace std::chrono_literals;

// A fetch takes a second and brings its own number.
class TimerCacheTest : public platform::PlatformTest {
protected:
    enum class Outcome { Value, Nothing, Failure };

    template <TimerCacheRules rules = TimerCacheRules{}>
    auto MakeCache() {
        return std::make_shared<TimerCache<int, rules>>(30s, [this] { return Fetch(); });
    }
    engine::Task<std::shared_ptr<const int>> Fetch() {
        ++fetches;
        co_await engine::Delay(1);
        if (outcome == Outcome::Failure) throw std::runtime_error("the fetch broke");
        co_return outcome == Outcome::Value ? std::make_shared<int>(fetches) : nullptr;
    }
    int Read(const auto& cache) { return *Await(cache->GetDataAsync()); }
    int ReadAfterReservingDuringAFetch(const auto& cache) {
        cache->Update();
        cache->ReserveUpdate();
        Read(cache);
        return Read(cache);
    }

    int fetches = 0;
    Outcome outcome = Outcome::Value;
};

TEST_F(TimerCacheTest, ReadersShareAFetchWhoseValueLastsForTheSpan) {
    const auto cache = MakeCache();
    static_cast<void>(cache->GetDataAsync());
    cache->ForceUpdate(std::make_shared<int>(99));
    EXPECT_EQ(Read(cache), 1);
    cache->ForceUpdate(std::make_shared<int>(7));
    time.Advance(30s);
    EXPECT_EQ(Read(cache), 7);
    time.Advance(1ms);
    EXPECT_EQ(Read(cache), 2);
}

TEST_F(TimerCacheTest, ARestoredValueIsServedUntilAFetchSucceeds) {
    const auto cache = MakeCache();
    std::vector<int> heard;
    cache->OnUpdateCache([&](int value) { heard.push_back(value); });
    cache->Restore(std::make_shared<int>(7));
    for (const Outcome bad : {Outcome::Nothing, Outcome::Failure}) {
        outcome = bad;
        EXPECT_EQ(Read(cache), 7);
    }
    EXPECT_EQ(TimesLogged("the fetch broke"), 1);
    outcome = Outcome::Value;
    EXPECT_EQ(Read(cache), 3);
    EXPECT_THAT(heard, testing::ElementsAre(7, 3));
}

TEST_F(TimerCacheTest, TheRulesDecideWhetherAReservationOutlastsAFetch) {
    EXPECT_EQ(ReadAfterReservingDuringAFetch(
                  MakeCache<TimerCacheRules{.readDuringFetchClearsReservation = true}>()),
              1);
    EXPECT_EQ(ReadAfterReservingDuringAFetch(MakeCache()), 3);
}

TEST_F(TimerCacheTest, AReaderOfADroppedCacheStillGetsItsValue) {
    auto reading = MakeCache()->GetDataAsync();
    EXPECT_EQ(*Await(std::move(reading)), 1);
}

}  // namespace
}  // namespace services
