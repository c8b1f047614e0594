#include "game/play/touch/arrow_textures.h"

#include "engine/core/encoding/crypto.h"
#include "engine/graphics/texture.h"
#include "foundation/diagnostics/singleton.h"

namespace game {
namespace {

struct DecodedArrows : foundation::Singleton<DecodedArrows> {
    ArrowTextures::TextureRef upTexture = ArrowTextures::Base64ToTexture(
        "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAALUlEQVR42mP4z4APogv8xycNATikEQCLNCpAk8YE"
        "SNLYAVQaNyDeaYNaGgsEAK4hLuBsrm+3AAAAAElFTkSuQmCC");
    ArrowTextures::TextureRef rightTexture = ArrowTextures::Base64ToTexture(
        "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAMElEQVR42mP4z4APogv8JyT9n5D0f0LS/5GlsQMC"
        "0v8JSf+nQDexLifR3+SHORoEAHpxLuABljrgAAAAAElFTkSuQmCC");
    ArrowTextures::TextureRef downTexture = ArrowTextures::Base64ToTexture(
        "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAMklEQVR42mP4z4APInMQYKhI4wYM6Pr+o5qBaTCK"
        "BdhsRrKdBJczoEuiSzOgSmJKo0EADvku4JdqvE8AAAAASUVORK5CYII=");
    ArrowTextures::TextureRef leftTexture = ArrowTextures::Base64ToTexture(
        "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAANUlEQVR42oXQsRHAMAzDQO6/NNK4snOA2OkbiWOW"
        "e4Exxhhj/D8zPIzzilccl+ff2Vp2/uQDQqku4CuArDYAAAAASUVORK5CYII=");
};

}  // namespace

ArrowTextures::TextureRef ArrowTextures::UpTexture() {
    return DecodedArrows::Instance().upTexture;
}

ArrowTextures::TextureRef ArrowTextures::RightTexture() {
    return DecodedArrows::Instance().rightTexture;
}

ArrowTextures::TextureRef ArrowTextures::DownTexture() {
    return DecodedArrows::Instance().downTexture;
}

ArrowTextures::TextureRef ArrowTextures::LeftTexture() {
    return DecodedArrows::Instance().leftTexture;
}

ArrowTextures::TextureRef ArrowTextures::Base64ToTexture(std::string_view text) {
    return engine::Texture::FromPng(engine::FromBase64(text).value_or(""));
}

}  // namespace game
