#include "game/board/progress/level_difficulty_helper.h"

#include "engine/core/resources.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/settings/simple_json_converter.h"

#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

// {"1": 0, "2": 1}
std::map<int, Difficulty> ReadTable(std::string_view text) {
    const auto levels = foundation::SimpleJsonConverter::Deserialize<std::map<int, Difficulty>>(text);
    for (const auto& [level, difficulty] : levels) {
        if (difficulty < Difficulty::NORMAL || difficulty > Difficulty::SUPER_HARD)
            throw std::invalid_argument(fmt::format("{}: expected 0, 1 or 2", level));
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
