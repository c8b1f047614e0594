/*
 * Lets a banner close itself by its own name after a delay, once no popup change is under way; the
 * level-complete banner stays three seconds.
 */
#include "game/play/popups/banners/banner_popup.h"

#include "engine/core/frame_loop.h"
#include "ui/popup/popup_manager.h"

namespace game {

engine::Task<> BannerPopup::CloseAfter(double seconds) {
    if (seconds > 0) co_await engine::Delay(seconds);
    co_await ui::PopupManager::WaitWhileChanging();
    ui::PopupManager::CloseByName(GetName());
}

void LevelCompletePopup::OnWillEnter(const ui::AnyValue& param) {
    BannerPopup::OnWillEnter(param);
    StartRoutine(CloseAfter(3));
}

}  // namespace game
