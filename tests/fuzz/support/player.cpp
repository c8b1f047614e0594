/*
 * Plays the game through its screens by looking, choosing a button and looking again. AnswerAll is
 * the core: it repeats Look and Answer until the home page is at rest or a wanted popup is up, and
 * throws a Finding when input stays impossible or the answers have no end. Visit and PlayLevel put
 * it between their clicks, so that what one click brings up is dealt with before the next.
 */
#include "support/player.h"

#include "game/meta/home/home_tab.h"
#include "game/play/play_page.h"
#include "support/targets.h"
#include "ui/page/page_manager.h"

#include <algorithm>
#include <map>

#include <fmt/format.h>

namespace fuzz {
namespace {

using program::Sight;

constexpr double glance = 0.5;

bool IsAtRest(const Sight& sight) {
    const game::HomeTab* const home = game::HomeTab::Current();
    return home && !home->IsFlowRunning() && sight.popups.empty() && !sight.locked && !sight.buttons.empty();
}

}  // namespace

void Player::Click(std::initializer_list<std::string_view> labels) {
    for (const std::string_view label : labels) {
        // Looked at anew for each label, since the tap before may have changed the screen.
        const Sight sight = Look();
        const Sight::Button* const button = sight.FindButton(label);
        if (!button) continue;
        Tap(button->place);
        Wait(0.7);
    }
}

void Player::AnswerAll(std::string_view upToPopup) {
    constexpr int mostAnswers = 60;
    // Only an unbroken stretch without buttons counts: at 0.5 a look, the ninetieth in a row
    // throws.
    constexpr double patience = 45;
    double waited = 0;
    std::map<std::vector<std::string>, int> timesSeen;
    for (int answers = 0; answers < mostAnswers; Wait(glance)) {
        const Sight sight = Look();
        if (IsAtRest(sight)) return;
        if (!sight.popups.empty() && sight.popups.back() == upToPopup && sight.FindButton("Close")) return;
        if (!sight.buttons.empty()) {
            Answer(sight, timesSeen[sight.popups]++);
            ++answers;
            waited = 0;
        } else if ((waited += glance) < patience) {
            // Some screens want a tap anywhere.
            Tap({0, -560});
        } else {
            throw Finding(
                fmt::format("{} with [{}] takes no input", sight.page, fmt::join(sight.popups, ", ")));
        }
    }
    throw Finding(fmt::format("there is no end of [{}] on {}", fmt::join(Look().popups, ", "), Look().page));
}

void Player::Answer(const Sight& sight, int timesSeen) {
    // What he wanted keeps failing.
    if (const Sight::Button* const close = sight.FindButton("Close"); close && timesSeen > 3)
        return Tap(close->place);
    // With all the stars of sixty levels he could build for minutes.
    if (sight.page == "MetaPage" && sight.popups.empty() && timesSeen % 2 == 1) return Key("Escape");
    if (const Sight::Button* const cloudCopy = sight.FindButton("Load")) return Tap(cloudCopy->place);
    // The order is the preference: an offer is taken before its popup is closed.
    for (const char* const name :
         {"Claim", "Collect", "Go", "Confirm", "OK", "Done", "Close", "Continue", "Task"}) {
        const auto button = std::ranges::find(sight.buttons, name, &Sight::Button::name);
        if (button != sight.buttons.end()) return Tap(button->place);
    }
    if (sight.popups.empty()) return sight.page == "MainPage" ? Wait(glance) : Key("Escape");
    // Goes backwards from the last button: of three, 2, 1, 0 and then 2 again. AnswerAll calls
    // this only when there are buttons, or it would divide by zero.
    Tap(sight.buttons[sight.buttons.size() - 1 - timesSeen % sight.buttons.size()].place);
}

void Player::Visit(std::initializer_list<std::string_view> labels) {
    for (const std::string_view label : labels) {
        AnswerAll();
        Click({label});
    }
    AnswerAll();
}

void Player::Scroll() {
    Drag({0, -250}, {0, 250});
    Wait(glance);
}

void Player::PlayLevel(Outcome outcome) {
    Click({"HomeButton", "Play"});
    AnswerAll("ReadyPopup");
    Click({"Play"});
    // An edit may keep the level from starting; then what came instead is answered and the game
    // goes on.
    if (!WaitUntil([] { return ui::PageManager::CurrentPage<game::PlayPage>() != nullptr; }, 3))
        return AnswerAll();
    outcome == Outcome::Win ? WinLevel(program::DuePopups::Keep) : LoseLevel(program::DuePopups::Keep);
    AnswerAll();
}

}  // namespace fuzz
