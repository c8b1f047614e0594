/*
 * Names the JSON fields of fonts and styles and the tables that list them; without its table a
 * list is empty.
 */
#include "resources/cache/text_assets.h"

#include "resources/cache/read_asset_list.h"

namespace resources {

void FontAsset::Fields(engine::JsonFields& fields) {
    fields.Required("name", name);
    fields.Required("font", font);
}

void Style::Fields(engine::JsonFields& fields) {
    fields.Required("name", name);
    fields("font", text.font);
    fields("size", text.size);
    fields("outlineWidth", text.outlineWidth);
    // ReadColor gives nothing when the field is absent, and the colour that the style already
    // holds stays.
    text.outlineColor = ReadColor(fields, "outlineColor").value_or(text.outlineColor);
}

std::vector<FontAsset> FontAsset::LoadList() {
    return ReadAssetList<FontAsset>("FontAssetCacheScriptable");
}

std::vector<Style> Style::LoadList() {
    return ReadAssetList<Style>("StyleCacheScriptable");
}

}  // namespace resources
