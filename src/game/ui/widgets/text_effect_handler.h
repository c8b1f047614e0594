/*
 * Shows a text as a sprite that is looked up by name in the cache; fitting the image to the
 * sprite's size is a separate call.
 */
#pragma once

#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "resources/cache/sprite_cache_helper.h"

namespace game {

// A text that is drawn as a picture.
class TextEffectHandler final : public engine::Component {
public:
    void SetSpriteName(std::string_view name) {
        textImage->SetSprite(resources::SpriteCacheHelper::Get(name));
    }
    void SetNativeSize() { textImage->UseSpriteSize(); }

    void Describe(engine::Fields& fields) override { fields.Add("textImage", textImage); }

private:
    // Filled in through Describe; both setters need it.
    engine::Image* textImage = nullptr;
};

}  // namespace game
