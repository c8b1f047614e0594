/*
 * Carries the main page through its life. Before entering, the music, the events, the owed rewards
 * and the tab strip are prepared; once it has entered, the status bar and the overlay come up and
 * the home tab's flow starts. Leaving closes the bar and the overlay first and takes down the
 * strip last.
 */
#include "game/meta/home/main_page.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/debugger.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/episodes/stars/page_overlays.h"
#include "game/meta/home/flow/home_flow_controller.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/main_page_tab_type.h"
#include "game/meta/home/tabs/tab_swiper_main_page.h"
#include "game/ui/status/status_overlay.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/overlay/overlay_manager.h"
#include "ui/popup/popup_manager.h"

#include <exception>

namespace game {

using resources::QJSoundHelper;

// A std::exception from a step of Prepare is logged here and doesn't reach the caller; the steps
// after the one that threw are skipped.
void MainPage::OnWillEnter(const ui::AnyValue&) {
    try {
        Prepare();
    } catch (const std::exception& error) {
        foundation::Debugger::Critical({"play", Name, "OnWillEnter", "Fail OnWillEnter", error.what()});
    }
}

void MainPage::Prepare() {
    if (!QJSoundHelper::IsPlaying(BgmMain)) QJSoundHelper::PlayBGM(BgmMain);
    CollectEventController::CheckAndResetEvents();
    DailySpinManager::Instance().CheckAndResetEvents();
    // What a popup elsewhere has left.
    OwedRewards::GiveAllAtHome();
    mainTab->Initialize(MainPageTabType::Home);
}

void MainPage::OnDidEnter(const ui::AnyValue&) {
    StatusOverlay::ShowUpFromMainPage(this, &HeartManager::Instance());
    ui::OverlayManager::Show(MainPageOverlay::Name);
    homeTab->StartMainSceneFlow();
}

void MainPage::OnWillLeave() {
    // While MetaManager reports a page change the music plays on, and Prepare then finds it
    // playing and doesn't start it over.
    if (!MetaManager::Instance().IsChangeMetaPage()) QJSoundHelper::StopBGM(0, false, 0.5f);
    ui::OverlayManager::Close(MainPageOverlay::Name);
    StatusOverlay::ShowDownFromMainPage();
}

void MainPage::OnDidLeave() {
    mainTab->UnInitialize();
}

void MainPage::OnEscape() {
    // Does nothing while the home flow runs or a popup is open, so that the exit question
    // interrupts neither.
    if (!HomeFlowController::IsInFlow() && !ui::PopupManager::CurrentPopup())
        ui::PopupManager::Show("ExitPopup");
}

void MainPage::GoToShopTab() {
    mainTab->GoToShopTab();
}

void MainPage::Describe(engine::Fields& fields) {
    fields.Add("mainTab", mainTab).Add("homeTab", homeTab).Add("tabsRoot", tabsRoot);
}

}  // namespace game
