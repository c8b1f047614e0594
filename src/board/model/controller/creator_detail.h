#pragma once

#include <string>

namespace board {

class Entity;

// One kind that creators, spreaders or bosses can make, as the game lists them.
struct CreatorDetail {
    std::string name;
    Entity* entity = nullptr;  // the template
    int priority = 0;          // spawn settings are tried from the lowest up
    std::string spriteName;
};

}  // namespace board
