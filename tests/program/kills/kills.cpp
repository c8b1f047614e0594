#include "support/kill_trial.h"

#include <fmt/format.h>

// Kills the game at every moment of each scenario whose name holds the argument. The game's log goes to
// standard error.
int main(int count, char** arguments) {
    size_t kills = 0, findings = 0;
    for (const program::Scenario& scenario : program::Scenarios()) {
        if (count > 1 && scenario.name.find(arguments[1]) == std::string::npos) continue;
        try {
            program::KillTrial trial(scenario);
            fmt::print("{}, {} kills: {}\n", scenario.name, trial.MomentCount(), trial.Outcome());
            for (size_t moment = 0; moment < trial.MomentCount(); ++moment, ++kills) {
                const std::string finding = trial.KillAt(moment);
                if (finding.empty()) continue;
                fmt::print("  FAULT {}\n", finding);
                ++findings;
            }
        } catch (const program::DriveError& error) {
            fmt::print("{}: FAULT {}\n", scenario.name, error.what());
            ++findings;
        }
        std::fflush(stdout);
    }
    fmt::print("{} kills, {} faults\n", kills, findings);
    return findings == 0 && kills > 0 ? 0 : 1;
}
