/*
 * Lays out a speech bubble around the position of its requester. Init puts the object there and in
 * front, SetBody moves the body away from that point, and the SetTail of each kind hangs the tail
 * on the body. For the reward kinds SetView has to come last, because FitAround corrects the
 * horizontal positions that the other two have written.
 */
#include "game/ui/bubbles/bubble.h"

#include "engine/scene/box_collider.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "game/ui/rewards/reward_drawer_holder.h"
#include "game/ui/widgets/scene/extensions.h"

namespace game {

using namespace engine;

void BubbleRequester::WhenStarted() {
    Object().SetLayer(BubbleRequesterLayerName);
    // Without a collider and a rectangle nothing is added, and BubbleHelper then can't tell a
    // press on this requester from any other.
    if (!Object().Get<BoxCollider>() && Object().Rect()) Object().Add<BoxCollider>(Object().Rect()->Size());
}

void Bubble::Init(const BubbleRequester& requester) {
    Object().SetWorldPosition(requester.Object().WorldPosition());
    SetFrontLayer();
}

void Bubble::SetFrontLayer() {
    // The bubble is created under its requester, so it needs a sorting of its own to stand in
    // front of what surrounds it.
    canvas->SetOverrideSorting(true);
    canvas->SetSortingLayer("Popup");
    canvas->SetSortingOrder(30000);
}

// The pivot may lie outside the body, which adds to the distance. With a height of 200, a pivot y
// of -0.118 and a distanceY of 40, the lower edge stands 40 + 23.6 = 63.6 above the bubble's
// position. Writing x as 0 also clears the shift that FitAround may have left on a reused bubble.
void Bubble::SetBody(float distanceY, Vec2 pivot, VerticalBubbleType verticalType) {
    bodyRectTf->SetAnchors({0.5f, 0.5f});
    bodyRectTf->SetPivot(pivot);
    bodyRectTf->SetAnchoredPosition({0, verticalType == VerticalBubbleType::Bottom ? -distanceY : distanceY});
}

float Bubble::BodyHeight() const {
    return bodyRectTf->Size().y;
}

float Bubble::TailHeight() const {
    return tailRectTf->Size().y;
}

SceneObject& Bubble::Tail() const {
    return tailRectTf->Object();
}

void Bubble::PlaceTail(Vec2 anchor, float offsetY) {
    tailRectTf->SetAnchors(anchor);
    tailRectTf->SetAnchoredPosition({0, offsetY});
}

void Bubble::ChooseTailSprite(VerticalBubbleType verticalType) {
    Image& tailImage = *Tail().Get<Image>();
    tailImage.SetSprite(verticalType == VerticalBubbleType::Bottom ? "textbox2_zedozariz_arrow"
                                                                   : "textbox2_continue_arrow");
    // The rectangle takes the size of the new sprite instead of keeping that of the other arrow.
    tailImage.UseSpriteSize();
}

void Bubble::FitAround(std::initializer_list<const RewardDrawerHolderBubble*> rows) {
    // The tail must meet the straight part of the edge, also where it stands near a corner.
    constexpr float cornerWidth = 46;
    // The distance from the pivot to the nearer side edge, as a fraction of the width.
    const float side = std::min(bodyRectTf->Pivot().x, 1 - bodyRectTf->Pivot().x);
    float width = 0;
    for (const RewardDrawerHolderBubble* row : rows)
        width = std::max(width, row->Object().Get<LayoutGroup>()->PreferredWidth());
    RectTransformExtensions::SetWidth(*bodyRectTf, width);
    // With a pivot x of 0.25 and a width of 160, the tail would stand 40 from the left edge, 6
    // short of the corner width. The body moves 6 to the left and the tail 6 to the right within
    // it, so the tail still points at the same place but is now 46 from the edge. Right of the
    // middle the signs are reversed.
    const float inwards =
        std::max(0.f, cornerWidth - side * width) * (bodyRectTf->Pivot().x < 0.5f ? 1.f : -1.f);
    bodyRectTf->SetAnchoredPosition({-inwards, bodyRectTf->AnchoredPosition().y});
    tailRectTf->SetAnchoredPosition({inwards, tailRectTf->AnchoredPosition().y});
}

void Bubble::Describe(Fields& fields) {
    fields.Add("canvas", canvas).Add("bodyRectTf", bodyRectTf).Add("tailRectTf", tailRectTf);
}

void RewardBubble::SetView(const std::vector<RewardInfo>& rewardInfos) {
    // The drawers come first, because FitAround measures the row's preferred width.
    rewardsHolder->SetDrawers(rewardInfos);
    FitAround({rewardsHolder});
}

void RewardBubble::SetTail(Vec2 anchor, VerticalBubbleType verticalType) {
    ChooseTailSprite(verticalType);
    // With the preset anchors both offsets pull the tail towards the body: down from a point above
    // it, up from one below.
    PlaceTail(anchor, verticalType == VerticalBubbleType::Bottom ? -15 : 12.3f);
}

void RewardBubble::Describe(Fields& fields) {
    Bubble::Describe(fields);
    fields.Add("rewardsHolder", rewardsHolder);
}

void RewardBubbleTwoLines::SetView(const std::vector<RewardInfo>& firstRowRewardInfos,
                                   const std::vector<RewardInfo>& secondRowRewardInfos) {
    firstRowRewardsHolder->SetDrawers(firstRowRewardInfos);
    secondRowRewardsHolder->SetDrawers(secondRowRewardInfos);
    FitAround({firstRowRewardsHolder, secondRowRewardsHolder});
}

void RewardBubbleTwoLines::SetTail(Vec2 anchor, VerticalBubbleType verticalType) {
    ChooseTailSprite(verticalType);
    PlaceTail(anchor, verticalType == VerticalBubbleType::Bottom ? -37.5f : 14);
}

void RewardBubbleTwoLines::Describe(Fields& fields) {
    Bubble::Describe(fields);
    fields.Add("firstRowRewardsHolder", firstRowRewardsHolder)
        .Add("secondRowRewardsHolder", secondRowRewardsHolder);
}

void TextBubble::SetView(std::string description) {
    descriptionText->SetText(std::move(description));
}

void TextBubble::SetTail(Vec2 anchor, VerticalBubbleType verticalType) {
    const bool isBelow = verticalType == VerticalBubbleType::Bottom;
    PlaceTail(anchor, isBelow ? -28.4f : 13.1f);
    // One picture serves both ways by a half turn. The angle is also set for the upright case,
    // since a reused bubble may still be turned.
    Tail().SetLocalAngle(isBelow ? -180 : 0);
}

void TextBubble::Describe(Fields& fields) {
    Bubble::Describe(fields);
    fields.Add("descriptionText", descriptionText);
}

}  // namespace game
