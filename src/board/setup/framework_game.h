#pragma once

#include "board/setup/plain_game.h"

#include <map>

namespace board {

// A game of all that the framework has: every kind, setting, step and check. No player sees it; tools and
// tests play on it the kinds that no game uses.
class FrameworkGame : public PlainGame {
public:
    FrameworkGame();

private:
    // The order of the steps between two turns. Those of one place run in the order in which they were added.
    enum class StepPlace { Booster, Blockers, Paths, Panels, Boss, Countdown, Camera, Shuffle };

    // Each adds its templates, its steps, its merges and its entries in the lists of what is made during a
    // play.
    void AddBlockers();
    void AddLocks();
    void AddRectBlockers();
    void AddSpecials();
    void AddPaths();
    void AddPanels();
    // After them: settings are made from those lists.
    void AddGlobalSettings();
    void AddVerifiers();

    template <typename Step, typename... Arguments>
    void AddStep(StepPlace place, Arguments... arguments) {
        steps.emplace(place, [=] { return std::make_unique<Step>(arguments...); });
    }

    std::multimap<StepPlace, std::function<std::unique_ptr<AfterMatchStep>()>> steps;
};

}  // namespace board
