/*
 * Turns a play's score into a grade of 0 to 3 stars by comparing it with the score thresholds of
 * its level.
 */
#include "game/board/progress/game_end_result.h"

#include "board/level/model/global_settings.h"
#include "foundation/diagnostics/guard.h"

#include <stdexcept>

namespace game {

int GameEndResult::CalculateGrade() const {
    return foundation::Guard("CalculateGrade", [&] {
        if (!scoreGlobalSetting) throw std::logic_error("the level has no score setting");
        const std::vector<int> thresholds = scoreGlobalSetting->Scores();
        if (thresholds.size() < 3) throw std::logic_error("the level has fewer than three star thresholds");
        int grade = 0;
        // With thresholds 100, 200 and 300, a score of 250 ends at 2; a score equal to a threshold
        // reaches it.
        for (int star = 1; star <= 3; ++star) {
            if (score >= thresholds[static_cast<size_t>(star - 1)]) grade = star;
        }
        return grade;
    });
}

}  // namespace game
