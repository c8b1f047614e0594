#include "foundation/core/comparable.h"

#include <cmath>

#include <gtest/gtest.h>

namespace foundation {
namespace {

TEST(ClampTest, HasAnAnswerForCrossedBoundsAndForNaN) {
    EXPECT_EQ(Clamp(2, 0, 3), 2);
    EXPECT_EQ(Clamp(5, 0, 3), 3);
    EXPECT_EQ(Clamp(5, 10, 0), 10);
    EXPECT_EQ(Clamp(15, 10, 0), 0);
    EXPECT_EQ(Clamp(NAN, 0.5f, 1.0f), 0.5f);
}

TEST(ApproximatelyTest, AllowsAMillionth) {
    EXPECT_TRUE(Approximately(1, 1.0000005f));
    EXPECT_FALSE(Approximately(1, 1.00001f));
    EXPECT_TRUE(Approximately(0, 0));
}

}  // namespace
}  // namespace foundation
