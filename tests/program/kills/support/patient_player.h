#pragma once

#include "support/driven_game.h"

#include <initializer_list>

namespace program {

// Takes all that he is offered, buys nothing unasked, and waits for everything. What doesn't come about
// throws a DriveError.
class PatientPlayer : public DrivenGame {
public:
    using DrivenGame::DrivenGame;

    // Answers whatever comes until nothing more does. A level that is under way must be about to end.
    void Rest();
    // Each as soon as it can be reached. He doesn't wait for what the last one does.
    void Use(std::initializer_list<std::string_view> buttons);
    // Those that can be reached within a moment.
    void UseIfThere(std::initializer_list<std::string_view> buttons);
    // From the home, until the board waits for the first move.
    void StartLevel();
    void AwaitBoard();
    // They end the level that is under way without playing it.
    void Win();
    void RunOutOfMoves();

    // His answer when he has to choose between two copies of his progress. Empty: he rests before the
    // question.
    std::string copyToTake = "Keep";

private:
    bool Reaches(std::string_view button, double atMostSeconds);
    void Answer(const Sight& sight);
    [[noreturn]] void GiveUpOn(std::string_view what);
};

}  // namespace program
