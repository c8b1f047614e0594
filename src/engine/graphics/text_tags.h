#pragma once

#include "engine/graphics/color.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What the tags around a piece of text say.
struct TextLook {
    std::optional<Color> color;
    float alpha = 1;
    float size = 0;
    bool bold = false, underlined = false;
    int link = -1;
};

// A text, cut where its tags stood. The pieces point into it.
struct TaggedText {
    struct Piece {
        size_t source;  // where it begins in the text
        std::string_view text;
        TextLook look;
        int sprite = -1;  // in place of a text
    };

    std::vector<Piece> pieces;
    std::vector<std::string> links;  // their ids
};

// `plain` is the look outside all tags. The tags are listed in docs/screens.md.
TaggedText ReadTags(std::string_view text, const TextLook& plain);

}  // namespace engine
