#pragma once

#include "game/social/race/devad_ovizu_helper.h"

#include <fmt/format.h>

namespace game {

// How the race stands, as its popups say it.
struct DevadOvizuTexts {
    static constexpr const char* NotRanked = "The Race is over!\nKeep playing to join another race!";
    static constexpr const char* SeasonOver = "Devad Ovizu is over!\nSee you next season!";

    static std::string Goal() {
        return fmt::format("Beat {0} levels faster than others\nand get amazing rewards!",
                           DevadOvizuHelper::MaxScore());
    }
    static std::string Ranked(int rank) {
        return "Well Done! You finished " + DevadOvizuHelper::RankToString(rank) +
               "!\nKeep playing to join another race!";
    }
};

}  // namespace game
