#include "foundation/core/probability_calculator.h"

#include <map>

#include <gtest/gtest.h>

namespace foundation {
namespace {

TEST(ProbabilityCalculatorTest, PicksByWeight) {
    engine::Random random(5);
    std::map<char, int> picked;
    for (int i = 0; i < 4000; ++i)
        ++picked[ProbabilityCalculator::Calculate<char>({{0, 'a'}, {1, 'b'}, {3, 'c'}, {0, 'd'}}, random)];
    EXPECT_EQ(picked.size(), 2u);
    EXPECT_NEAR(picked['c'], 3000, 100);
}

TEST(ProbabilityCalculatorTest, HasAnAnswerWithoutWeightsAndWithoutItems) {
    struct Weightless : IProbabilityItem {
        int Probability() const override { return 0; }
    };
    const std::vector<Weightless> two(2), none;
    EXPECT_EQ(ProbabilityCalculator::Calculate(two), &two[0]);
    EXPECT_EQ(ProbabilityCalculator::Calculate(none), nullptr);
}

}  // namespace
}  // namespace foundation
