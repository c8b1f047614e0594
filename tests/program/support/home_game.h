#pragma once

#include "support/driven_game.h"

#include <string>
#include <vector>

namespace program {

// What becomes of the popups that the home shows by itself.
enum class DuePopups {
    Close,  // without an answer, so a gift stays due
    Keep,   // the wait ends when the first one is open
};

// A player between two levels. What doesn't come about throws, and so fails the test.
//
//     HomeGame game(12);
//     game.WinLevel(DuePopups::Keep);
//     EXPECT_THAT(game.Look().popups, ElementsAre("DailyGiftPopup"));
class HomeGame : public DrivenGame {
public:
    // At the settled home, with that many levels cleared, at least one. The arguments are DrivenGame's.
    explicit HomeGame(int cleared, DuePopups due = DuePopups::Close, std::vector<std::string> arguments = {});

    // Until the main page has shown all that it had to, and takes touches.
    void Settle(DuePopups due = DuePopups::Close);
    // Closes what is due before it. False when the home comes to rest without that popup.
    bool Meets(const std::string& popup);
    // From the settled home, until the next level waits for its first move.
    void StartLevel();
    // The level that is under way, or else the next one, ends without being played: the page hears of it as
    // of any other end. Its popups are declined, and the home settles.
    void WinLevel(DuePopups due = DuePopups::Close);
    void LoseLevel(DuePopups due = DuePopups::Close);
    // From a level that has ended, in the same way.
    void GoHome(DuePopups due = DuePopups::Close);

protected:
    // As he is stored, and wherever the game opens.
    HomeGame(const std::vector<std::string>& arguments, const Preparation& prepare)
        : DrivenGame(arguments, prepare) {}

private:
    void Await(const std::function<bool()>& condition, const char* what);
};

}  // namespace program
