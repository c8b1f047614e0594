#pragma once

#include <memory>
#include <string_view>

namespace engine {
class Texture;
}

namespace game {

// White arrows of 15 x 15 pixels that need no asset, for tools that draw over the board. Made when first
// used.
class ArrowTextures {
public:
    using TextureRef = std::shared_ptr<const engine::Texture>;

    static TextureRef UpTexture();
    static TextureRef RightTexture();
    static TextureRef DownTexture();
    static TextureRef LeftTexture();
    // Throws when the text holds no PNG.
    static TextureRef Base64ToTexture(std::string_view text);
};

}  // namespace game
