#pragma once

#include "engine/graphics/geometry.h"
#include "engine/graphics/missing_names.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Texture;
struct FontMaterial;

// A character's picture in a given font, size and outline width. It lasts as long as the library's revision.
struct Glyph {
    std::shared_ptr<const Texture> texture;
    Rect part;  // of the texture, in pixels
    Rect area;  // where it is drawn, from the pen's position on the base line
};

struct Font {
    std::string_view name;
    float size = 32;
    bool bold = false;
};

// The game's fonts. Each is a list of files: a character comes from the first one that has it, so that a text
// may mix languages. A file is read when a character is first looked for in it.
class FontLibrary {
public:
    FontLibrary();
    FontLibrary(const FontLibrary&) = delete;
    FontLibrary& operator=(const FontLibrary&) = delete;
    ~FontLibrary();

    void Add(std::string name, std::vector<std::filesystem::path> files);
    // A font of coloured pictures, which serves all others.
    void SetEmojiFile(std::filesystem::path file);

    void AddMaterials(const std::vector<FontMaterial>& materials);
    // None when there is no such material, which the console hears of once.
    const FontMaterial* FindMaterial(std::string_view name);

    // None for a blank. A character that no file has is the first file's empty box.
    const Glyph* Find(const Font& font, float outlineWidth, char32_t code);
    // The picture of a whole sign (text_signs.h); none when it is to be written in the font.
    const Glyph* FindEmoji(const Font& font, std::string_view sign);
    // How far the pen moves after the character, with the next one's kerning.
    float Advance(const Font& font, char32_t code, char32_t next);
    // A line's height above and below its base line. Capital letters stand in the middle of it, whatever the
    // font itself says: on buttons one sees every pixel.
    struct LineMetrics {
        float ascent, descent;
    };
    LineMetrics LineOf(const Font& font);

    // Pixels drawn for a design unit, so that texts stay sharp in a large window. Texts that were laid out
    // before are laid out anew when the revision changes.
    void SetDensity(float pixelsPerUnit);
    int Revision() const;

private:
    struct Implementation;
    std::unique_ptr<Implementation> implementation;
};

// The game's own fonts, from the system's packages: "Display" for titles, numbers and buttons, "Body" for the
// rest.
void AddDefaultFonts(FontLibrary& fonts);

}  // namespace engine
