/*
 * Draws one day of the daily gift from its index and status. UpdateDailyRewardItem sets the title,
 * then switches between closed chest and opened content, then fills the reward drawers. The status
 * decides which parts are active, while the index picks the day number, the chest sprites and the
 * rewards.
 */
#include "game/meta/economy/screens/daily_gift_item.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/ui/rewards/reward_drawer_holder.h"

#include <fmt/format.h>

namespace game {

void DailyGiftItem::UpdateDailyRewardItem(int dayIndex, DailyGiftItemStatus status) {
    UpdateDayTitle(status, dayIndex);
    UpdateContent(status, dayIndex);
    UpdateRewardContent(dayIndex);
}

void DailyGiftItem::UpdateDayTitle(DailyGiftItemStatus status, int dayIndex) {
    // TODAY_RECEIVED counts as today here and as opened in UpdateContent, so today's gift keeps
    // its frame and title after it is claimed.
    const bool isToday =
        status == DailyGiftItemStatus::TODAY || status == DailyGiftItemStatus::TODAY_RECEIVED;
    todayFrame->SetActive(isToday);
    // The index starts at 0, so index 2 reads "Day 3".
    dayTitleText->SetText(isToday ? "Today" : fmt::format("Day {}", dayIndex + 1));
    dayTitleText->SetTint(*engine::ParseColor(isToday ? "#406501" : "#833700"));
}

void DailyGiftItem::UpdateContent(DailyGiftItemStatus status, int dayIndex) {
    const bool isOpened =
        status == DailyGiftItemStatus::RECEIVED || status == DailyGiftItemStatus::TODAY_RECEIVED;
    rewardContent->SetActive(isOpened);
    clearBackground->SetActive(isOpened);
    giftHolder->SetActive(!isOpened);
    if (!isOpened) SetChest(dayIndex);
}

// Runs whatever the status is, so the drawers are filled for unopened days too.
void DailyGiftItem::UpdateRewardContent(int dayIndex) {
    rewardDrawerHolder->SetDrawers(DailyGiftManager::GetDailyRewardIndexOf(dayIndex).rewards,
                                   RewardDrawer::TextType::NoText, RewardDrawer::RibbonType::None,
                                   RewardDrawer::GlowType::None);
}

void DailyGiftItem::SetChest(int dayIndex) {
    topChestImage->SetSprite(DailyGiftManager::GetHeadChestSpriteName(dayIndex));
    bottomChestImage->SetSprite(DailyGiftManager::GetBodyChestSpriteName(dayIndex));
}

void DailyGiftItem::Describe(engine::Fields& fields) {
    fields.Add("dayTitleText", dayTitleText)
        .Add("rewardDrawerHolder", rewardDrawerHolder)
        .Add("todayFrame", todayFrame)
        .Add("giftHolder", giftHolder)
        .Add("topChestImage", topChestImage)
        .Add("bottomChestImage", bottomChestImage)
        .Add("rewardContent", rewardContent)
        .Add("clearBackground", clearBackground);
}

}  // namespace game
