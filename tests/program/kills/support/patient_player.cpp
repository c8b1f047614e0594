/*
 * Plays the game by looking at the screen at short intervals and pressing what is there. Rest is
 * the centre: it lets Answer deal with popups until the game has been calm for a while. Use,
 * UseIfThere and AwaitBoard wait for something particular, and what can't be done without ends in
 * GiveUpOn, which throws.
 */
#include "support/patient_player.h"

#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/play/play_page.h"
#include "game/play/popups/entry/ready_popup.h"
#include "game/ui/pages/page_utility.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace program {
namespace {

constexpr double glance = 0.25;

// Null anywhere but on the play page, which is how the callers tell whether a level is under way.
game::CustomPlayGameController* Board() {
    const auto* const page = ui::PageManager::CurrentPage<game::PlayPage>();
    return page ? page->Controller() : nullptr;
}

bool IsMoving(const Sight& sight) {
    return sight.locked || ui::PopupManager::IsChanging() || game::PageUtility::IsChanging();
}

bool IsAtRest(const Sight& sight) {
    const game::HomeTab* const home = game::HomeTab::Current();
    return sight.popups.empty() && !IsMoving(sight) && !Board() && !(home && home->IsFlowRunning());
}

}  // namespace

void PatientPlayer::Rest() {
    // Calm must last 2 seconds, or 8 glances in a row, as another popup may follow a short pause.
    // One restless glance sets it back to 0.
    constexpr double longest = 120, enough = 2;
    for (double waited = 0, calm = 0; calm < enough; waited += glance) {
        if (waited > longest) GiveUpOn("rest");
        const Sight sight = Look();
        if (copyToTake.empty() && TopPopup().starts_with("DataSyncCon")) return;
        calm = IsAtRest(sight) ? calm + glance : 0;
        if (!sight.popups.empty()) Answer(sight);
        Wait(glance);
    }
}

void PatientPlayer::Answer(const Sight& sight) {
    // The order is the priority: a popup with both Claim and Close is claimed. There is one press
    // per call, because the sight is out of date after it. The test of *label skips an empty
    // copyToTake, which would match a button without text.
    for (const char* const label :
         {"Claim", "Collect", "Confirm", copyToTake.c_str(), "OK", "Close", "Continue", "Quit"}) {
        const auto button = std::ranges::find_if(sight.buttons, [label](const Sight::Button& each) {
            // That one leads to an offer, and back.
            return *label && (each.name == label || each.text == label) && each.name != "ClaimWithTicket";
        });
        if (button == sight.buttons.end()) continue;
        Press(*button);
        return;
    }
    // A lesson leaves one thing to tap, and a chest takes a tap anywhere.
    if (!sight.buttons.empty()) Tap(sight.buttons.back().place);
}

bool PatientPlayer::Reaches(std::string_view button, double atMostSeconds) {
    for (double waited = 0; waited < atMostSeconds; waited += glance) {
        if (Look().FindButton(button) && !ui::PopupManager::IsChanging()) return true;
        Wait(glance);
    }
    return false;
}

void PatientPlayer::Use(std::initializer_list<std::string_view> buttons) {
    for (const std::string_view button : buttons) {
        // Lets the last press take effect, so that a button named twice in a row isn't found
        // before the screen has changed.
        Wait(1);
        if (!Reaches(button, 40)) GiveUpOn(button);
        Press(button);
    }
}

void PatientPlayer::UseIfThere(std::initializer_list<std::string_view> buttons) {
    for (const std::string_view button : buttons) {
        Wait(1);
        // A missing button is no error: after a restart the claim may have been made already.
        if (Reaches(button, 2)) Press(button);
    }
}

void PatientPlayer::StartLevel() {
    game::ReadyPopup::GoToLevel(game::LevelInformer::LevelIndexToPlayThisTime());
    AwaitBoard();
}

void PatientPlayer::AwaitBoard() {
    for (double waited = 0; waited < 30; waited += glance) {
        const Sight sight = Look();
        if (Board() && !sight.popups.empty()) {
            Answer(sight);
        } else if (Board() && !IsMoving(sight) && Board()->CanPlay() &&
                   Board()->GetCurrentStateIndex() == board::GameStateIndex::READY) {
            return;
        }
        Wait(glance);
    }
    GiveUpOn("the board");
}

void PatientPlayer::Win() {
    if (!Board()) GiveUpOn("the board");
    if (!Board() || Board()->GetCurrentStateIndex() != board::GameStateIndex::READY) GiveUpOn("a level");
    Board()->SetAllowedMove(0);
    Board()->PushState(board::GameStateIndex::SUCCESS);
    Wait(glance);
}

// Returns before the game has reacted. Waiting for what follows is left to the caller.
void PatientPlayer::RunOutOfMoves() {
    if (!Board()) GiveUpOn("the board");
    if (!Board()) GiveUpOn("a level");
    Board()->SetAllowedMove(0);
    Board()->PushState(board::GameStateIndex::FAIL);
}

void PatientPlayer::GiveUpOn(std::string_view what) {
    const Sight sight = Look();
    std::vector<std::string> buttons;
    for (const Sight::Button& button : sight.buttons)
        buttons.push_back(button.name);
    throw DriveError(fmt::format("waited in vain for {}, on {} with [{}] and the buttons [{}]", what,
                                 sight.page, fmt::join(sight.popups, ", "), fmt::join(buttons, ", ")));
}

}  // namespace program
