#pragma once

#include "engine/graphics/text_layout.h"
#include "resources/cache/asset_cache.h"

#include <string>
#include <vector>

namespace resources {

// A font of the engine's library, under the name that texts and translations use.
struct FontAsset {
    static constexpr const char* cacheKind = "FONT ASSET";
    static std::vector<FontAsset> LoadList();

    std::string name;
    std::string font;

    void Fields(engine::JsonFields& fields);
};

// How a text looks, under a name.
struct Style {
    static constexpr const char* cacheKind = "STYLE";
    static constexpr const char* setUpHint =
        "StyleCacheScriptable이 없어서 초기화되지 않았어요. Resources폴더에서 우클릭 > Create > QorviModule "
        "> "
        "ResourceCacheSystem > Create StyleCacheScriptable 으로 스크립터블오브젝트를 만들고 style를 "
        "등록해주세요.";
    static std::vector<Style> LoadList();

    std::string name;
    engine::TextStyle text;

    void Fields(engine::JsonFields& fields);
};

class FontAssetCacheHelper : public AssetCache<FontAsset> {
public:
    // Unlike the other caches' it only adds, each list by itself.
    static void InitializeManually(const std::vector<List>& lists) {
        for (const List& list : lists)
            Add(list);
    }
    static void AddFontAssetCacheScriptable(const List& list) { Add(list); }
    static void RemoveFontAssetCacheScriptable(const List& list) { Remove(list); }
};

using StyleCacheHelper = AssetCache<Style>;

}  // namespace resources
