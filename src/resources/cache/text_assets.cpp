#include "resources/cache/text_assets.h"

#include "resources/cache/read_asset_list.h"

namespace resources {

static void from_json(const nlohmann::json& json, FontAsset& asset) {
    json.at("name").get_to(asset.name);
    json.at("font").get_to(asset.font);
}

static void from_json(const nlohmann::json& json, Style& style) {
    json.at("name").get_to(style.name);
    style.text.font = json.value("font", style.text.font);
    style.text.size = json.value("size", style.text.size);
    style.text.outlineWidth = json.value("outlineWidth", style.text.outlineWidth);
    if (json.contains("outlineColor")) style.text.outlineColor = ReadColor(json["outlineColor"]);
}

std::vector<FontAsset> FontAsset::LoadList() {
    return ReadAssetList<FontAsset>("FontAssetCacheScriptable");
}

std::vector<Style> Style::LoadList() {
    return ReadAssetList<Style>("StyleCacheScriptable");
}

}  // namespace resources
