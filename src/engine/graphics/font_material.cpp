/*
 * Turns the JSON table of text materials into plain FontMaterial values. A derived type lists the
 * JSON fields for the parser, and the reader cuts each parsed entry back down to its base.
 */
#include "engine/graphics/font_material.h"

#include "engine/core/files.h"
#include "engine/core/json/json_record.h"
#include "engine/graphics/color_field.h"

#include <stdexcept>

#include <fmt/format.h>

namespace engine {
namespace {

struct MaterialEntry : FontMaterial {
    void Fields(JsonFields& fields) {
        fields.Required("name", name);
        fields("outline", outline);
        ColorField(fields, "outlineColor", outlineColor);
        fields("shadowX", shadow.x);
        fields("shadowY", shadow.y);
        ColorField(fields, "shadowColor", shadowColor);
        fields("bold", bold);
    }
};

}  // namespace

std::vector<FontMaterial> ReadFontMaterials(const std::filesystem::path& assets) {
    const std::filesystem::path file = assets / "tables" / "FontMaterials.json";
    try {
        // When ReadFile gives no value, an empty list is parsed, so the result is no materials and
        // not an error.
        const auto entries = FromJsonText<std::vector<MaterialEntry>>(ReadFile(file).value_or("[]"));
        // Copies the base part of each entry; MaterialEntry adds no data, so nothing is lost.
        return {entries.begin(), entries.end()};
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
    }
}

}  // namespace engine
