/*
 * Fills an icon with its count or time, and plays the "+N" over a heap of coins. Setup chooses the
 * sprite by the item and the text by the type of the reward, whereas PlayTextAnimation leaves the
 * icon alone and moves the label, which it puts back at the end so that the next call starts from
 * the same place.
 */
#include "game/ui/status/gain/gained_reward_item.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"
#include "game/ui/rewards/reward_drawer.h"
#include "resources/cache/sprite_cache_helper.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using resources::SpriteCacheHelper;

// Limited and unlimited lives share one icon; Setup tells them apart by the infinity sign. An
// unlimited booster fails both tests below and ends at the warning.
SpriteRef GainedRewardItem::GetItemSprite(const std::string& itemId) {
    if (itemId == ItemId::Heart || itemId == ItemId::InfiniteHeart)
        return SpriteCacheHelper::Get("icon_heart_ui");
    if (itemId == ItemId::Coin) return SpriteCacheHelper::Get("icon_coin_ui");
    const bool isCounted = RewardInfo::IsReadyBooster(itemId) && !RewardInfo::IsInfiniteReadyBooster(itemId);
    if (isCounted || RewardInfo::IsIngameBooster(itemId)) return SpriteCacheHelper::Get("reward_" + itemId);
    foundation::Debugger::Warning("GainedRewardItem: the itemId " + itemId + " is out of range");
    return {};
}

void GainedRewardItem::Setup(const RewardInfo& reward, bool isUseText, TextPos textPos) {
    const SpriteRef sprite = GetItemSprite(reward.itemId);
    // Checked before anything is changed, so that the old icon and text stay together.
    if (!sprite) return;
    if (itemImage) itemImage->SetSprite(sprite);
    if (itemSprite) itemSprite->SetSprite(sprite);
    // For ETC the sign keeps its state, and further down the text does too.
    if (goInfinity && reward.type != RewardType::ETC) goInfinity->SetActive(reward.type == RewardType::TIME);
    if (!countText) return;
    countText->Object().SetActive(isUseText);
    if (!isUseText || reward.type == RewardType::ETC) return;
    // A time has its own place below the middle, whatever textPos says. A count of 3 reads "3" in
    // the centre or "x3" at the lower right.
    if (reward.type == RewardType::TIME)
        return ShowText(RewardDrawer::GetTimeString(reward, RewardDrawer::TextType::ShowAllCount), {0, -45});
    if (textPos == TextPos::Center) return ShowText(std::to_string(reward.count), {0, 0});
    ShowText(fmt::format("x{}", reward.count), {45, -25});
}

void GainedRewardItem::ShowText(std::string text, Vec2 position) {
    countText->SetText(std::move(text));
    countText->Object().Rect()->SetAnchoredPosition(position);
}

void GainedRewardItem::PlayTextAnimation(int count) {
    // One that still rises would pass its height on as the place of rest.
    pop.Complete();
    SceneObject& label = countText->Object();
    // Taken after the completion above. The rise is linear, so a call 0.65 seconds into the last
    // one would otherwise find the label 35 too high.
    const Vec2 rest = label.Rect()->AnchoredPosition();
    label.SetLocalScale(0);
    countText->SetOpacity(1);
    countText->SetText(fmt::format("+{}", count));
    // The label grows for 0.3 seconds, rises by 70 over 1.3, and fades from second 1 on, so that
    // rise and fade end together.
    pop = Sequence()
              .Insert(0, ScaleTo(label, 1, 0.3).SetEase(Ease::OutBack))
              .Insert(0, MoveAnchored(*label.Rect(), Axis::Y, rest.y + 70, 1.3).SetEase(Ease::Linear))
              .Insert(1, FadeTo(*countText, 0, 0.3))
              .SetTarget(label)
              .OnComplete([&label, rest] {
                  // Complete on a running pop relies on this too: it restores the place before the
                  // next call reads it. Scale 0 keeps the label out of sight between calls.
                  label.Rect()->SetAnchoredPosition(rest);
                  label.SetLocalScale(0);
              });
}

void GainedRewardItem::Describe(Fields& fields) {
    fields.Add("itemImage", itemImage)
        .Add("itemSprite", itemSprite)
        .Add("countText", countText)
        .Add("goInfinity", goInfinity)
        .Add("itemObjects", itemObjects);
}

}  // namespace game
