/*
 * Reads materials from a JSON table and puts them on drawables. LoadList has each row parsed
 * through Fields, which turns colours and masking from text into values, and then appends a
 * material for each of the engine's font materials. ApplyTo leaves masking and tint alone when
 * they are not set.
 */
#include "resources/cache/material.h"

#include "engine/scene/drawing/text_label.h"
#include "resources/cache/read_asset_list.h"

#include <map>
#include <stdexcept>

namespace resources {
namespace {

engine::Masking ReadMasking(const std::string& name) {
    static const std::map<std::string, engine::Masking> choices = {{"none", engine::Masking::None},
                                                                   {"inside", engine::Masking::Inside},
                                                                   {"outside", engine::Masking::Outside}};
    const auto found = choices.find(name);
    if (found == choices.end()) throw std::invalid_argument("there is no masking " + name);
    return found->second;
}

}  // namespace

void Material::Fields(engine::JsonFields& fields) {
    fields.Required("name", name);
    std::string maskingName;
    // Without the field, masking stays empty and ApplyTo does not touch the drawable's own; an
    // unknown name throws.
    if (fields("masking", maskingName) == engine::JsonPresence::Present) masking = ReadMasking(maskingName);
    tint = ReadColor(fields, "tint");
    fields("outlineWidth", outlineWidth);
    outlineColor = ReadColor(fields, "outlineColor");
}

void Material::ApplyTo(engine::Drawable& drawable) const {
    if (masking) drawable.SetMaskedBy(*masking);
    // The drawable's present opacity replaces the alpha of the tint, so tinting does not undo a
    // fade.
    if (tint) drawable.SetTint(tint->WithAlpha(drawable.Opacity()));
    auto* label = dynamic_cast<engine::TextLabel*>(&drawable);
    if (!label || (!font && !outlineWidth && !outlineColor)) return;
    // Works on a copy of the whole style, so what a material cannot say, such as the size,
    // survives SetStyle.
    engine::TextStyle style = label->Style();
    style.material = font;
    style.outlineWidth = outlineWidth.value_or(style.outlineWidth);
    style.outlineColor = outlineColor.value_or(style.outlineColor);
    label->SetStyle(style);
}

std::vector<Material> Material::LoadList() {
    auto materials = ReadAssetList<Material>("MaterialCacheScriptable");
    for (const engine::FontMaterial& font : engine::ReadFontMaterials(engine::Resources::Root())) {
        Material& material = materials.emplace_back();
        material.name = font.name;
        material.font = font;
    }
    return materials;
}

}  // namespace resources
