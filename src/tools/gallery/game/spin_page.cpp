/*
 * Puts the daily spin's icon on a page and keeps it current with a routine that runs on the icon
 * itself. The Wheel and Unlock buttons start further routines there, which open the spin's popup
 * and its announcement.
 */
#include "engine/core/tasks/waits.h"
#include "engine/scene/scene_object.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/events/spin/daily_spin_icon.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/meta/events/spin/daily_spin_unlock_popup.h"
#include "game/ui/status/status_overlay.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

namespace tools {

// As the home does. Below the spin's level only the first day is begun.
static engine::Task<> KeepSpinUpToDate(game::DailySpinIcon& icon) {
    game::DailySpinManager& spin = game::DailySpinManager::Instance();
    // Begins the event data only when there is no timer yet, before the loop's first check.
    if (!spin.Data().GetUserEventTimer()) spin.Data().Reset();
    // Has no end of its own: it checks and redraws once a second for as long as the icon's routine
    // runs.
    while (true) {
        spin.CheckAndResetEvents();
        icon.Redraw();
        co_await engine::Delay(1);
    }
}

static engine::Task<> OpenSpin(game::DailySpinIcon& icon) {
    co_await icon.ShowPopup();
}

static engine::Task<> AnnounceSpin() {
    // Lives in the coroutine across both waits, so the same check that showed the popup handles
    // its answer.
    game::DailySpinUnlockPopupCheck check;
    ui::AnyValue answer = co_await check.ShowPopup();
    co_await check.ProcessAfterClosePopup(std::move(answer));
}

void ShowSpin(engine::SceneObject& page) {
    AddStatusOverlay(page);
    game::StatusOverlay::ShowUpFromMainPage(nullptr, &game::HeartManager::Instance());
    auto& icon = *AddTemplate(page, "DailySpinIcon", {0, 320}).Get<game::DailySpinIcon>();
    icon.StartRoutine(KeepSpinUpToDate(icon));
    AddButtonPairs(page, 120,
                   {{"Wheel", [&icon] { icon.StartRoutine(OpenSpin(icon)); }},
                    {"Unlock", [&icon] { icon.StartRoutine(AnnounceSpin()); }}});
}

}  // namespace tools
