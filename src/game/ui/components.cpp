/*
 * Ties the game's UI component classes to the strings under which the engine can create them, and
 * builds the two scene objects that hold shared UI services. Registration takes no scene and only
 * fills the engine's registry. The setup of the scene works on whatever scene it is given and adds
 * its components by type, so it uses none of the registered names. Neither keeps any state here.
 */
#include "game/ui/components.h"

#include "engine/scene/scene.h"
#include "game/ui/bubbles/bubble.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/bubbles/small_reward_chest.h"
#include "game/ui/pages/custom_transition.h"
#include "game/ui/pages/transition_handler.h"
#include "game/ui/rewards/fade_out.h"
#include "game/ui/rewards/flying_reward.h"
#include "game/ui/rewards/flying_reward_creator.h"
#include "game/ui/rewards/halloween_popup_deco.h"
#include "game/ui/rewards/iap_reward_popup.h"
#include "game/ui/rewards/reward_chest_popup.h"
#include "game/ui/rewards/reward_drawer.h"
#include "game/ui/rewards/reward_drawer_holder.h"
#include "game/ui/rewards/reward_holder_handler.h"
#include "game/ui/status/coin_status.h"
#include "game/ui/status/gain/gain_item.h"
#include "game/ui/status/gain/gained_reward_item.h"
#include "game/ui/status/heart_status.h"
#include "game/ui/status/inbox_button_handler.h"
#include "game/ui/status/inventory_popup.h"
#include "game/ui/status/status_overlay.h"
#include "game/ui/title_holder.h"
#include "game/ui/widgets/timers/day_change_ticker.h"

namespace game {

// Each call adds a new pair of children to the root and does not look for an existing one, so a
// second call on the same scene would give it a second pair.
void CreateGameUiHosts(engine::Scene& scene) {
    scene.Root().AddChild("Bubbles").Add<BubbleHelper>();
    scene.Root().AddChild("DayTicker").Add<RegulatEventInvoker::Worker>();
}

// The string stands for the class outside the code, so it has to stay when the class is renamed,
// or data that carries the old name no longer finds it. The list is in alphabetical order, which
// makes a missing or double entry easy to spot.
void RegisterGameUiComponents() {
    engine::RegisterComponent<BubbleRequester>("BubbleRequester");
    engine::RegisterComponent<CoinStatus>("CoinStatus");
    engine::RegisterComponent<CustomTransition>("CustomTransition");
    engine::RegisterComponent<DailyRewardChestPopup>("DailyRewardChestPopup");
    engine::RegisterComponent<DevadOvizuRewardChestPopup>("DevadOvizuRewardChestPopup");
    engine::RegisterComponent<FadeOut>("FadeOut");
    engine::RegisterComponent<FlyingReward>("FlyingReward");
    engine::RegisterComponent<FlyingRewardCreator>("FlyingRewardCreator");
    engine::RegisterComponent<GainItem>("GainItem");
    engine::RegisterComponent<GainedRewardItem>("GainedRewardItem");
    engine::RegisterComponent<HalloweenPopupDeco>("HalloweenPopupDeco");
    engine::RegisterComponent<HeartStatus>("HeartStatus");
    engine::RegisterComponent<IapRewardPopup>("IapRewardPopup");
    engine::RegisterComponent<InboxButtonHandler>("InboxButtonHandler");
    engine::RegisterComponent<InventoryPopup>("InventoryPopup");
    engine::RegisterComponent<InventoryPopupButton>("InventoryPopupButton");
    engine::RegisterComponent<InventoryPopupItem>("InventoryPopupItem");
    engine::RegisterComponent<RewardBubble>("RewardBubble");
    engine::RegisterComponent<RewardBubbleTwoLines>("RewardBubbleTwoLines");
    engine::RegisterComponent<RewardChestPopup>("RewardChestPopup");
    engine::RegisterComponent<RewardDrawer>("RewardDrawer");
    engine::RegisterComponent<RewardDrawerHolder>("RewardDrawerHolder");
    engine::RegisterComponent<RewardDrawerHolderBubble>("RewardDrawerHolderBubble");
    engine::RegisterComponent<RewardHolderHandler>("RewardHolderHandler");
    engine::RegisterComponent<SmallRewardChest>("SmallRewardChest");
    engine::RegisterComponent<StatusOverlay>("StatusOverlay");
    engine::RegisterComponent<TextBubble>("TextBubble");
    engine::RegisterComponent<TitleHolder>("TitleHolder");
    // Only the concrete transition screens have a name. TransitionHandler has a pure virtual
    // method and TransitionByLevel a protected constructor, so neither could be created from one.
    engine::RegisterComponent<TransitionBooster>("TransitionBooster");
    engine::RegisterComponent<TransitionCombine>("TransitionCombine");
    engine::RegisterComponent<TransitionSplash>("TransitionSplash");
    engine::RegisterComponent<TransitionTripleRocket>("TransitionTripleRocket");
}

}  // namespace game
