/*
 * Handles the end of a lost or quit level, from the log entry to the player's choice.
 * QueueFailPopup stops the music, reports the attempt and opens the popup once the popup manager
 * is free. Entering then fixes the level index, takes the life, counts the fail and fills the
 * holders for title, missions, boosters and play buttons. Leaving undoes the banners, the status
 * overlay and the missions that entering set up.
 */
#include "game/meta/popups/level_end/fail_popup.h"

#include "engine/core/preferences.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/board/setup/game_parameters_manager.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/events/basket/picnic_basket_icon.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"
#include "game/play/play_page.h"
#include "game/play/popups/entry/booster_holder.h"
#include "game/play/popups/entry/missions_holder.h"
#include "game/play/popups/entry/play_buttons_holder.h"
#include "game/play/theme/theme_helper.h"
#include "game/play/theme/theme_title_holder.h"
#include "game/ui/play_button_result.h"
#include "game/ui/status/status_overlay.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/effects/click_sound.h"
#include "ui/popup/popup_manager.h"

namespace game {

// The caller gets the popup's closing answer from this task, so it stays suspended for as long as
// the popup is open.
engine::Task<ui::AnyValue> FailPopup::QueueFailPopup(GameEndResult result) {
    resources::QJSoundHelper::StopBGM(0, true, 0.5f);
    board::PlayGameController* const controller = PlayerInfo::TryToGetGameController();
    foundation::Debugger::Assert(controller != nullptr, "Error : Game is NOT playing");
    // The assertion reports a missing controller, and this check keeps it from being dereferenced.
    // The popup still opens then, only without the logs.
    if (controller) {
        PicnicBasketManager::Instance().SendLog(result, *controller);
        LogHelper::OnEndGame(result, CustomPlayGameController::From(*controller));
    }
    // It would be refused while the popup before it closes, and the fail would cost nothing.
    co_await ui::PopupManager::WaitWhileChanging();
    co_return co_await ui::PopupManager::ShowAsync(Name);
}

void FailPopup::OnWillEnter(const ui::AnyValue& param) {
    ThemedPopup::OnWillEnter(param);
    const PlayPage* const page = PlayPage::Instance();
    // Set before anything else here, since CountFail and UpdatePopup both read it. Without a play
    // page, the level that LevelInformer gives is used.
    levelIndex = page ? page->LevelIndex() : LevelInformer::LevelIndexToPlayThisTime();
    CountFail();
    popupBottomBannerHandler->InitBannersWithChanceInfo(LogHelper::How::ICON_TOUCH);
    // Shared by the coin and heart status, so that either of them can bring the basket icon back
    // through its callback.
    const auto showBasket = [this] { picnicBasketIcon->StartShowIfKnown(); };
    StatusOverlay::ShowUpOnPopup(CoinStatusParam(true, showBasket),
                                 HeartStatusParam(true, true, true, showBasket));
    picnicBasketIcon->Init();
    UpdatePopup();
}

void FailPopup::OnDidEnter(const ui::AnyValue& param) {
    ThemedPopup::OnDidEnter(param);
    picnicBasketIcon->StartShowIfKnown();
}

void FailPopup::CountFail() const {
    // Held to the end of the method, so the life and both counts are changed within one batch.
    const engine::Preferences::Batch lifeAndCounts;
    if (GameParametersManager::Instance().useHeartSystem) HeartManager::Instance().UseHeart(1, "playscene");
    // A fail counts here for any level, but in the second count only from the stored index on.
    // With 12 stored, failing level 12 adds to both, and failing level 5 again adds to this one
    // alone.
    FailCount::Add(levelIndex);
    // The stored index is that of the first level which is not cleared.
    if (levelIndex >= PlayerInfo::HighestClearedLevelIndex()) BeforeClearFailCount::Add(levelIndex);
}

void FailPopup::UpdatePopup() {
    const Theme& theme = ThemeHelper::GetTheme(levelIndex);
    ApplyTheme(theme);
    titleHolder->UpdateLevelTitle(levelIndex, false, true);
    missionsHolder->UpdatePlayingMissions(MissionStateMark::SuccessOrFail, theme);
    boosterHolder->UpdateBoosters(levelIndex, theme, Selection::Clear);
    playButtonsHolder->UpdateButtons(levelIndex);
}

void FailPopup::OnDidLeave() {
    popupBottomBannerHandler->UnInit();
    StatusOverlay::ShowDownUnderPopup();
    missionsHolder->DestroyMissions();
}

void FailPopup::OnEscape() {
    // Nothing happens, not even the click sound, while escaping is barred. Otherwise the back key
    // does the same as the quit button.
    if (!CanEscape()) return;
    ui::PlayClick();
    OnClickQuit();
}

void FailPopup::OnClickQuit() {
    PlayButtonsHolder::ClosePopupWithPlayButtonResult(false);
}

ui::AnyValue FailPopup::DefaultCloseParam() const {
    // The level is asked for anew at closing instead of taken from levelIndex. False is also what
    // the quit button passes.
    return PlayButtonResult{false, LevelInformer::LevelIndexToPlayThisTime()};
}

void FailPopup::Describe(engine::Fields& fields) {
    ThemedPopup::Describe(fields);
    fields.Add("boosterHolder", boosterHolder)
        .Add("missionsHolder", missionsHolder)
        .Add("playButtonsHolder", playButtonsHolder)
        .Add("picnicBasketIcon", picnicBasketIcon)
        .Operation("OnClickQuit", [this] { OnClickQuit(); });
}

}  // namespace game
