/*
 * Keeps small PNG pictures as base64 text and turns them into textures. The first call for one of
 * the four plain arrows makes DecodedArrows, which decodes all four; later calls share those
 * textures. The remaining signs exist only as text, for callers that decode them with
 * Base64ToTexture.
 */
#include "game/play/touch/arrow_textures.h"

#include "engine/core/encoding/crypto.h"
#include "engine/graphics/texture.h"
#include "foundation/diagnostics/singleton.h"

namespace game {

// Neighbouring literals are joined into one string with nothing between them, so the break may
// fall anywhere in the text. The views are constants built from literals: they are ready before
// other start-up code runs, and they never dangle.
const std::string_view ArrowTextures::UpIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAALUlEQVR42mP4z4APogv8xycNATikEQCLNCpAk8YESNLYAVQaNyDe"
    "aYNaGgsEAK4hLuBsrm+3AAAAAElFTkSuQmCC";
const std::string_view ArrowTextures::RightIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAMElEQVR42mP4z4APogv8JyT9n5D0f0LS/5GlsQMC0v8JSf+nQDex"
    "LifR3+SHORoEAHpxLuABljrgAAAAAElFTkSuQmCC";
const std::string_view ArrowTextures::DownIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAMklEQVR42mP4z4APInMQYKhI4wYM6Pr+o5qBaTCKBdhsRrKdBJcz"
    "oEuiSzOgSmJKo0EADvku4JdqvE8AAAAASUVORK5CYII=";
const std::string_view ArrowTextures::LeftIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAANUlEQVR42oXQsRHAMAzDQO6/NNK4snOA2OkbiWOWe4Exxhhj/D8z"
    "PIzzilccl+ff2Vp2/uQDQqku4CuArDYAAAAASUVORK5CYII=";
// From here on the signs have no method that returns a ready texture. Whoever needs one passes the
// text to Base64ToTexture and should keep the result, because each call decodes again.
const std::string_view ArrowTextures::UpRightIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAARElEQVQY043QwQ4AIAgCUOD//9mOWqiLU+3RcgJrmMcIQ6pe/LXu"
    "9speENY8/I4nRzK/kGOdQR2WWo/X1iYEuOG47c8chyYSHa43uWUAAAAASUVORK5CYII=";
const std::string_view ArrowTextures::UpLeftIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAASklEQVQY04WOyREAIAgDSfrvWR8eCGSQF+OuIWbtwGyM8oizUfyA"
    "7+xgwRHK8AbnmhcDKzgKfG9WgbFQFlJThztP9XVB4pjQCJ+Z388SHZPht+sAAAAASUVORK5CYII=";
const std::string_view ArrowTextures::DownLeftIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAR0lEQVQY052PQRIAMAQDl///WS81RmocmhtLBPwpAsBWaLbBcbsg"
    "eJYTBK/WCy/OtkIwNe9hvcfSTwSrBPdDw3YfGMzVYdEBd48cCe+yKnoAAAAASUVORK5CYII=";
const std::string_view ArrowTextures::DownRightIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAS0lEQVQY04WQSQ4AMAgChf//2R66BG1oPZnMBIkR/8l0BBsCBr8E"
    "aPwtcFmSoo14YpowN8odEbbWrtV4gBX3cg2b5u5/fMGC/eftDIgPHAkqKQcWAAAAAElFTkSuQmCC";
const std::string_view ArrowTextures::XIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAQklEQVQY02NgIAz+/8clxghnMGKRhAiiK0DwGdEFUNkYOlBNYkS3"
    "D9UarA5CiBDQzYRNJ5JCIlyO19/4Qo1AmBMAABk0LgNX5VReAAAAAElFTkSuQmCC";
const std::string_view ArrowTextures::MirrorXIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAT0lEQVQY05WRQQ7AIAgEd+f/f7YHNQWFJuXkMqMSlVKNkTP6LO6d"
    "8QROmNfUd+5MBd8eNdwCHZwCdo9tpE6w12iVMHvEcMLwLFFo5/n5JQ/2mRwTo3nvvwAAAABJRU5ErkJggg==";
const std::string_view ArrowTextures::MirrorYIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAQUlEQVQY042QMQ4AMAgCvf8/2k7GaGmVzQAKmhW415mbBEmnMwXo"
    "tSFA3wwBmuwZHkA7lxhub5KPvcevpeDTt2c4ODoaBlttv7UAAAAASUVORK5CYII=";
const std::string_view ArrowTextures::MirrorXYIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAARUlEQVQY05VQQQ4AIAgC//9nOzW1MBcnBdQJUOBee94iKeWYJKFx"
    "Ljc8YWomONPiNrATkyssuXIHrH9D8J+PDakNmQ+3F1ysI/ikpVSwAAAAAElFTkSuQmCC";
const std::string_view ArrowTextures::RotatedIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAATElEQVQY031QwRYAIAQzr///ZV0Ssjhl02ZESpnVHozGRVVIhQa+"
    "skg0Jw8djq/3avNlWeWiY9rAlA94T3MT7/y/ncUBIF7D1WiCXhscOyALrNnquQAAAABJRU5ErkJggg==";
const std::string_view ArrowTextures::FixedIcon =
    "iVBORw0KGgoAAAANSUhEUgAAAA8AAAAPCAQAAACR313BAAAAN0lEQVQY02NgwAsYEcz//+GCcFEmNNWMOIz5/x+mG8HC0I0OCEhj"
    "cRiKI9GlUJ1Jmd0DKU0AAAB78hALRNYWnwAAAABJRU5ErkJggg==";

namespace {

// Holds the four decoded arrows so that their text is decoded once. The members are made together,
// so a text that cannot be decoded stops the construction of the whole object, whichever arrow was
// asked for.
struct DecodedArrows : foundation::Singleton<DecodedArrows> {
    ArrowTextures::TextureRef upTexture = ArrowTextures::Base64ToTexture(ArrowTextures::UpIcon);
    ArrowTextures::TextureRef rightTexture = ArrowTextures::Base64ToTexture(ArrowTextures::RightIcon);
    ArrowTextures::TextureRef downTexture = ArrowTextures::Base64ToTexture(ArrowTextures::DownIcon);
    ArrowTextures::TextureRef leftTexture = ArrowTextures::Base64ToTexture(ArrowTextures::LeftIcon);
};

}  // namespace

// Hands out a shared pointer, so the callers use one texture, and it lives on for as long as one
// of them keeps it. The same goes for the three methods below.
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

// Decodes in two steps. Text that isn't base64 becomes an empty string, which is no PNG either, so
// both kinds of bad input fail in the same place, in FromPng.
ArrowTextures::TextureRef ArrowTextures::Base64ToTexture(std::string_view text) {
    return engine::Texture::FromPng(engine::FromBase64(text).value_or(""));
}

}  // namespace game
