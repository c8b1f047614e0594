#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "engine/motion/tween.h"
#include "game/meta/economy/rewards/reward_info.h"
#include "game/ui/status/gain/gain_animatable.h"

#include <optional>
#include <string>

namespace game {

// Knows where gained things fly to, and lets their icons fly there. A destination registers while it is on
// the screen. A flight lands where its destination was at the start; one that has gone meanwhile hears
// nothing.
class GainItemHelper {
public:
    static constexpr const char* CoinKey = "CoinStatus";
    static constexpr const char* HeartKey = "HeartStatus";
    static constexpr const char* InboxKey = "Inbox";
    static constexpr const char* PlayButtonKey = "MainPlayButtonHolder";
    static constexpr const char* InventoryKey = "Inventory";

    // Of two under one key the first stays.
    static void AddAsListener(const std::string& key, IGainAnimatable& listener);
    static void ReleaseFromListener(const std::string& key);
    static engine::Listeners<>& OnAdd();
    static engine::Listeners<>& OnRemove();

    // Coins and unlimited lives go to their bars, mail to the inbox, all else to the play button or, where
    // there is none, to the inventory. Only those two may be missing without a warning.
    static IGainAnimatable* GetDestination(const RewardInfo& rewardInfo);

    // Both of the following. The icon ends at the destination, at scale 0; without one it is left alone.
    static engine::Task<> AnimateCreateAndMoveToDest(engine::SceneObject& mold, const RewardInfo& rewardInfo,
                                                     engine::Vec3 startScale);
    static engine::Sequence CreateAnimGainItem(engine::SceneObject& mold, engine::Vec3 startScale);
    // With a scale, the icon takes that on its way. Without a destination: a tween that has ended.
    static engine::Tween MoveAnimGainItem(engine::SceneObject& mold, const RewardInfo& rewardInfo,
                                          std::optional<engine::Vec3> scale = {});
};

}  // namespace game
