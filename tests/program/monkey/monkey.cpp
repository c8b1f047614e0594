/*
 * Runs the monkey for the requested steps, printing new findings after each, and sums up
 * complaints, visits and kills at the end. The exit code is 0 without findings, 1 with some and 2
 * for wrong arguments.
 */
#include "support/monkey.h"

#include "engine/core/parse_number.h"
#include "game/board/progress/player_info.h"

#include <fmt/format.h>

// A long run of the monkey, for whoever hunts faults. The game's log goes to standard error.
int main(int count, char** arguments) {
    // Empty for a missing argument too, so one check covers both mistakes.
    const auto number = [&](int at) {
        return at < count ? engine::ParseNumber(arguments[at]) : std::nullopt;
    };
    if (!number(1) || !number(2) || !number(3)) {
        fmt::print(stderr, "monkey SEED CLEARED_LEVELS STEPS [outages]\n");
        return 2;
    }
    // A fourth argument turns the outages on, whatever it says.
    program::Monkey monkey({.seed = *number(1), .cleared = *number(2), .hasOutages = count > 4});
    for (int step = 0; step < *number(3); ++step) {
        const size_t known = monkey.Findings().size();
        monkey.Step();
        for (size_t i = known; i < monkey.Findings().size(); ++i)
            fmt::print("step {}: {}\n", step, monkey.Findings()[i]);
        // Keeps the findings so far readable even if the next step crashes.
        std::fflush(stdout);
    }
    for (const auto& [text, times] : monkey.Complaints())
        fmt::print("{:6} {}\n", times, text);
    for (const auto& [screen, steps] : monkey.Visits())
        fmt::print("{} {}, ", screen, steps);
    fmt::print("\n{} kills, {} levels cleared\n", monkey.Kills(),
               game::PlayerInfo::HighestClearedLevelIndex());
    return monkey.Findings().empty() ? 0 : 1;
}
