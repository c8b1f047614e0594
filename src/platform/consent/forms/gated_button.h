#pragma once

#include "engine/scene/fields.h"
#include "engine/ui/image.h"

#include <string_view>
#include <vector>

namespace platform::consent {

// The picture of a button that works only once the right boxes are ticked. The Button is on the same object.
struct GatedButton {
    // These throw when the template lacks the image, a sprite or the button.
    void ShowClosed(std::string_view operation) const { ShowSprite(0, operation); }
    void SetOpen(bool isOpen, std::string_view operation) const;
    void Describe(engine::Fields& fields) { fields.Add(imageField, image).Add(spritesField, sprites); }

    const char* imageField;
    const char* spritesField;
    engine::Image* image = nullptr;
    std::vector<engine::SpriteRef> sprites{};  // closed, open

private:
    void ShowSprite(size_t index, std::string_view operation) const;
};

}  // namespace platform::consent
