#pragma once

#include "board/model/rules/mission.h"

#include <string_view>
#include <vector>

namespace board {
class ScoreGlobalSetting;
}

namespace game {

enum class GameEndReason { WIN = 0, MOVE = 1, TIME_BOMB = 2, CANCEL = 3 };
constexpr std::string_view EnumNames(GameEndReason) {
    return "WIN, MOVE, TIME_BOMB, CANCEL";
}

// How a play ended, or stood when the player left it.
struct GameEndResult {
    int levelIndex = 0;
    int score = 0;
    const board::ScoreGlobalSetting* scoreGlobalSetting = nullptr;
    std::vector<board::Mission*> missions;
    GameEndReason endReason = GameEndReason::CANCEL;
    bool isForced = false;  // by a tool, by leaving, or because no move was possible any more
    int remainMove = 0;
    int retryCount = 0;

    // The stars, up to 3: the place of the last threshold that the score reaches. A failure value for a level
    // without three thresholds, which is reported.
    int CalculateGrade() const;
};

}  // namespace game
