#include "engine/core/parse_number.h"
#include "support/household.h"

#include <fmt/format.h>

// Two people with two phones, at random, for whoever changes what decides between two copies of a game.
int main(int count, char** arguments) {
    const auto number = [&](int at) {
        return at < count ? engine::ParseNumber(arguments[at]) : std::nullopt;
    };
    const bool hasClocks = count == 5 && std::string_view(arguments[4]) == "clocks";
    if (!number(1) || !number(2) || count < 4 || (count > 4 && !hasClocks)) {
        fmt::print(stderr, "ledger SEED STEPS NEW_FOLDER [clocks]\n");
        return 2;
    }
    using Clocks = program::ledger::Household::Clocks;
    program::ledger::Household household(*number(1), std::filesystem::absolute(arguments[3]),
                                         hasClocks ? Clocks::Random : Clocks::Right);
    for (int step = 0; step < *number(2); ++step)
        household.Step();
    household.ComeToRest();
    for (const std::string& fault : household.Faults())
        fmt::print("seed {}, {}\n", *number(1), fault);
    return household.Faults().empty() ? 0 : 1;
}
