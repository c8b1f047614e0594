/*
 * Runs a household for the given number of steps from a seed, lets it come to rest and prints the
 * faults it has gathered, with the seed before each.
 */
#include "engine/core/parse_number.h"
#include "support/household.h"

#include <fmt/format.h>

namespace {

bool* FindOption(program::ledger::Evening& evening, std::string_view word) {
    if (word == "clocks") return &evening.hasClocks;
    if (word == "hurried") return &evening.isHurried;
    if (word == "backups") return &evening.hasBackups;
    if (word == "setbacks") return &evening.hasSetBacks;
    return nullptr;
}

}  // namespace

// Two people with two phones, at random, for whoever changes what decides between two copies of a game.
int main(int count, char** arguments) {
    const auto number = [&](int at) {
        return at < count ? engine::ParseNumber(arguments[at]) : std::nullopt;
    };
    program::ledger::Evening evening;
    // The count is checked before arguments[3] is read, and a folder that is there already is
    // refused. A seed or a step count of 0 passes, as only the presence of a number is tested.
    bool isKnown = number(1) && number(2) && count >= 4 && !std::filesystem::exists(arguments[3]);
    for (int at = 4; at < count; ++at) {
        bool* const option = FindOption(evening, arguments[at]);
        isKnown &= option != nullptr;
        if (option) *option = true;
    }
    if (!isKnown) {
        fmt::print(stderr, "ledger SEED STEPS NEW_FOLDER [clocks] [hurried] [backups] [setbacks]\n");
        // 2 keeps a wrong call apart from the 1 of a run with faults.
        return 2;
    }
    program::ledger::Household household(*number(1), std::filesystem::absolute(arguments[3]), evening);
    for (int step = 0; step < *number(2); ++step)
        household.Step();
    household.ComeToRest();
    for (const std::string& fault : household.Faults())
        fmt::print("seed {}, {}\n", *number(1), fault);
    return household.Faults().empty() ? 0 : 1;
}
