/*
 * Makes a sprite of a bundled PNG and names it by its whole path.
 */
#pragma once

#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"
#include "resources/bundles/bundled_asset.h"

namespace resources {

// Lets AssetBundleHelper::LoadAsset give sprites.
template <>
struct BundledAsset<engine::SpriteRef> {
    static std::optional<engine::SpriteRef> Read(std::string_view path, std::string bytes) {
        // The case of the ending counts: "icon.PNG" gives nothing.
        if (!path.ends_with(".png")) return std::nullopt;
        return engine::MakeSprite(std::string(path), engine::Texture::FromPng(bytes));
    }
};

}  // namespace resources
