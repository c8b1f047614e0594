/*
 * Fills the race's banners and runs their clicks. SetView draws a banner from what
 * DevadOvizuHelper answers at that moment, and nothing is cached here. The click flows hide the
 * popup that carries the banner, wait for the race's own popups, then bring it back after a join
 * or close it after a claim. They hold handles instead of plain pointers, because the banner or
 * its popup may be gone when a wait ends.
 */
#include "game/social/race/banners/devad_ovizu_popup_banners.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/race/lanes/racer_look.h"
#include "game/social/race/screens/devad_ovizu_join.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

Task<> DevadOvizuPopupBannerStart::OnClick() {
    // Both are looked up before the first wait, as the banner may no longer exist after it.
    const Handle<ui::BasePopupHandler> host = Object().GetAbove<ui::BasePopupHandler>();
    const Handle<BasePopupBottomBannerHandler> strip = Object().GetAbove<BasePopupBottomBannerHandler>();
    // A join that fails ends here, before anything has been hidden, so the popup simply stays as
    // it was.
    if (!co_await ClickStartAsync() || !host) co_return;

    co_await PopupUtility::HideSpuriously(host.Get());
    co_await DevadOvizuHelper::ShowMainPopup();
    co_await PopupUtility::ShowSpuriously(host.Get(), [strip] {
        // The join may have changed the banner type, so the strip has to choose its banner again.
        if (strip) strip->Refresh();
    });
}

Task<bool> DevadOvizuPopupBannerStart::ClickStartAsync() {
    // Held by the coroutine until it ends, so the screen is locked for the whole join and freed on
    // every way out.
    const ui::ScreenMultiLock lock;
    // The callback holds a handle, since the join may still report its loading state after the
    // banner is gone.
    co_return co_await TryToJoinDevadOvizu("ready_banner",
                                           [banner = Handle<DevadOvizuPopupBannerStart>(this)](bool isOn) {
                                               if (banner) banner->Loading(isOn);
                                           });
}

void DevadOvizuPopupBannerStart::Loading(bool isOn) {
    buffering->SetActive(isOn);
    goStartButton->SetActive(!isOn);
}

void DevadOvizuPopupBannerStart::Describe(Fields& fields) {
    PopupDevadOvizuBannerView::Describe(fields);
    fields.Add("goStartButton", goStartButton).Add("buffering", buffering);
}

void DevadOvizuPopupBannerProgressUser::Init(const vantrell::VantrellItemData& row) {
    const RacerLook& look = RacerLook::Of(row);
    look.DrawNameTag(*bgImage, *nameText, row.Name());
    scoreBgImage->SetSprite(look.SpriteName("bg_count"));
    // The result is dereferenced unchecked, so each look needs a colour that ParseColor can read.
    scoreText->SetTint(*ParseColor(look.bannerScoreColor));
    scoreText->SetText(fmt::format("{0}/{1}", row.Score(), DevadOvizuHelper::MaxScore()));

    const bool hasMedal = DevadOvizuHelper::CanGetRewardRank(row.Rank());
    medalBadgeImage->Object().SetActive(hasMedal);
    goNoMedal->SetActive(!hasMedal);
    // The clamp keeps the name between badge_medal_1 and badge_medal_4, so a rewarded rank of 6
    // would take badge_medal_4.
    if (hasMedal) medalBadgeImage->SetSprite(fmt::format("badge_medal_{}", std::clamp(row.Rank(), 1, 4)));
    rankText->SetText(std::to_string(row.Rank()));
}

void DevadOvizuPopupBannerProgressUser::Describe(Fields& fields) {
    fields.Add("bgImage", bgImage)
        .Add("medalBadgeImage", medalBadgeImage)
        .Add("goNoMedal", goNoMedal)
        .Add("rankText", rankText)
        .Add("scoreBgImage", scoreBgImage)
        .Add("scoreText", scoreText)
        .Add("nameText", nameText);
}

void DevadOvizuPopupBannerProgress::SetView() {
    std::vector<SharedRacer> racers = VantrellRaceDataHelper::RacersOf(DevadOvizuHelper::MyTable());
    // Sorts a local list only. Racers of equal rank keep the order they had in the table.
    std::ranges::stable_sort(racers, {}, &VantrellRaceItemData::Rank);
    for (size_t i = 0; i < userViews.size(); ++i) {
        // With five views and three racers, the first three are filled and the last two hidden.
        // Racers beyond the last view are left out.
        userViews[i]->Object().SetActive(i < racers.size());
        if (i < racers.size()) userViews[i]->Init(*racers[i]);
    }
    animator->Play(DevadOvizuHelper::GetProgressBannerAnimNameAndSetShown());
}

void DevadOvizuPopupBannerProgress::Describe(Fields& fields) {
    PopupDevadOvizuBannerView::Describe(fields);
    fields.Add("animator", animator).Add("userViews", userViews);
}

void DevadOvizuPopupBannerClaim::SetView() {
    const int rank = DevadOvizuHelper::MyRank();
    rewardChestImage->SetSprite(DevadOvizuHelper::BannerChestName(rank));
    // Only first place gets the blue stand.
    standImage->SetSprite(rank == 1 ? "img_stand_blue_banner" : "img_stand_purple_banner");
    description->SetText("You reached the finish line at " + DevadOvizuHelper::RankToString(rank) + "!");
}

Task<> DevadOvizuPopupBannerClaim::OnClick() {
    const Handle<ui::BasePopupHandler> host = Object().GetAbove<ui::BasePopupHandler>();
    co_await PopupUtility::HideSpuriously(host.Get());
    // The order matters: the chest is shown first, then the claim is processed, and the popup
    // closes last.
    co_await DevadOvizuHelper::ShowRewardChestPopup();
    co_await DevadOvizuHelper::ProcessClaim();
    // CloseImmediately is told no popup, so this makes sure that the host is still the current
    // one. Otherwise some other popup would be closed.
    if (host && ui::PopupManager::CurrentPopup() == host.Get()) PopupUtility::CloseImmediately();
}

void DevadOvizuPopupBannerClaim::Describe(Fields& fields) {
    PopupDevadOvizuBannerView::Describe(fields);
    fields.Add("rewardChestImage", rewardChestImage)
        .Add("standImage", standImage)
        .Add("description", description);
}

}  // namespace game
