/*
 * Checks the static scale and random-pick helpers of Glintberry by plain calls, with no board or
 * scene.
 */
#include "game/views/glintberry.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(GlintberryTest, BoardsShrinkFromAsManyRowsAsTheScreenHolds) {
    const struct {
        float aspect;
        int rows;
        float scale;
    } cases[] = {{0.5f, 12, 1}, {0.5f, 13, 0.93f}, {0.6f, 11, 1}, {0.6f, 14, 0.86f}, {0.75f, 11, 0.93f}};
    for (const auto& [aspect, rows, scale] : cases)
        EXPECT_FLOAT_EQ(Glintberry::GetBoardScale(aspect, rows), scale) << aspect << ", " << rows << " rows";
}

TEST(GlintberryTest, ScalesFollowTheBackgroundOnceItIsKnown) {
    // The size is static state, so this holds only while nothing earlier in the process has set
    // it.
    EXPECT_EQ(Glintberry::GetBgSize(), engine::Vec2());
    Glintberry::SetBgSize({1900, 1560});
    EXPECT_EQ(Glintberry::GetBgSize(), (engine::Vec2{2, 1}));
    EXPECT_FLOAT_EQ(Glintberry::GetObjectSize().y, 1.21875f);
}

TEST(GlintberryTest, NeverPicksTheIgnoredValue) {
    // One draw could miss the ignored 1 by luck, hence twenty.
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(Glintberry::GetRandomValue({1, 2}, 1), 2);
    EXPECT_FALSE(Glintberry::GetRandomValue({1}, 1));
}

}  // namespace
}  // namespace game
