#include "engine/core/parse_number.h"
#include "life/month.h"

#include <iostream>

// A month in the life of a player: see docs/driving.md.
int main(int count, char** arguments) {
    using namespace program::life;
    const std::optional<int> seed = count > 2 ? engine::ParseNumber(arguments[1]) : std::nullopt;
    const bool sleeps = count > 3 && arguments[3] == std::string_view("asleep");
    if (!seed || std::filesystem::exists(arguments[2])) {
        std::cerr << "life SEED NEW_FOLDER [asleep] [--size WIDTHxHEIGHT] [--notch]\n";
        return 2;
    }
    program::Options screen;
    const std::vector<std::string> words(arguments + 3 + sleeps, arguments + count);
    if (const auto mistake = program::ReadOptions(words, program::OptionsOf(screen))) {
        std::cerr << *mistake << '\n';
        return 2;
    }
    const std::filesystem::path folder = arguments[2];
    Diary diary(std::cout, folder / "pictures");
    Month month(diary, folder, *seed, sleeps ? Month::Nights::Asleep : Month::Nights::Restart, screen);
    for (int day = 0; day < Month::dayCount; ++day)
        month.LiveDay();
    month.End();

    const std::vector<std::string> findings = diary.Findings();
    std::cout << findings.size() << " findings\n";
    for (const std::string& finding : findings)
        std::cout << finding << '\n';
    return findings.empty() ? 0 : 1;
}
