/*
 * Leads from a level to its look: the level's difficulty gives a ThemeType, and that is the key to
 * a record in a map filled when the singleton is made.
 */
#include "game/play/theme/theme_helper.h"

#include "engine/core/enum_names.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/level_difficulty_helper.h"

#include <map>

#include <fmt/format.h>

namespace game {
namespace {

struct LoadedThemes : foundation::Singleton<LoadedThemes> {
    LoadedThemes() {
        for (const ThemeType type : {ThemeType::Normal, ThemeType::Hard, ThemeType::SuperHard}) {
            // A record that didn't load stays out of the map, which is how GetThem notices it.
            if (std::optional<Theme> theme = Theme::Load(engine::EnumName(type)))
                themes[type] = std::move(*theme);
        }
    }

    std::map<ThemeType, Theme> themes;
};

}  // namespace

ThemeType ThemeHelper::GetThemeType(int levelIndex) {
    const Difficulty difficulty = LevelDifficultyHelper::Instance().GetLevelDifficulty(levelIndex);
    switch (difficulty) {
        case Difficulty::NORMAL:
            return ThemeType::Normal;
        case Difficulty::HARD:
            return ThemeType::Hard;
        case Difficulty::SUPER_HARD:
            return ThemeType::SuperHard;
    }
    // Reached only by a value outside the enumeration, as each case above returns. The message
    // counts levels from 1.
    foundation::Debugger::Warning(
        fmt::format("level {} has the unknown difficulty {}", levelIndex + 1, static_cast<int>(difficulty)));
    return ThemeType::Normal;
}

const Theme& ThemeHelper::GetThem(ThemeType type) {
    std::map<ThemeType, Theme>& themes = LoadedThemes::Instance().themes;
    if (const auto found = themes.find(type); found != themes.end()) return found->second;
    foundation::Debugger::Error("Unknown Theme!!");
    // If the normal record is missing too, this adds an empty one, so the returned reference still
    // has something to refer to.
    return themes[ThemeType::Normal];
}

}  // namespace game
