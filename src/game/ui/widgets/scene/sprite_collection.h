#pragma once

#include "engine/graphics/sprite.h"

#include <string_view>

namespace game {

// Every sprite of the game is in the scene's library, so that is the collection.
class SpriteCollection {
public:
    // None for an unknown name, which is logged as an error.
    static engine::SpriteRef GetSprite(std::string_view name);
};

}  // namespace game
