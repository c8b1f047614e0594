/*
 * Draws the treats' button on the home from the manager's state and opens the popup. What it shows
 * is not updated by itself: Redraw runs on Initialize and again after the popup.
 */
#include "game/meta/events/treats/vuzez_ariro_banner.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "resources/cache/sprite_cache_helper.h"

#include <fmt/format.h>

namespace game {

using resources::SpriteCacheHelper;

CollectEventController& VuzezAriroBanner::TargetEvent() const {
    return VuzezAriroManager::Instance();
}

bool VuzezAriroBanner::CanShow() const {
    // The base's conditions are not enough: the button stays away until the event has been opened
    // once.
    return QuestButton::CanShow() && VuzezAriroManager::Instance().HasEverOpened();
}

void VuzezAriroBanner::UnInitialize() {
    VuzezAriroManager::Instance().UpdateState();
}

engine::Task<ui::AnyValue> VuzezAriroBanner::ShowPopup() {
    co_await QuestButton::ShowPopup();
    // Claims made in the popup may have changed the badge and the bowl. The popup's own answer is
    // dropped, and an empty value goes back.
    Redraw();
    co_return ui::AnyValue();
}

void VuzezAriroBanner::InitGainIcon(int count) {
    gainCountText->SetText(fmt::format("+{}", count));
    gainIcon->SetSprite(SpriteCacheHelper::Get("icon_dogbone_big"));
    gainIcon->UseSpriteSize();
}

void VuzezAriroBanner::SetAlert() {
    const int waiting = VuzezAriroManager::Instance().GetClaimCount();
    goRewardCountBadge->SetActive(waiting >= 1);
    // With nothing to claim, the base decides about the alert. Otherwise the number takes the
    // alert's place, so the two never show together.
    if (waiting == 0) return QuestButton::SetAlert();
    goAlert->SetActive(false);
    badgeCount->SetText(std::to_string(waiting));
}

void VuzezAriroBanner::SetSprite() {
    bowlImage->SetSprite(
        SpriteCacheHelper::Get("feedingbowl_" + VuzezAriroManager::Instance().GetBowlSpriteName() + "_main"));
    // The size is taken from the sprite, so this must follow SetSprite, here and for the
    // background.
    bowlImage->UseSpriteSize();
    bgImage->SetSprite(SpriteCacheHelper::Get(CanShowFullRoot() ? CompleteBGName : NormalBGName));
    bgImage->UseSpriteSize();
}

void VuzezAriroBanner::Describe(engine::Fields& fields) {
    QuestButton::Describe(fields);
    fields.Add("bgImage", bgImage)
        .Add("bowlImage", bowlImage)
        .Add("goRewardCountBadge", goRewardCountBadge)
        .Add("badgeCount", badgeCount);
}

}  // namespace game
