#pragma once

#include "engine/core/json/json_record.h"
#include "engine/graphics/color.h"

namespace engine {

// For the Fields of a record that is only read: a colour as ParseColor takes it.
inline void ColorField(JsonFields& fields, std::string_view member, Color& color) {
    std::string text;
    if (fields(member, text) != JsonPresence::Present) return;
    const auto parsed = ParseColor(text);
    if (!parsed) fields.Fail(member, "it is no colour");
    color = *parsed;
}

}  // namespace engine
