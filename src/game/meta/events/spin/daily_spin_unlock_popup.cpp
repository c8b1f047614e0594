/*
 * Leads from the announcement to the wheel: the button closes the popup with true, and the check
 * that runs afterwards opens the spin popup on that answer. Any other way of closing goes straight
 * on to the base.
 */
#include "game/meta/events/spin/daily_spin_unlock_popup.h"

#include "engine/scene/fields.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/meta/events/spin/daily_spin_popup.h"
#include "ui/popup/popup_manager.h"

namespace game {

void DailySpinUnlockPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Operation("OnClickGoNow", [] { ui::PopupManager::Close(true); });
}

engine::Task<ResultsOfFlow> DailySpinUnlockPopupCheck::ProcessAfterClosePopup(ui::AnyValue closeParam) {
    DailySpinManager& spin = DailySpinManager::Instance();
    spin.OnExposeUnlockPopup();
    if (closeParam.Or(false)) {
        spin.CheckFirstOpenToday();
        // The spin popup's answer replaces the true, so the base sees only the later one.
        closeParam = co_await ui::PopupManager::ShowAsync(DailySpinPopup::Name);
    }
    co_return co_await BaseCheckablePopup::ProcessAfterClosePopup(std::move(closeParam));
}

}  // namespace game
