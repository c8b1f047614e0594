#pragma once

#include <memory>
#include <string_view>

namespace engine {
class Texture;
}

namespace game {

// White signs of 15 x 15 pixels that need no asset, for tools that draw over the board. The textures are made
// when first used.
class ArrowTextures {
public:
    using TextureRef = std::shared_ptr<const engine::Texture>;

    // For Base64ToTexture.
    static const std::string_view UpIcon, RightIcon, DownIcon, LeftIcon;
    static const std::string_view UpRightIcon, UpLeftIcon, DownLeftIcon, DownRightIcon;
    static const std::string_view XIcon, MirrorXIcon, MirrorYIcon, MirrorXYIcon, RotatedIcon, FixedIcon;

    static TextureRef UpTexture();
    static TextureRef RightTexture();
    static TextureRef DownTexture();
    static TextureRef LeftTexture();
    // Throws when the text holds no PNG.
    static TextureRef Base64ToTexture(std::string_view text);
};

}  // namespace game
