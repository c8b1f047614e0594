/*
 * Runs the daily gift from opening the popup to handing over its rewards. Show puts a status on
 * each day; a click then marks the gift as claimed, hides the panel, shows the chest popup and
 * waits for this popup's turn before closing it with the rewards. Claim runs in the application's
 * scope, so it can outlive the popup and checks its handle after the waits.
 */
#include "game/meta/economy/screens/daily_gift_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/ui/rewards/reward_chest_data.h"
#include "ui/popup/popup_manager.h"

namespace game {

using ui::PopupManager;

void DailyGiftPopup::Show() {
    foundation::Guard("DailyGiftPopup.UpdateItems", [this] { UpdateItems(); });
    // Claim never clears the flag, so a popup that is shown again needs this reset to be
    // claimable.
    isClaiming = false;
    BasePopupHandler::Show();
}

void DailyGiftPopup::UpdateItems() {
    int position = 0;
    // The order in which the items are found is taken as the order of the days.
    for (DailyGiftItem* item : Object().AllBelow<DailyGiftItem>()) {
        item->UpdateDailyRewardItem(position, GetDayStatus(position, DailyGiftManager::DailyGiftIndex()));
        ++position;
    }
}

// With dayIndex 2, positions 0 and 1 are RECEIVED, 2 is TODAY or TODAY_RECEIVED, and 3 onwards is
// NONE.
DailyGiftItemStatus DailyGiftPopup::GetDayStatus(int position, int dayIndex) {
    using enum DailyGiftItemStatus;
    if (position != dayIndex) return position < dayIndex ? RECEIVED : NONE;
    return DailyGiftManager::IsTodayGiftReceived() ? TODAY_RECEIVED : TODAY;
}

bool DailyGiftPopup::CanEscape() const {
    return BasePopupHandler::CanEscape() && !isClaiming && DailyGiftManager::IsTodayGiftReceived();
}

void DailyGiftPopup::OnClickClaim() {
    if (isClaiming) return;
    if (DailyGiftManager::IsTodayGiftReceived()) return ui::PopupManager::Close();
    // Set before Claim starts, so a second click can't start another.
    isClaiming = true;
    foundation::ApplicationScope().Run(Claim(this));
}

engine::Task<> DailyGiftPopup::Claim(engine::Handle<DailyGiftPopup> popup) {
    // True as well once the popup is gone, so that the wait ends then too and Claim can still pay.
    const auto hasItsTurn = [popup] {
        return !popup || (!PopupManager::IsChanging() && PopupManager::CurrentPopup() == popup.Get());
    };
    const int day = DailyGiftManager::DailyGiftIndex();
    const std::vector<RewardInfo> rewards = DailyGiftManager::GetCurrentDailyRewardInfo();
    // It is this day's, however late he opens the chest.
    DailyGiftManager::SetClaim();
    // The chest takes its place: this one closes with it, and would only flash up between the two.
    popup->panel->SetActive(false);
    co_await PopupManager::ShowAsync("DailyRewardChestPopup",
                                     RewardChestData(DailyGiftManager::GetHeadChestSpriteName(day),
                                                     DailyGiftManager::GetBodyChestSpriteName(day), rewards));
    // The chest may have gone because all popups are being closed.
    co_await engine::NextFrame();
    co_await engine::WaitUntil(hasItsTurn);
    // Without the popup there is nothing to close with a RewardParam, so what is owed is given
    // directly.
    if (!popup) co_return OwedRewards::Give(TillwardWhere::DailyReward);
    // Where another game has come meanwhile, the former one was paid.
    if (OwedRewards::Of(TillwardWhere::DailyReward).empty()) co_return PopupManager::Close();
    PopupManager::Close(RewardParam(rewards, TillwardWhere::DailyReward, RewardParam::Type::EventReward));
}

void DailyGiftPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("panel", panel).Operation("OnClickClaim", [this] { OnClickClaim(); });
}

}  // namespace game
