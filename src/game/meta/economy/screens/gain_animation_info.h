#pragma once

#include "engine/scene/handle.h"
#include "game/meta/economy/rewards/reward_info.h"

namespace game {

class RewardDrawer;

// A reward, and the drawer from which it flies.
struct GainAnimationInfo {
    RewardInfo reward;
    engine::Handle<RewardDrawer> gainObject;
};

}  // namespace game
