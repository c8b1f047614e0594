#pragma once

#include "engine/core/listeners.h"
#include "engine/core/random.h"
#include "engine/core/temporary_folder.h"
#include "support/driven_game.h"

#include <deque>
#include <map>
#include <mutex>
#include <optional>

namespace program {

// Plays the player's program at random: taps, drags, keys, absences, and now and then a kill. The same plan
// gives the same run.
class Monkey {
public:
    struct Plan {
        int seed = 1;
        int cleared = 0;  // levels, at the start
        // The network and the servers fail at times.
        bool hasOutages = false;
    };

    explicit Monkey(Plan plan);

    void Step();

    // A screen that took no input or didn't say that it loads, a popup that couldn't be left, or something
    // earned that a kill took; each with the steps before it.
    const std::vector<std::string>& Findings() const { return findings; }
    // How often each warning or error came, its numbers left out.
    std::map<std::string, int> Complaints() const;
    // How many steps each page and popup got.
    const std::map<std::string, int>& Visits() const { return visits; }
    int Kills() const { return kills; }
    DrivenGame& Game() { return *game; }

private:
    bool OneIn(int times) { return random.Next(0, times) == 0; }
    engine::Vec2 AnyPlace();
    void Note(std::string step);
    void Report(const std::string& finding);
    void Start(std::vector<std::string> arguments);
    void Act(const Sight& sight);
    void Touch(const Sight& sight);
    void StayAway();
    // The phone draws fewer frames from now on, or hangs.
    void Stutter();
    void ChangeTheWeather();
    void Restart();
    void Kill();
    void CheckForInput(const Sight& sight);
    // Only an animation may hold the screen without a word.
    void WatchLock(const Sight& sight);
    // By whatever it offers, as a player does who wants to be rid of it.
    void LeavePopup(const std::string& popup);
    void TryToLeave(const Sight& sight);
    void ReportAndKill(const std::string& finding);

    Plan plan;
    engine::Random random;
    engine::TemporaryFolder folder;
    std::deque<std::string> lastSteps;
    std::vector<std::string> findings;
    std::map<std::string, int> visits, complaints;
    mutable std::mutex complaining;
    int kills = 0;
    engine::Subscription listening;
    std::optional<DrivenGame> game;
    engine::Subscription quitting;
    bool hasQuit = false;
    double lastExplained = 0;  // when the screen was free, or said that it loads
    std::string lastScreen;
};

}  // namespace program
