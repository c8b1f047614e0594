/*
 * Picks each direction from the run of earlier ones, so the result depends on the order of calls.
 */
#include "game/board/match/line_directions.h"

namespace game {

using board::LineDirection;

LineDirection LineDirections::Next(board::KestruneRandom& random) {
    constexpr int mostInARow = 3;

    LineDirection direction;
    if (isTutorialLine) {
        direction = LineDirection::VERTICAL;
    } else if (lineCount >= mostInARow) {
        // After three verticals lineCount is 3, so the fourth is horizontal without a random draw,
        // and the count restarts at 1.
        direction = prevLineDirection == LineDirection::VERTICAL ? LineDirection::HORIZONTAL
                                                                 : LineDirection::VERTICAL;
    } else {
        direction = random.Next(0, 2) == 0 ? LineDirection::VERTICAL : LineDirection::HORIZONTAL;
    }
    isTutorialLine = false;
    // Must compare before prevLineDirection is overwritten.
    lineCount = direction == prevLineDirection ? lineCount + 1 : 1;
    prevLineDirection = direction;
    return direction;
}

}  // namespace game
