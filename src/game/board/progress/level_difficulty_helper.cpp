/*
 * Answers how hard a level is, and what bonus it brings, from one JSON table for each data set.
 * The tables come through LevelDownloadHelper for the postfixes that DataSetManager lists, either
 * by an explicit load or at the first question, and then stay in memory. A lookup tries the set in
 * force, then MASTER, and ends at NORMAL.
 */
#include "game/board/progress/level_difficulty_helper.h"

#include "engine/core/json/json_value.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/level_download_helper.h"

#include <charconv>
#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

// {"1": 0, "2": 1}
std::map<int, Difficulty> ReadTable(std::string_view text) {
    const auto table = engine::JsonValue::Parse(text);
    if (!table.IsObject()) throw std::invalid_argument("LevelsDifficulty: expected difficulties by level");
    std::map<int, Difficulty> levels;
    for (const auto& [key, value] : table.Members()) {
        int level = 0;
        const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), level);
        // The whole key must be a number: "12" passes, but "12a" stops at the letter and an empty
        // key gives an error. One bad entry throws, which discards the entire table and not just
        // that level.
        const bool isLevel = error == std::errc() && end == key.data() + key.size();
        if (!isLevel || value.Kind() != engine::JsonKind::Integer || value.AsInteger() < 0 ||
            value.AsInteger() > 2) {
            throw std::invalid_argument(
                fmt::format("LevelsDifficulty: \"{}\": {}: expected a level's number and 0, 1 or 2", key,
                            value.ToText()));
        }
        levels[level] = static_cast<Difficulty>(value.AsInteger());
    }
    return levels;
}

}  // namespace

void LevelDifficultyHelper::LoadAllLevelsDifficulty() {
    // Replaces earlier tables, so a second load starts empty. Since the optional is filled before
    // any file is read, finding no tables at all still counts as loaded and does not cause a new
    // attempt at each question.
    Tables& tables = allLevelsDifficulty.emplace();
    for (const std::string& postfix : DataSetManager::Postfixes()) {
        const std::optional<std::string> text = LevelDownloadHelper::LoadLevelsDifficulty(postfix);
        if (!text) continue;
        // The right side is evaluated before the left, so a table that throws leaves no entry
        // under its postfix and lookups pass on to MASTER.
        foundation::Guard("LoadAllLevelsDifficulty of " + postfix,
                          [&] { tables[postfix] = ReadTable(*text); });
    }
}

const LevelDifficultyHelper::Tables& LevelDifficultyHelper::AllLevelsDifficulty() {
    if (!allLevelsDifficulty) LoadAllLevelsDifficulty();
    return *allLevelsDifficulty;
}

Difficulty LevelDifficultyHelper::GetLevelDifficulty(int levelIndex) {
    // The fallback works for each level, not for the whole table: index 4 is looked up as level 5,
    // and if the set's own table lacks 5, MASTER's is asked.
    for (const std::string& postfix :
         {DataSetManager::GetPostfix(), std::string(DataSetManager::MasterSetName)}) {
        const auto table = AllLevelsDifficulty().find(postfix);
        if (table == AllLevelsDifficulty().end()) continue;
        if (const auto level = table->second.find(levelIndex + 1); level != table->second.end())
            return level->second;
    }
    return Difficulty::NORMAL;
}

int LevelDifficultyHelper::GetBonusCountByLevelDifficulty(int levelIndex) {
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
