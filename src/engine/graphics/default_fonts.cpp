/*
 * Registers three fonts and the emoji file with a FontLibrary. The order of a font's files counts,
 * as the library takes each character from the first file that has it.
 */
#include "engine/graphics/font_library.h"

#include <fmt/format.h>

namespace engine {

void AddDefaultFonts(FontLibrary& fonts) {
    const std::filesystem::path system = "/usr/share/fonts";
    const auto cherryBomb = system / "opentype/cherrybomb/CherryBomb-Regular.otf";
    const auto comfortaa = system / "truetype/comfortaa/Comfortaa-Bold.ttf";  // Cyrillic
    const auto nanum = system / "truetype/nanum/NanumSquareRoundB.ttf";       // Korean
    const auto noto = system / "truetype/noto/NotoSans-Bold.ttf";
    const auto droid = system / "truetype/droid/DroidSansFallbackFull.ttf";  // Chinese and Japanese
    // The files of every font's other scripts.
    std::vector<std::filesystem::path> others;
    for (const char* script :
         {"Thai", "Hebrew", "Arabic", "Devanagari", "Bengali", "Gurmukhi", "Gujarati", "Tamil", "Telugu",
          "Kannada", "Malayalam", "Sinhala", "Lao", "Khmer", "Myanmar", "Georgian", "Armenian", "Ethiopic"})
        others.push_back(system / fmt::format("truetype/noto/NotoSans{}-Bold.ttf", script));
    others.push_back(droid);
    // The shared files go behind the font's own, so they serve only the characters that its own
    // files lack.
    const auto add = [&](const char* name, std::vector<std::filesystem::path> files) {
        files.insert(files.end(), others.begin(), others.end());
        fonts.Add(name, std::move(files));
    };
    add("Display", {cherryBomb, comfortaa, nanum, noto});
    add("Body", {noto, nanum});
    fonts.SetEmojiFile(system / "truetype/noto/NotoColorEmoji.ttf");
    // Bypasses add and so goes without the shared list; of those files it names only droid.
    fonts.Add("System", {system / "truetype/noto/NotoSans-Regular.ttf", nanum, droid});
}

}  // namespace engine
