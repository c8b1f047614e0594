#pragma once

#include "engine/graphics/geometry.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class JsonFields;
}

namespace game::dialogue {

// A row of a script. A game may derive its own.
struct Dialogue {
    void Fields(engine::JsonFields& fields);
    // Throws when the row has no such value.
    const std::string& Value(size_t position) const;

    std::string command;
    std::vector<std::string> values;
    bool isSkipable = false;  // a tap cuts its own animation short
    bool isAutoNext = false;  // the next row doesn't wait for the player
};

// Of values such as "2,6" and "120.5,-300", in whatever language the phone is. Both throw for other texts.
std::vector<int> ParseNumbers(std::string_view value);
engine::Vec2 ParsePosition(std::string_view value);

}  // namespace game::dialogue
