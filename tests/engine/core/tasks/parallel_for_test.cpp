/*
 * Checks that a parallel loop visits each index exactly once, runs batches at the same time,
 * passes on exceptions and can be nested.
 */
#include "engine/core/tasks/parallel_for.h"

#include <algorithm>
#include <latch>
#include <stdexcept>
#include <thread>
#include <vector>

#include <gtest/gtest.h>

namespace engine {
namespace {

bool VisitsEachIndexOnce(size_t count, size_t batchSize) {
    std::vector<int> visits(count);
    ParallelFor(count, batchSize, [&](size_t index) { ++visits.at(index); });
    return std::ranges::all_of(visits, [](int times) { return times == 1; });
}

TEST(ParallelForTest, VisitsEachIndexOnce) {
    // 65 in batches of 64 leaves a last batch of one.
    for (const size_t count : {0, 1, 64, 65, 10'000}) {
        for (const size_t batchSize : {0, 1, 64})
            EXPECT_TRUE(VisitsEachIndexOnce(count, batchSize)) << count << " in batches of " << batchSize;
    }
}

TEST(ParallelForTest, BatchesRunSideBySideAndAFailureReachesTheCaller) {
    const std::thread::id caller = std::this_thread::get_id();
    std::latch bothRun(2);
    const auto failOnWorker = [&](size_t) {
        // Both calls must be under way before either goes on, so batches run one after the other
        // would hang here.
        bothRun.arrive_and_wait();
        // Only a call off the caller's thread throws, so the exception has to cross threads.
        if (std::this_thread::get_id() != caller) throw std::runtime_error("broken");
    };

    EXPECT_THROW(ParallelFor(2, 1, failOnWorker), std::runtime_error);
    EXPECT_TRUE(VisitsEachIndexOnce(500, 7));
}

TEST(ParallelForTest, CallsMayNestAndComeFromSeveralThreads) {
    std::vector<std::jthread> callers;
    for (int caller = 0; caller < 3; ++caller) {
        // The jthreads join when the vector goes, so the test waits for all rounds.
        callers.emplace_back([] {
            for (int round = 0; round < 100; ++round)
                ParallelFor(4, 1, [](size_t) { EXPECT_TRUE(VisitsEachIndexOnce(50, 4)); });
        });
    }
}

}  // namespace
}  // namespace engine
