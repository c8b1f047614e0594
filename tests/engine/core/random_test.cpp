/*
 * Holds the generator to recorded numbers, independent copies, half-open ranges and seeds whose
 * first draws are evenly spread.
 */
#include "engine/core/random.h"

#include <array>
#include <limits>

#include <gtest/gtest.h>

namespace engine {
namespace {

// Recorded plays depend on these very numbers.
TEST(RandomTest, GivesTheSameNumbersForever) {
    Random random(1234567);
    EXPECT_EQ(random(), 6457827717110365317u);
    EXPECT_EQ(random.Next(0, 1'000'000), 173644);
    // A double is the raw 64-bit number scaled by 2 to the power of -64.
    EXPECT_DOUBLE_EQ(random.NextDouble(), static_cast<double>(9817491932198370423u) * 0x1p-64);
}

TEST(RandomTest, ACopyGoesOnAlike) {
    Random random(1);
    random();
    Random copy = random;
    const auto next = random();
    EXPECT_NE(random(), next);
    EXPECT_EQ(copy(), next);
}

TEST(RandomTest, StaysInItsRange) {
    constexpr int lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
    Random random(7);
    std::array<int, 6> counts{};
    for (int i = 0; i < 60'000; ++i) {
        // The upper bound is left out: -3 to 2 shifts to 0 to 5, and a 3 would make at() throw.
        ++counts.at(static_cast<size_t>(random.Next(-3, 3) + 3));
        // The width of this range doesn't fit in an int.
        EXPECT_LT(random.Next(lowest, highest), highest);
    }
    for (const int count : counts)
        EXPECT_NEAR(count, 10'000, 500);
    EXPECT_EQ(random.Next(3, 4), 3);
    // An empty or reversed range gives its first bound.
    EXPECT_EQ(random.Next(3, 3), 3);
    EXPECT_EQ(random.Next(3, -5), 3);
}

// The first number of each seed decides the first board of each play.
TEST(RandomTest, NeighbouringSeedsAreUnrelated) {
    std::array<int, 6> counts{};
    int same = 0;
    for (uint64_t seed = 0; seed < 60'000; ++seed) {
        const int first = Random(seed).Next(0, 6);
        ++counts.at(static_cast<size_t>(first));
        // Unrelated draws agree one time in six, so about 10,000 times in 60,000.
        same += first == Random(seed + 1).Next(0, 6);
    }
    for (const int count : counts)
        EXPECT_NEAR(count, 10'000, 500);
    EXPECT_NEAR(same, 10'000, 500);
}

}  // namespace
}  // namespace engine
