#pragma once

#include "engine/graphics/sprite.h"

namespace engine {

// What shows one sprite at a time, a SpriteDrawer or an Image, for those to whom it makes no difference:
// animations, translations.
class SpriteHolder {
public:
    virtual ~SpriteHolder() = default;
    virtual const SpriteRef& Shown() const = 0;
    // None shows nothing.
    virtual void SetSprite(SpriteRef newSprite) = 0;
};

}  // namespace engine
