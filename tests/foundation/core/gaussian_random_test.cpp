#include "foundation/core/gaussian_random.h"

#include <cmath>

#include <gtest/gtest.h>

namespace foundation {
namespace {

TEST(GaussianRandomTest, GathersAroundTheMeanWithinItsBounds) {
    engine::Random random(3);
    double sum = 0;
    int near = 0;
    for (int i = 0; i < 10'000; ++i) {
        const double value = GaussianRandom::NextClamped(5, 1, 0, 10, random);
        sum += value;
        near += std::abs(value - 5) < 1;
        EXPECT_LT(GaussianRandom::NextClamped(5, 1, 0, 5, random), 5);
    }
    EXPECT_NEAR(sum / 10'000, 5, 0.05);
    EXPECT_NEAR(near, 6'827, 200);
}

TEST(GaussianRandomTest, GivesTheMeanWhenNothingLiesBetween) {
    engine::Random random(3);
    EXPECT_EQ(GaussianRandom::NextClamped(5, 1, 2, 2, random), 5);
    EXPECT_EQ(GaussianRandom::NextClamped(5, 0, 0, 10, random), 5);
}

}  // namespace
}  // namespace foundation
