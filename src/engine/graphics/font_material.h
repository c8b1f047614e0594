#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"

#include <filesystem>
#include <string>
#include <vector>

namespace engine {

// Outline, shadow and weight of a text, under a name that code and templates share. Measures are fractions of
// the font's size, so that one material suits a title and a price tag.
struct FontMaterial {
    std::string name;
    float outline = 0;
    Color outlineColor = black;
    Vec2 shadow;
    Color shadowColor{0, 0, 0, 0.35f};
    bool bold = false;

    friend bool operator==(const FontMaterial&, const FontMaterial&) = default;
};

// The game's table of them, in the asset folder; none without it. Throws std::runtime_error with the file and
// the entry when it can't be read.
std::vector<FontMaterial> ReadFontMaterials(const std::filesystem::path& assets);

}  // namespace engine
