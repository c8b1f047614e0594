#include "game/ui/components.h"

#include "engine/scene/scene.h"
#include "game/ui/bubbles/bubble.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/bubbles/small_reward_chest.h"
#include "game/ui/pages/custom_transition.h"
#include "game/ui/pages/transition_handler.h"
#include "game/ui/rewards/reward_drawer.h"
#include "game/ui/rewards/reward_drawer_holder.h"
#include "game/ui/title_holder.h"
#include "game/ui/widgets/timers/day_change_ticker.h"

namespace game {

void CreateGameUiHosts(engine::Scene& scene) {
    scene.Root().AddChild("Bubbles").Add<BubbleHelper>();
    scene.Root().AddChild("DayTicker").Add<RegulatEventInvoker::Worker>();
}

void RegisterGameUiComponents() {
    engine::RegisterComponent<BubbleRequester>("BubbleRequester");
    engine::RegisterComponent<CustomTransition>("CustomTransition");
    engine::RegisterComponent<RewardBubble>("RewardBubble");
    engine::RegisterComponent<RewardBubbleTwoLines>("RewardBubbleTwoLines");
    engine::RegisterComponent<RewardDrawer>("RewardDrawer");
    engine::RegisterComponent<RewardDrawerHolder>("RewardDrawerHolder");
    engine::RegisterComponent<RewardDrawerHolderBubble>("RewardDrawerHolderBubble");
    engine::RegisterComponent<SmallRewardChest>("SmallRewardChest");
    engine::RegisterComponent<TextBubble>("TextBubble");
    engine::RegisterComponent<TitleHolder>("TitleHolder");
    engine::RegisterComponent<TransitionBooster>("TransitionBooster");
    engine::RegisterComponent<TransitionCombine>("TransitionCombine");
    engine::RegisterComponent<TransitionSplash>("TransitionSplash");
    engine::RegisterComponent<TransitionTripleRocket>("TransitionTripleRocket");
}

}  // namespace game
