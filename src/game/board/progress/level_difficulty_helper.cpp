#include "game/board/progress/level_difficulty_helper.h"

#include "engine/core/resources.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/settings/simple_json_converter.h"

#include <charconv>
#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

// {"1": 0, "2": 1}
std::map<int, Difficulty> ReadTable(std::string_view text) {
    nlohmann::json table;
    foundation::SimpleJsonConverter::Read(text, table);
    if (!table.is_object()) throw std::invalid_argument("LevelsDifficulty: expected difficulties by level");
    std::map<int, Difficulty> levels;
    for (const auto& [key, value] : table.items()) {
        int level = 0;
        const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), level);
        const bool isLevel = error == std::errc() && end == key.data() + key.size();
        if (!isLevel || !value.is_number_integer() || value < 0 || value > 2) {
            throw std::invalid_argument(fmt::format(
                "LevelsDifficulty: \"{}\": {}: expected a level's number and 0, 1 or 2", key, value.dump()));
        }
        levels[level] = static_cast<Difficulty>(value.get<int>());
    }
    return levels;
}

}  // namespace

LevelDifficultyHelper::LevelDifficultyHelper() {
    foundation::Guard("LoadAllLevelsDifficulty", [&] {
        const std::optional<std::string> text = engine::Resources::LoadText("LevelsDifficulty");
        if (text) levels = ReadTable(*text);
    });
}

Difficulty LevelDifficultyHelper::GetLevelDifficulty(int levelIndex) const {
    const auto found = levels.find(levelIndex + 1);
    return found == levels.end() ? Difficulty::NORMAL : found->second;
}

int LevelDifficultyHelper::GetBonusCountByLevelDifficulty(int levelIndex) const {
    switch (GetLevelDifficulty(levelIndex)) {
        case Difficulty::HARD:
            return 100;
        case Difficulty::SUPER_HARD:
            return 200;
        default:
            return 20;
    }
}

}  // namespace game
