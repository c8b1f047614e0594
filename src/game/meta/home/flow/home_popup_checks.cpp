#include "game/meta/home/flow/home_popup_checks.h"

#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/home/progress/rate_data.h"
#include "game/meta/popups/notices/update_popup.h"
#include "game/meta/popups/notices/welcome_back_popup.h"
#include "game/play/play_page.h"
#include "ui/popup/popup_manager.h"

namespace game {

bool DailyGiftPopupCheck::CanShow() const {
    return DailyGiftManager::CanShowPopup();
}

bool RateUsPopupCheck::CanShow() const {
    return RateData::CanShowRatePopup();
}

engine::Task<ResultsOfFlow> RateUsPopupCheck::ProcessAfterClosePopup(ui::AnyValue closeParam) {
    if (const bool* const isHavingFun = closeParam.As<bool>())
        co_await ui::PopupManager::ShowAsync(*isHavingFun ? "RateUsPopup" : "SendUsFeedbackPopup");
    co_return ResultsOfFlow::Normal;
}

bool ComingSoonPopupCheck::CanShow() const {
    return LevelInformer::IsClearAllLevel() && LevelInformer::IsAfterLevelClear() &&
           PlayPage::HasPlayedThisSession();
}

bool UpdatePopupCheck::CanShow() const {
    return UpdatePopup::CanShowUpdatePopup();
}

bool WelcomeBackPopupCheck::CanShow() const {
    return WelcomeBackPopup::CanShowWelcomeBackPopup();
}

}  // namespace game
