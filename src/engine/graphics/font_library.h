#pragma once

#include "engine/graphics/geometry.h"
#include "engine/graphics/missing_names.h"

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Texture;

// A character's picture in a given font, size and outline width. It lasts as long as the library's revision.
struct Glyph {
    std::shared_ptr<const Texture> texture;
    Rect part;  // of the texture, in pixels
    Rect area;  // where it is drawn, from the pen's position on the base line
};

// The game's fonts. Each is a list of files: a character comes from the first one that has it, so that a text
// may mix languages.
class FontLibrary {
public:
    FontLibrary();
    FontLibrary(const FontLibrary&) = delete;
    FontLibrary& operator=(const FontLibrary&) = delete;
    ~FontLibrary();

    void Add(std::string name, std::vector<std::filesystem::path> files);

    // None for a blank, and for a character that no file has.
    const Glyph* Find(std::string_view font, float size, float outlineWidth, char32_t code);
    // How far the pen moves after the character, with the next one's kerning.
    float Advance(std::string_view font, float size, char32_t code, char32_t next);
    // A line's height above and below its base line. Capital letters stand in the middle of it, whatever the
    // font itself says: on buttons one sees every pixel.
    struct LineMetrics {
        float ascent, descent;
    };
    LineMetrics LineOf(std::string_view font, float size);

    // Pixels drawn for a design unit, so that texts stay sharp in a large window. Texts that were laid out
    // before are laid out anew when the revision changes.
    void SetDensity(float pixelsPerUnit);
    int Revision() const;

private:
    struct Implementation;
    std::unique_ptr<Implementation> implementation;
};

// The game's own fonts, from the system's packages: "Display" for titles, numbers and buttons, "Body" for the
// rest. "System" is the phone's.
void AddDefaultFonts(FontLibrary& fonts);

}  // namespace engine
