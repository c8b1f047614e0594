#pragma once

#include "engine/graphics/geometry.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

// What the program is told when it starts.
struct Options {
    struct Tap {
        engine::Vec2 position;
        double at = 0;
    };

    bool help = false;
    bool gallery = false;
    std::string galleryPage;
    int level = 0;  // counts from 1; 0 for the one that the player has reached
    int width = 720, height = 1280;
    int seed = -1;  // of the level's cubes; -1 for a fresh one
    // Draws without a window and saves this picture, after so many seconds of the game's time. Several are
    // numbered.
    std::string screenshot;
    std::vector<double> at;
    std::vector<Tap> taps;
};

extern const char* const usage;

// None when an argument is unknown or incomplete.
std::optional<Options> ReadOptions(const std::vector<std::string>& arguments);

}  // namespace game
