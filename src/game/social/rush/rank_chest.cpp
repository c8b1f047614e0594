/*
 * Builds the parameters of a rank's reward chest from its sprite and a bubble with the rank's
 * rewards.
 */
#include "game/social/rush/rank_chest.h"

#include "game/social/rush/dazezi_deda_helper.h"

namespace game {

// Ranks 1 to 3 have their own anchors, such as {0.56, -0.07} for 2. Any other value, be it 4 or 0,
// takes the default.
static engine::Vec2 BubbleAnchorOf(int rank) {
    switch (rank) {
        case 1:
            return {0.65f, -0.07f};
        case 2:
            return {0.56f, -0.07f};
        case 3:
            return {0.64f, -0.118f};
        default:
            return {0.57f, -0.118f};
    }
}

// The rewards are looked up by rank, but the sprite comes from the caller, who must choose it for
// the same rank.
SmallRewardChest::Param RankChest(int rank, std::string spriteName, float bubbleScale) {
    const BubblePlacement placement{.distanceYFromRequester = 30,
                                    .horizontalBubbleType = HorizontalBubbleType::Custom,
                                    .verticalBubbleType = VerticalBubbleType::Top,
                                    .anchorPosRatio = BubbleAnchorOf(rank),
                                    .hasDuration = true,
                                    .scale = bubbleScale};
    return {.rewardBubbleController =
                RewardBubbleController(DazeziDedaHelper::Instance().GetRewardInfos(rank), placement),
            .chestSpriteName = std::move(spriteName)};
}

}  // namespace game
