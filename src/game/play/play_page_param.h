#pragma once

#include <string>

namespace game {

// Which level is played, and how. With neither form of a level it is the one that ships with the game.
struct PlayPageParam {
    int levelIndex = 0;            // counts from 0
    std::string levelBytes = {};   // the binary form, which comes first
    std::string levelString = {};  // JSON, as the editor has it
    int seed = -1;                 // the same cubes for the same seed; -1 for fresh ones
    bool fromEdit = false;         // a lost play leads back to the editor
    bool isSolver = false;         // the solver plays: no music, no popups, and analytics hears nothing of it
    float allowedMoveMultiplier = 1;  // for the solver, to one decimal; below 1 it changes nothing
};

}  // namespace game
