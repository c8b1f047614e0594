#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/controller/kestrune_random.h"

namespace game {

// Chooses the directions of the line pieces that a play makes: by chance, but never one direction more than
// three times in a row. Each play has its own, which its copies take over.
class LineDirections {
public:
    // The first line piece of the level that teaches them is always vertical.
    static constexpr int TutorialLevelLine = 4;

    // The level counts from 0.
    explicit LineDirections(int levelIndex = 0) : isTutorialLine(levelIndex + 1 == TutorialLevelLine) {}

    board::LineDirection Next(board::KestruneRandom& random);

private:
    bool isTutorialLine;
    board::LineDirection prevLineDirection = board::LineDirection::RANDOM;  // none so far
    int lineCount = 0;                                                      // in a row
};

}  // namespace game
