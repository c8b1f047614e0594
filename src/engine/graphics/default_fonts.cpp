#include "engine/graphics/font_library.h"

namespace engine {

void AddDefaultFonts(FontLibrary& fonts) {
    const std::filesystem::path system = "/usr/share/fonts";
    const auto cherryBomb = system / "opentype/cherrybomb/CherryBomb-Regular.otf";
    const auto comfortaa = system / "truetype/comfortaa/Comfortaa-Bold.ttf";  // Cyrillic
    const auto nanum = system / "truetype/nanum/NanumSquareRoundB.ttf";       // Korean
    const auto noto = system / "truetype/noto/NotoSans-Bold.ttf";
    const auto droid = system / "truetype/droid/DroidSansFallbackFull.ttf";  // Chinese and Japanese
    const auto thai = system / "truetype/noto/NotoSansThai-Bold.ttf";
    fonts.Add("Display", {cherryBomb, comfortaa, nanum, noto, thai, droid});
    fonts.Add("Body", {noto, nanum, thai, droid});
    fonts.SetEmojiFile(system / "truetype/noto/NotoColorEmoji.ttf");
    fonts.Add("System", {system / "truetype/noto/NotoSans-Regular.ttf", nanum, droid});
}

}  // namespace engine
