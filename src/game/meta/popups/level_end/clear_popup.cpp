/*
 * Drives the popup that follows a won level. On entering, it reads the GameEndResult, prepares the
 * answer in clearPopupResult, clears the level's fail count and fills in banners, title and theme.
 * The same stored answer leaves by both exits: the Next button sets a flag in it and closes with
 * it, and any other close takes it through DefaultCloseParam.
 */
#include "game/meta/popups/level_end/clear_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/progress/game_end_result.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/meta/events/basket/picnic_basket_icon.h"
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"
#include "game/play/theme/theme_helper.h"
#include "game/play/theme/theme_title_holder.h"
#include "game/ui/widgets/animator_constant.h"
#include "ui/popup/popup_manager.h"

namespace game {

void ClearPopup::OnWillEnter(const ui::AnyValue& param) {
    ThemedPopup::OnWillEnter(param);
    StartRoutine(ClearAnimation());
    const auto* const result = param.As<GameEndResult>();
    // The star and text still play without a result, since their routine starts above this check.
    // The answer, the basket icon and the title are then left untouched.
    if (!result) return foundation::Debugger::Error("ClearPopup was opened without a GameEndResult");
    const int levelIndex = result->levelIndex;
    clearPopupResult = {levelIndex, levelIndex >= PlayerInfo::HighestClearedLevelIndex(), false};
    FailCount::Reset(levelIndex);
    // The icon gets the clear animation as its callback, so the icon can have it played again.
    picnicBasketIcon->Init([this] { StartRoutine(ClearAnimation()); });
    UpdatePopupInfo(levelIndex);
}

void ClearPopup::OnDidLeave() {
    popupBottomBannerHandler->UnInit();
}

void ClearPopup::OnDidEnter(const ui::AnyValue& param) {
    ThemedPopup::OnDidEnter(param);
    picnicBasketIcon->StartShowIfKnown();
}

void ClearPopup::UpdatePopupInfo(int levelIndex) {
    popupBottomBannerHandler->InitBanners();
    titleHolder->UpdateLevelTitle(levelIndex, true, true);
    ApplyTheme(ThemeHelper::GetTheme(levelIndex));
}

engine::Task<> ClearPopup::ClearAnimation() {
    starAnimator->PlayFromStart(AnimatorConstant::On);
    co_await engine::Delay(0.4);
    textAnimator->PlayFromStart(AnimatorConstant::On);
}

void ClearPopup::OnClickNext() {
    // Set before closing, because the answer is handed over in that call. Other ways out leave it
    // false.
    clearPopupResult.goToNextLevel = true;
    ui::PopupManager::Close(clearPopupResult);
}

void ClearPopup::OnDataSyncSuccess() {
    // Only the level in the answer changes; the title and theme on screen stay those of the level
    // just played.
    clearPopupResult.levelIndex = PlayerInfo::HighestClearedLevelIndex();
}

void ClearPopup::Describe(engine::Fields& fields) {
    ThemedPopup::Describe(fields);
    fields.Add("textAnimator", textAnimator)
        .Add("starAnimator", starAnimator)
        .Add("picnicBasketIcon", picnicBasketIcon)
        .Operation("OnClickNext", [this] { OnClickNext(); });
}

}  // namespace game
