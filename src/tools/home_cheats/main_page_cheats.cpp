/*
 * Pairs the captions of the main page's tester buttons with the commands behind them, and answers
 * changes of the testers' clock. A command is a plain function or comes from a small maker such as
 * AddQuarterHour, which fixes an argument in advance. The managers are asked for when a command
 * runs, not while the list is built. Commands whose result must show on the home end by changing
 * to the main page again.
 */
#include "tools/home_cheats/main_page_cheats.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/daily_gift/daily_gift_manager.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/main_page.h"
#include "game/meta/shop/offers/bundle_data_model_dgu.h"
#include "game/meta/shop/offers/bundle_data_model_hard_level.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/tutorials/page/main_page_tutorial_helper.h"
#include "game/ui/pages/page_utility.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

namespace tools {
namespace {

using engine::FrameLoop;
using game::BoosterData;
using game::BoosterType;
using game::BundleItemManager;
using game::MetaManager;
using game::PiggyBankManager;
using game::VuzezAriroManager;
using game::ZazoviZarerManager;
using game::ZedoZarizManager;
using Command = std::function<void()>;

// Sets only the caption and the command; the other members keep their defaults.
game::DeveloperAction CheatButton(std::string caption, Command run) {
    return {.button = std::move(caption), .run = std::move(run)};
}

// Does nothing while a popup is changing. Otherwise the page change is started first and the
// popups are closed after it.
void GoToLevelEditor() {
    if (ui::PopupManager::IsChanging()) return;
    game::PageUtility::StartChange("EditPage");
    // Only now: on a home that stays, the popup after the closed one would come at once.
    ui::PopupManager::CloseAllImmediate();
}

// From slow motion it first returns to normal speed, and from there it goes to ten times: 0.1, 1,
// 10. At 10 it stays.
void SetFaster() {
    FrameLoop::Current().SetTimeScale(FrameLoop::Current().TimeScale() < 1 ? 1 : 10);
}

// The mirror of SetFaster: 10 goes to 1, and 1 to 0.1, where it stays.
void SetSlower() {
    FrameLoop::Current().SetTimeScale(FrameLoop::Current().TimeScale() > 1 ? 1 : 0.1);
}

// The flag is cleared first so that the tutorial counts as unseen, and once more at the end, so
// that it stays unseen whatever the showing did to the flag. As a task it must be run by someone;
// the button hands it to the application scope.
engine::Task<> ResetTutorialData() {
    using game::page_tutorial::MainPageTutorialHelper;
    MainPageTutorialHelper::SetClearTutorial(false);
    co_await MainPageTutorialHelper::ShowTutorial();
    MainPageTutorialHelper::SetClearTutorial(false);
}

// The reset alone shows nothing, so the toast tells the tester to come back to the main page.
void ResetDailyGiftData() {
    game::DailyGiftManager::ResetAsCheat();
    ui::ToastMessageSystem::Instance().ShowMessage("To Show DailyGiftPopup, RETURN to mainpage");
}

// The booster type is copied into the command, which runs long after this call has returned.
Command AddQuarterHour(BoosterType type) {
    return [type] { BoosterData::AddInfiniteBoosterTime(type, 15); };
}

void ResetDGU() {
    engine::Preferences::Current().DeleteKey(game::BundleDataModel_DGU::LastDGUShowTimeKey);
    engine::Preferences::Current().DeleteKey(game::BundleDataModel_DGU::LastPurchaseKey);
}

void ResetHardLevelBundle() {
    BundleItemManager::HardLevel().ResetCheat();
    BundleItemManager::SuperHardLevel().ResetCheat();
}

// Sets the progress to the goal less what should be missing: with a goal of 30, missing 1 gives 29
// and missing 0 gives 30. The goal is read on the press, so a goal that has changed since the list
// was built is respected.
Command CompleteZazoviZarer(int missing) {
    return [missing] {
        ZazoviZarerManager& event = ZazoviZarerManager::Instance();
        event.SetProgressForCheat(event.GoalCount() - missing);
    };
}

// Steps count from 0 here and from 1 in the captions, so "Step 2 Max - 1" passes 1 and 1. With a
// goal of 50 for that step the progress becomes 49. "Set Max" is the third step with nothing
// missing.
Command CompleteZedoZariz(int stepIndex, int missing) {
    return
        [=] { ZedoZarizManager::Instance().Cheat(ZedoZarizManager::GetStepGoalCount(stepIndex) - missing); };
}

// The home is then built anew from what has changed.
void ShowMainPageAgain() {
    ui::PageManager::Change(game::MainPage::Name);
}

// Turns a manager's method into a command that runs it and then shows the home again. The manager
// is deduced from the method pointer and needs a static Instance(); the method must take nothing
// and return nothing. The step runs before the page change, so that the new page finds its result.
template <typename Manager>
Command ThenMainPage(void (Manager::*step)()) {
    return [step] {
        (Manager::Instance().*step)();
        ShowMainPageAgain();
    };
}

// Written out because ThenMainPage takes a single step and this reset needs two, with the
// reservation before the reset.
void ResetVuzezAriro() {
    VuzezAriroManager::Instance().ReserveReset();
    VuzezAriroManager::Instance().ResetEvent();
    ShowMainPageAgain();
}

}  // namespace

// Builds a new list on each call, and the order here is the order on screen. Nothing is changed in
// the game until a command is run.
std::vector<game::DeveloperAction> MainPageCheats::Actions() {
    return {
        {"E", "레벨에디터로 진입합니다.", "", GoToLevelEditor},
        {"]", "빠르게", "Set Faster", SetFaster},
        {"[", "느리게", "Set Slower", SetSlower},
        CheatButton("Reset & Show Tutorial", [] { foundation::ApplicationScope().Run(ResetTutorialData()); }),
        CheatButton("Reset DailyGift Flag", ResetDailyGiftData),
        CheatButton("Reset Beginner Flag", BundleItemManager::CheatToResetBeginnerFlag),
        CheatButton("Add 15minute infinity ROCKET", AddQuarterHour(BoosterType::ROCKET)),
        CheatButton("Add 15minute infinity FIRECRACKER", AddQuarterHour(BoosterType::FIRECRACKER)),
        CheatButton("Add 15minute infinity BOMB", AddQuarterHour(BoosterType::BOMB)),
        CheatButton("Add 15minute infinity RAINBOW", AddQuarterHour(BoosterType::RAINBOW)),
        CheatButton("Deactivate infinity ready booster", BoosterData::ResetAllInfiniteBooster),
        CheatButton("Dont Give Up - Reset", ResetDGU),
        CheatButton("ZazoviZarer - Set Max", CompleteZazoviZarer(0)),
        CheatButton("ZazoviZarer - Set Max - 1", CompleteZazoviZarer(1)),
        CheatButton("ZazoviZarer - Reset", [] { ZazoviZarerManager::Instance().ResetEvent(); }),
        CheatButton("VuzezAriro - Reset", ResetVuzezAriro),
        CheatButton("VuzezAriro - Set Step Max - 1", ThenMainPage(&VuzezAriroManager::CheatStepMax)),
        CheatButton("VuzezAriro - Set Step Clear", ThenMainPage(&VuzezAriroManager::CheatStepClear)),
        CheatButton("VuzezAriro - Set Step All Clear", ThenMainPage(&VuzezAriroManager::CheatStepAllClear)),
        CheatButton("ZedoZariz - Reset", [] { ZedoZarizManager::Instance().ResetEvent(); }),
        CheatButton("ZedoZariz - Set Step 1 Max - 1", CompleteZedoZariz(0, 1)),
        CheatButton("ZedoZariz - Set Step 2 Max - 1", CompleteZedoZariz(1, 1)),
        CheatButton("ZedoZariz - Set Step 3 Max - 1", CompleteZedoZariz(2, 1)),
        CheatButton("ZedoZariz - Set Max", CompleteZedoZariz(2, 0)),
        CheatButton("Piggy Bank - Set Max", [] { PiggyBankManager::Instance().SetMaxForCheat(); }),
        CheatButton("Piggy Bank - Reset", [] { PiggyBankManager::Instance().Reset(); }),
        CheatButton("Hard Level Bundle - Data Reset", ResetHardLevelBundle),
        CheatButton("Meta - Reset", ThenMainPage(&MetaManager::CheatReset)),
        CheatButton("Meta - Prev Episode", ThenMainPage(&MetaManager::CheatPrevEpisode)),
        CheatButton("Meta - Next Episode", ThenMainPage(&MetaManager::CheatNextEpisode)),
        CheatButton("Meta - Reset Task", ThenMainPage(&MetaManager::CheatResetTask)),
        CheatButton("Meta - Prev Task", ThenMainPage(&MetaManager::CheatPrevTask)),
        CheatButton("Meta - Next Task", ThenMainPage(&MetaManager::ClearTask)),
        CheatButton("Meta - Last Task", ThenMainPage(&MetaManager::CheatLastTask)),
        CheatButton("Meta - All Clear", ThenMainPage(&MetaManager::CheatAllClear)),
    };
}

// A moved clock can carry events past their start or end, so they are checked at once.
void MainPageCheats::OnChangeTime() {
    game::CollectEventController::CheckAndResetEvents();
}

// Does the same as the button that deactivates the infinite boosters, so time added by the
// quarter-hour buttons goes as well.
void MainPageCheats::OnResetTime() {
    BoosterData::ResetAllInfiniteBooster();
}

}  // namespace tools
