/*
 * Moves a running game between the home and a board by polling its page, popups and locks until a
 * condition holds, and throws when that takes too long. The predicates read the game's own
 * managers, and Await is where they meet the driver's clock. WinLevel and LoseLevel share one
 * path: StartLevel brings a board that is ready, an end state is pushed onto it, and GoHome closes
 * popups until a home tab exists, then settles.
 */
#include "support/home_game.h"

#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/main_page.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/home/tabs/tab_swiper_main_page.h"
#include "game/play/play_page.h"
#include "game/play/popups/entry/ready_popup.h"
#include "game/ui/pages/page_utility.h"
#include "ui/lock/screen_lock.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace program {

namespace {

using board::GameStateIndex;
using ui::PopupManager;

std::vector<std::string> WithCleared(int cleared, std::vector<std::string> arguments) {
    arguments.insert(arguments.end(), {"--cleared", std::to_string(cleared)});
    return arguments;
}

bool TakesTouches() {
    return !game::PageUtility::IsChanging() && !PopupManager::IsChanging() && !ui::ScreenLock::IsLock() &&
           !ui::ScreenMultiLock::IsLock();
}

bool PopupWaitsForPlayer() {
    return PopupManager::CurrentPopup() && TakesTouches();
}

// False while a popup is open, even one still in motion, so Settle goes on waiting until that
// popup is ready to be closed or kept.
bool IsHomeAtRest() {
    const game::HomeTab* const home = game::HomeTab::Current();
    return home && !home->IsFlowRunning() && !PopupManager::CurrentPopup() && TakesTouches();
}

game::CustomPlayGameController* BoardInPlay() {
    const auto* const page = ui::PageManager::CurrentPage<game::PlayPage>();
    return page ? page->Controller() : nullptr;
}

bool BoardWaitsForMove() {
    auto* const board = BoardInPlay();
    return board && board->CanPlay() && board->GetCurrentStateIndex() == GameStateIndex::READY &&
           TakesTouches();
}

}  // namespace

HomeGame::HomeGame(int cleared, DuePopups due, std::vector<std::string> arguments)
    : DrivenGame(WithCleared(cleared, std::move(arguments))) {
    Settle(due);
}

// The sight is taken only after the wait has failed, so the message names the page and popups that
// were in the way.
void HomeGame::Await(const std::function<bool()>& condition, const char* what) {
    if (WaitUntil(condition)) return;
    const Sight sight = Look();
    throw DriveError(fmt::format("waited in vain for {}, on {} with [{}]", what, sight.page,
                                 fmt::join(sight.popups, ", ")));
}

void HomeGame::Settle(DuePopups due) {
    // The condition acts as well as asks: with Close each poll may shut one popup and then returns
    // false, so waiting goes on until the home rests without any. With Keep the first popup that
    // takes touches ends the wait and stays open.
    Await(
        [due] {
            if (!PopupWaitsForPlayer()) return IsHomeAtRest();
            if (due == DuePopups::Close) PopupManager::Close();
            return due == DuePopups::Keep;
        },
        "the home to settle");
    if (due == DuePopups::Keep) return;
    // A tutorial may have led to another tab.
    ui::PageManager::CurrentPage<game::MainPage>()->MainTab().StartGoToTab(game::MainPageTabType::Home,
                                                                           ui::PlayAnim::No);
}

bool HomeGame::Meets(const std::string& popup) {
    // If popups A and B are due and B is wanted, the first round closes A, the next Settle stops
    // at B, and B is left open for the caller.
    for (Settle(DuePopups::Keep); PopupManager::CurrentPopup(); Settle(DuePopups::Keep)) {
        if (TopPopup() == popup) return true;
        PopupManager::Close();
    }
    return false;
}

void HomeGame::StartLevel() {
    // A board that is already there is only waited for, which lets WinLevel and LoseLevel end a
    // level that the test began itself.
    if (!BoardInPlay()) game::ReadyPopup::GoToLevel(game::LevelInformer::LevelIndexToPlayThisTime());
    Await(BoardWaitsForMove, "the level to begin");
}

void HomeGame::WinLevel(DuePopups due) {
    StartLevel();
    // Leaves the bonus time nothing to show.
    BoardInPlay()->SetAllowedMove(0);
    BoardInPlay()->PushState(GameStateIndex::SUCCESS);
    GoHome(due);
}

void HomeGame::LoseLevel(DuePopups due) {
    StartLevel();
    BoardInPlay()->SetAllowedMove(0);
    BoardInPlay()->PushState(GameStateIndex::FAIL);
    GoHome(due);
}

void HomeGame::GoHome(DuePopups due) {
    // The home is asked for before any popup is closed, so a popup that the home itself shows is
    // left to Settle and its due.
    Await(
        [] {
            if (game::HomeTab::Current()) return true;
            if (PopupWaitsForPlayer()) PopupManager::Close();
            return false;
        },
        "the way home");
    Settle(due);
}

}  // namespace program
