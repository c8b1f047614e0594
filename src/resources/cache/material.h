#pragma once

#include "engine/graphics/font_material.h"
#include "engine/scene/drawable.h"
#include "resources/cache/asset_cache.h"

#include <optional>
#include <string>
#include <vector>

namespace resources {

// How something is drawn, under a name that code and data share: a piece inside the board's mask, a text with
// a red outline. What a material does not say stays as it is.
struct Material {
    static constexpr const char* cacheKind = "MATERIAL";
    static std::vector<Material> LoadList();

    std::string name;
    std::optional<engine::Masking> masking;
    std::optional<engine::Color> tint;
    // Of texts. Each of the engine's font materials is a material of the same name.
    std::optional<engine::FontMaterial> font;
    std::optional<float> outlineWidth;
    std::optional<engine::Color> outlineColor;

    void ApplyTo(engine::Drawable& drawable) const;
};

using MaterialCacheHelper = AssetCache<Material>;

}  // namespace resources
