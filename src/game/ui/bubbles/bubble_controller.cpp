/*
 * Turns the description of a bubble into a live one. CreateBubble is the path that all kinds
 * share: it takes a template from the pool, puts it on the requester, settles the vertical side,
 * on which the anchor depends, and then sets body, tail and content. The subclasses supply the
 * template name, the tail ratios and the view. The two-line kind is made from a one-line
 * controller by dividing its rewards.
 */
#include "game/ui/bubbles/bubble_controller.h"

#include "engine/motion/object_tweens.h"
#include "resources/pool/pool.h"

#include <algorithm>

namespace game {

using namespace engine;

Bubble& BubbleController::CreateBubble(BubbleEntrance entrance) const {
    Bubble& bubble = *resources::Pool::GetItem<Bubble>(TemplateName(), &placement.requester->Object());
    // The scale is written at every creation, as a pooled object may still have the one from its
    // last use.
    bubble.Object().SetLocalScale(entrance == BubbleEntrance::Growing ? 0 : Scale());
    if (entrance == BubbleEntrance::Growing) ScaleTo(bubble.Object(), Scale(), 0.2);
    bubble.Init(*placement.requester);

    const VerticalBubbleType verticalType = GetVerticalType(bubble);
    const Vec2 anchorPosRatio = GetAnchorPosRatio(verticalType);
    bubble.SetBody(placement.distanceYFromRequester, anchorPosRatio, verticalType);
    bubble.SetTail(anchorPosRatio, verticalType);
    SetView(bubble);
    return bubble;
}

// The result is never Auto, so the code that follows can treat whatever is not Bottom as Top.
VerticalBubbleType BubbleController::GetVerticalType(const Bubble& bubble) const {
    using enum VerticalBubbleType;
    if (placement.verticalBubbleType != Auto) return placement.verticalBubbleType;
    if (!placement.areaToCompare) return Top;
    // The height is multiplied by the target scale, because a growing bubble is itself still at
    // scale 0 here. A distance of 40 and a height of 200 at scale 0.8 reach 40 + 160 = 200 above
    // the requester; if that point is higher than the area's top, the bubble goes below.
    const Vec3 reach(0, placement.distanceYFromRequester + bubble.BodyHeight() * Scale());
    return placement.requester->Object().PointToWorld(reach).y > placement.areaToCompare->WorldArea().Top()
               ? Bottom
               : Top;
}

// Fractions of the body, where 1.2 is a point above its upper edge and a negative belowBody one
// under its lower edge. A one-line reward bubble with Left and Top gets {0.25, -0.118}. Custom
// bypasses y as well, so its own y has to suit the side on which the body stands.
Vec2 BubbleController::GetAnchorPosRatio(VerticalBubbleType verticalType) const {
    const float y = verticalType == VerticalBubbleType::Bottom ? 1.2f : ratios.belowBody;
    switch (placement.horizontalBubbleType) {
        case HorizontalBubbleType::Center:
            return {0.5f, y};
        case HorizontalBubbleType::Left:
            return {ratios.left, y};
        case HorizontalBubbleType::Right:
            return {ratios.right, y};
        case HorizontalBubbleType::Custom:
            break;
    }
    return placement.anchorPosRatio;
}

RewardBubbleController::RewardBubbleController(std::vector<RewardInfo> rewardInfos, BubblePlacement placement)
    : BubbleController(std::move(placement), {0.25f, 0.91f, -0.118f}), rewardInfos(std::move(rewardInfos)) {}

void RewardBubbleController::SetView(Bubble& bubble) const {
    // A template with another kind of bubble makes this cast throw std::bad_cast.
    dynamic_cast<RewardBubble&>(bubble).SetView(rewardInfos);
}

TwoLineRewardBubbleController::TwoLineRewardBubbleController(BubblePlacement given)
    : BubbleController(std::move(given), {0.17f, 0.87f, -0.07f}) {
    // Left to itself, this kind always opens above its requester.
    placement.areaToCompare = nullptr;
}

TwoLineRewardBubbleController::TwoLineRewardBubbleController(const RewardBubbleController& oneLine)
    : TwoLineRewardBubbleController(oneLine.Placement()) {
    // Both rows keep the order of the list, and a reward that meets both tests goes into the first
    // row only.
    for (const RewardInfo& reward : oneLine.RewardInfos()) {
        if (RewardInfo::IsReadyBooster(reward.itemId) || reward.itemId == ItemId::Coin) {
            firstRowRewardInfos.push_back(reward);
        } else if (RewardInfo::IsIngameBooster(reward.itemId) || reward.itemId == ItemId::InfiniteHeart) {
            secondRowRewardInfos.push_back(reward);
        }
    }
}

TwoLineRewardBubbleController::TwoLineRewardBubbleController(const RewardBubbleController& oneLine,
                                                             int firstRowCount)
    : TwoLineRewardBubbleController(oneLine.Placement()) {
    const std::vector<RewardInfo>& rewards = oneLine.RewardInfos();
    // The clamp keeps the iterator within the list: of five rewards, a count of 3 gives rows of 3
    // and 2, 9 puts all five above, and -1 puts all five below.
    const auto split = rewards.begin() + std::clamp(firstRowCount, 0, static_cast<int>(rewards.size()));
    firstRowRewardInfos.assign(rewards.begin(), split);
    secondRowRewardInfos.assign(split, rewards.end());
}

std::string TwoLineRewardBubbleController::TemplateName() const {
    // Equal rows take the second template: 2 above 4 gives the big body, 3 above 3 the big head.
    return firstRowRewardInfos.size() < secondRowRewardInfos.size() ? "TwoLineBubbleBigBody"
                                                                    : "TwoLineBubbleBigHead";
}

void TwoLineRewardBubbleController::SetView(Bubble& bubble) const {
    dynamic_cast<RewardBubbleTwoLines&>(bubble).SetView(firstRowRewardInfos, secondRowRewardInfos);
}

TextBubbleController::TextBubbleController(std::string description, BubblePlacement given,
                                           std::string templateName)
    : BubbleController(std::move(given), {0.15f, 0.85f, -0.118f}),
      description(std::move(description)),
      templateName(std::move(templateName)) {
    // Fills in a scale only where none was given, before Scale() would fall back to 1.
    placement.scale = placement.scale.value_or(0.8f);
}

void TextBubbleController::SetView(Bubble& bubble) const {
    dynamic_cast<TextBubble&>(bubble).SetView(description);
}

}  // namespace game
