#pragma once

#include "game/ui/bubbles/small_reward_chest.h"

namespace game {

// The chest of a rank of the rush, whose bubble shows at that scale what it holds.
SmallRewardChest::Param RankChest(int rank, std::string spriteName, float bubbleScale);

}  // namespace game
