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

// A month in the life of a player, or three weeks of an average one: see docs/driving.md.
int main(int count, char** arguments) {
    const std::optional<int> seed = count > 2 ? engine::ParseNumber(arguments[1]) : std::nullopt;
    const std::string_view kind = count > 3 ? arguments[3] : "";
    const bool isKnown = kind.empty() || kind == "asleep" || kind == "average";
    if (!seed || std::filesystem::exists(arguments[2]) || count > 4 || !isKnown) {
        std::cerr << "life SEED NEW_FOLDER [asleep|average]\n";
        return 2;
    }
    const std::filesystem::path folder = arguments[2];
    Diary diary(std::cout, folder / "pictures");
    if (kind == "average") {
        Live(Weeks(diary, folder, *seed));
    } else {
        Live(Month(diary, folder, *seed, kind == "asleep" ? Month::Nights::Asleep : Month::Nights::Restart));
    }

    const std::vector<std::string> findings = diary.Findings();
    std::cout << findings.size() << " findings\n";
    for (const std::string& finding : findings)
        std::cout << finding << '\n';
    return findings.empty() ? 0 : 1;
}
