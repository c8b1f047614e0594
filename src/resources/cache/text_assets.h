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
};

// How a text looks, under a name.
struct Style {
    static constexpr const char* cacheKind = "STYLE";
    static std::vector<Style> LoadList();

    std::string name;
    engine::TextStyle text;
};

using FontAssetCacheHelper = AssetCache<FontAsset>;
using StyleCacheHelper = AssetCache<Style>;

}  // namespace resources
