/*
 * Checks that rewards from several lists are merged by kind, sorted and cut into rows.
 */
#include "game/ui/rewards/reward_rows.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(RewardRowsTest, RewardsAreMergedSortedAndCutIntoRows) {
    using R = RewardInfo;
    std::vector<R> merged;
    RewardRows::AddRewardDict({R::Heart(1), R::Rainbow(1), R::InfiniteHeart(15)}, merged);
    RewardRows::AddRewardDict({R::Coin(100), R::InfiniteHeart(30), R::Scoop(2)}, merged);
    // The heart times add up, 15 + 30 = 45, and the five kinds fall into rows of three and two.
    const std::vector<std::vector<R>> rows{{R::InfiniteHeart(45), R::Coin(100), R::Scoop(2)},
                                           {R::Rainbow(1), R::Heart(1)}};
    EXPECT_EQ(RewardRows::GetRewardInfosArrayInLastRewardPopup(merged), rows);

    // Up to 14 rewards none may get lost between rows; 15 yield none at all.
    for (size_t count = 0; count <= 15; ++count) {
        size_t placed = 0;
        for (const auto& row :
             RewardRows::GetRewardInfosArrayInLastRewardPopup(std::vector(count, R::Coin(1))))
            placed += row.size();
        EXPECT_EQ(placed, count == 15 ? 0 : count);
    }
}

}  // namespace
}  // namespace game
