#pragma once

#include "engine/graphics/font_material.h"
#include "engine/scene/drawing/drawable.h"
#include "foundation/extensions/enum_alt.h"
#include "resources/cache/asset_cache.h"

#include <optional>
#include <string>
#include <vector>

namespace resources {

// How something is drawn, under a name that code and data share: a piece inside the board's mask, a text with
// a red outline. What a material does not say stays as it is.
struct Material {
    static constexpr const char* cacheKind = "MATERIAL";
    static constexpr const char* setUpHint =
        "MaterialCacheScriptable이 없어서 초기화되지 않았어요. Resources폴더에서 우클릭 > Create > "
        "QorviModule > "
        "ResourceCacheSystem > Create MaterialCacheScriptable 으로 스크립터블오브젝트를 만들고 material를 "
        "등록해주세요.";
    static std::vector<Material> LoadList();

    std::string name;
    std::optional<engine::Masking> masking;
    std::optional<engine::Color> tint;
    // Of texts. Each of the engine's font materials is a material of the same name.
    std::optional<engine::FontMaterial> font;
    std::optional<float> outlineWidth;
    std::optional<engine::Color> outlineColor;

    void ApplyTo(engine::Drawable& drawable) const;
    void Fields(engine::JsonFields& fields);
};

// A material that code names by a constant.
struct MaterialType : foundation::EnumAlt<MaterialType> {
    using EnumAlt::EnumAlt;
    constexpr std::string_view MaterialName() const { return ToString(); }
};

class MaterialCacheHelper : public AssetCache<Material> {
public:
    using AssetCache::Get;
    static const Material* Get(MaterialType type) { return Get(type.MaterialName()); }
    static void AddMaterialCacheScriptable(const List& list) { Add(list); }
    static void RemoveMaterialCacheScriptable(const List& list) { Remove(list); }
};

}  // namespace resources
