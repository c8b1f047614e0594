/*
 * Shows a received reward as an icon that grows, then rises and fades. The two public starts
 * differ only in how they place the icon; both go on to Start, which clears what an earlier flight
 * left, sorts the icon, fills in picture and amount, and builds the sequence. The place has to be
 * set first, because Start reckons the end of the rise from it.
 */
#include "game/ui/rewards/flying_reward.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "game/ui/rewards/reward_drawer.h"
#include "resources/cache/sprite_cache_helper.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

Tween FlyingReward::StartAnim(const RewardInfo& rewardInfo, Vec2 startPos, const Flight& flight) {
    Object().Rect()->SetAnchoredPosition(startPos);
    return Start(rewardInfo, flight);
}

Tween FlyingReward::StartAnimInWorld(const RewardInfo& rewardInfo, Vec3 startPos, const Flight& flight) {
    Object().SetWorldPosition(startPos);
    return Start(rewardInfo, flight);
}

Tween FlyingReward::Start(const RewardInfo& rewardInfo, const Flight& flight) {
    // The icon is used again, and an older sequence would go on moving it and switch it off in the
    // middle of the new flight.
    KillAnim();
    canvasGroup->SetOpacity(1);
    Object().SetLocalScale(0);
    SortAboveTopPopup();
    ShowPicture(rewardInfo.itemId);
    ShowAmount(rewardInfo);
    goInfinity->SetActive(rewardInfo.type == RewardType::TIME && rewardInfo.itemId != ItemId::InfiniteHeart);

    LayoutRect& rect = *Object().Rect();
    // The fade is joined to the rise, so they run together after the growth. With the default
    // flight that is 0.2 + 0.8 = 1 second.
    anim = Sequence()
               .Append(ScaleTo(Object(), flight.scaleValue, flight.scaleDuration))
               .Append(MoveAnchored(rect, rect.AnchoredPosition() + Vec2{0, flight.distance},
                                    flight.fadeDuration))
               .Join(FadeTo(*canvasGroup, 0, flight.fadeDuration))
               .AppendCallback([this] { Object().SetActive(false); })
               .SetTarget(Object());
    return anim;
}

void FlyingReward::SortAboveTopPopup() {
    if (!ui::PopupManager::CurrentPopup()) return canvas->SetSortingLayer("Front");
    auto* const popup = ui::PopupManager::CurrentPopup<ui::BasePopupHandler>();
    // A popup of another kind, or one without a draw root, offers no canvas to compare with, so a
    // fixed layer and order are used. Otherwise an order of 20 puts the icon at 1020 on the same
    // layer.
    const Canvas* const below = popup ? popup->DrawRoot() : nullptr;
    canvas->SetSortingLayer(below ? below->SortingLayer() : "Popup");
    canvas->SetSortingOrder(below ? below->SortingOrder() + 1000 : 9999);
}

void FlyingReward::ShowPicture(std::string itemId) {
    // Each prefix is tested against what the one before has left. From "item_hammer" remains
    // "hammer", and the sprite asked for is "reward_hammer_stk".
    for (const std::string_view family : {"booster_", "item_", "infinity_"}) {
        if (itemId.starts_with(family)) itemId.erase(0, family.size());
    }
    rewardImage->SetSprite(resources::SpriteCacheHelper::Get("reward_" + itemId + "_stk"));
    rewardImage->UseSpriteSize();
}

void FlyingReward::ShowAmount(const RewardInfo& rewardInfo) {
    const int count = rewardInfo.count;
    const bool isTime = rewardInfo.type == RewardType::TIME;
    const bool isCount = rewardInfo.type == RewardType::COUNT;
    const bool isCoins = isCount && rewardInfo.itemId == ItemId::Coin;
    // Times and coins stand in the center, other counts at the right. A reward of neither type
    // shows no text.
    centerText->Object().SetActive(isTime || isCoins);
    rightText->Object().SetActive(isCount && !isCoins);
    rightText->SetText(fmt::format("+{}", count));
    if (isTime) {
        // A count of 45 becomes " 45m", and from 60 on RewardDrawer words it.
        centerText->SetText(
            count < 60 ? fmt::format(" {}m", count)
                       : RewardDrawer::GetTimeString(rewardInfo, RewardDrawer::TextType::ShowAllCount));
    } else {
        centerText->SetText(std::to_string(count));
    }
}

void FlyingReward::Describe(Fields& fields) {
    fields.Add("rewardImage", rewardImage)
        .Add("centerText", centerText)
        .Add("rightText", rightText)
        .Add("goInfinity", goInfinity)
        .Add("canvas", canvas)
        .Add("canvasGroup", canvasGroup);
}

}  // namespace game
