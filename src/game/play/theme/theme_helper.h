#pragma once

#include "game/ui/widgets/theme.h"

#include <string_view>

namespace game {

enum class ThemeType { Normal = 0, Hard = 1, SuperHard = 2 };
constexpr std::string_view EnumNames(ThemeType) {
    return "Normal, Hard, SuperHard";
}

// Gives the screens around a level the look of its difficulty. Levels count from 0. The records are read once
// and last for the run; one that is missing or damaged is reported, and the normal one stands in.
class ThemeHelper {
public:
    static ThemeType GetThemeType(int levelIndex);
    static const Theme& GetTheme(int levelIndex) { return GetThem(GetThemeType(levelIndex)); }
    static const Theme& GetThem(ThemeType type);
};

}  // namespace game
