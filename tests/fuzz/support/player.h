#pragma once

#include "backend/backend.h"
#include "engine/core/tasks/task.h"
#include "foundation/diagnostics/application_scope.h"
#include "support/home_game.h"

namespace fuzz {

// Goes on with whatever the game shows, since after an edit nothing need be where it was. He takes what he is
// offered, and spends nothing.
class Player : public program::HomeGame {
public:
    enum class Outcome { Win, Lose };

    Player(const std::vector<std::string>& arguments, const Preparation& prepare)
        : HomeGame(arguments, prepare) {}

    backend::Backend& Servers() { return Running().Servers(); }

    // Those that are there, one after the other.
    void Click(std::initializer_list<std::string_view> labels);
    // Until the main page is at rest, or that popup waits. Throws a Finding when that never comes.
    void AnswerAll(std::string_view upToPopup = "");
    // Each with what it leads to.
    void Visit(std::initializer_list<std::string_view> labels);
    void Scroll();
    void PlayLevel(Outcome outcome);
    // For what no screen calls. Its failure is logged.
    template <typename T>
    void Call(engine::Task<T> task) {
        foundation::ApplicationScope().Run(std::move(task));
        Wait(0.3);
    }

private:
    void Answer(const program::Sight& sight, int timesSeen);
};

}  // namespace fuzz
