/*
 * Shows a mission's payment in one of two children: a drawer for a single reward, or a gift box
 * for two or more. Show switches between them and remembers its choice in isChest, which Shown
 * reads later, so Show has to come first. Whether a tap on the box opens a bubble, and on which
 * side, depends on the caller's Contents.
 */
#include "game/meta/events/rockets/mission_reward_view.h"

#include "engine/scene/fields.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/ui/bubbles/small_reward_chest.h"
#include "game/ui/rewards/reward_drawer.h"

#include <fmt/format.h>

namespace game {

static BubblePlacement GiftBubblePlacement(MissionRewardView::Contents contents) {
    if (contents == MissionRewardView::Contents::BubbleBelow)
        return {
            .distanceYFromRequester = 30, .verticalBubbleType = VerticalBubbleType::Bottom, .scale = 0.8f};
    return {.distanceYFromRequester = 10,
            .horizontalBubbleType = HorizontalBubbleType::Left,
            .verticalBubbleType = VerticalBubbleType::Top};
}

void MissionRewardView::Show(int missionIndex, Contents contents) {
    const ZazoviZarerManager& event = ZazoviZarerManager::Instance();
    // The index must lie within the mission list, as at() throws otherwise. The mission needs at
    // least one reward, because front() is taken below.
    const std::vector<RewardInfo>& rewards = event.MissionDataList().at(missionIndex).rewardInfos;
    isChest = rewards.size() >= 2;
    rewardDrawer->SetActive(!isChest);
    if (!isChest) {
        rewardDrawer->Init(rewards.front(), RewardDrawer::TextType::ShowAllCount,
                           RewardDrawer::RibbonType::All, RewardDrawer::GlowType::None);
        // The box is switched off explicitly, since the same view may have shown one for the
        // mission before.
        return smallRewardChest->Init({.isActive = false, .useButton = false});
    }

    SmallRewardChest::Param box{
        .useButton = contents != Contents::Hidden,
        .chestSpriteName = fmt::format("img_giftbox{}_dailymission", event.GetBoxIndex(missionIndex))};
    // A hidden box is given no controller, matching the button that is off. It needs Param's
    // button flag to be set first.
    if (box.useButton) box.rewardBubbleController.emplace(rewards, GiftBubblePlacement(contents));
    // Five rewards are split into rows of three and two.
    if (contents == Contents::BubbleBelow && rewards.size() == 5) box.firstRowCount = 3;
    smallRewardChest->Init(std::move(box));
}

engine::SceneObject& MissionRewardView::Shown() const {
    // Follows the last Show. Before the first one it is the drawer.
    return isChest ? GiftBox() : rewardDrawer->Object();
}

engine::SceneObject& MissionRewardView::GiftBox() const {
    return smallRewardChest->Object();
}

void MissionRewardView::Describe(engine::Fields& fields) {
    fields.Add("rewardDrawer", rewardDrawer).Add("smallRewardChest", smallRewardChest);
}

}  // namespace game
