/*
 * Plays a Month or the Weeks from the command line, day by day, then prints the diary's findings.
 * The exit code tells the outcome: 0 without findings, 1 with some, 2 for arguments that it can't
 * use.
 */
#include "engine/core/parse_number.h"
#include "life/month.h"
#include "life/weeks.h"

#include <iostream>

using namespace program::life;

namespace {

template <typename Life>
void Live(Life life) {
    for (int day = 0; day < Life::dayCount; ++day)
        life.LiveDay();
    life.End();
}

}  // namespace

// A month in the life of a player, or twelve days of an average one: see docs/driving.md.
int main(int count, char** arguments) {
    // With fewer than two arguments the seed stays empty, and the check below then stops before it
    // touches arguments[2].
    const std::optional<int> seed = count > 2 ? engine::ParseNumber(arguments[1]) : std::nullopt;
    const std::string_view kind = count > 3 ? arguments[3] : "";
    const bool isAverage = kind == "average", isAsleep = kind == "asleep";
    if (!seed || std::filesystem::exists(arguments[2])) {
        std::cerr << "life SEED NEW_FOLDER [asleep|average] [--size WIDTHxHEIGHT] [--notch]\n";
        return 2;
    }
    program::Options screen;
    // The kind may be left out: a third argument that is neither of the two words is already read
    // as the first option.
    const std::vector<std::string> words(arguments + 3 + (isAverage || isAsleep), arguments + count);
    if (const auto mistake = program::ReadOptions(words, program::OptionsOf(screen))) {
        std::cerr << *mistake << '\n';
        return 2;
    }
    const std::filesystem::path folder = arguments[2];
    // Twelve days of plays look alike, and drawing them takes half the time.
    Diary diary(std::cout, isAverage ? std::filesystem::path() : folder / "pictures");
    if (isAverage) {
        Live(Weeks(diary, folder, *seed, screen));
    } else {
        Live(Month(diary, folder, *seed, isAsleep ? Month::Nights::Asleep : Month::Nights::Restart, screen));
    }

    const std::vector<std::string> findings = diary.Findings();
    std::cout << findings.size() << " findings\n";
    for (const std::string& finding : findings)
        std::cout << finding << '\n';
    return findings.empty() ? 0 : 1;
}
