#pragma once

#include "engine/core/moment.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/rewards/reward_info.h"

#include <vector>

namespace game {

// What the player himself has done of the team feature. It travels with his progress, not with the team.
class TroupelManager : public foundation::Singleton<TroupelManager> {
public:
    static constexpr const char* ShowTeamTutorialKey = "ShowTeamTutorialKey";
    static constexpr const char* ShowFirstTeamTutorialKey = "ShowFirstTeamTutorialKey";
    static constexpr const char* ChangeNameKey = "ChangeNameKey";

    // The hand that points at the team's tab.
    static bool HasShownTeamTutorial();
    static void SetHasShownTeamTutorial(bool hasShown);
    // The one inside the tab, which ends with a reward.
    static bool HasShownFirstTeamTutorialKey();
    static void SetHasShownFirstTeamTutorialKey(bool hasShown);
    // He may do so once.
    static bool HasChangeName();
    static void SetHasChangeName(bool hasChanged);
    // When he may ask his team for lives again, in UTC. The event timers must have their store.
    static engine::Moment RequestHeartTime();
    static void SetRequestHeartTime(engine::Moment endUtc);

    const std::vector<RewardInfo>& GetFirstTeamTutorialRewardInfos() const { return firstTeamRewardInfos; }

private:
    const std::vector<RewardInfo> firstTeamRewardInfos{RewardInfo::Coin(900)};
};

}  // namespace game
