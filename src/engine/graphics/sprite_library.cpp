/*
 * Builds sprites from a JSON list and keeps them in a map by name, the last one of a name winning.
 * Loading makes a texture object for each resolution, while lookups hand out shared pointers to
 * the sprites in the map. Those pointers are also the measure of use: a sprite that only the map
 * still holds has its textures unloaded, but can still be found.
 */
#include "engine/graphics/sprite_library.h"

#include "engine/graphics/packed_picture.h"
#include "engine/graphics/texture.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {

void SpriteLibrary::Load(const std::filesystem::path& assets) {
    const std::filesystem::path list = assets / "sprites.json";
    std::ifstream file(list);
    if (!file) throw std::runtime_error(fmt::format("Can't open {}", list.string()));
    try {
        const auto json = nlohmann::json::parse(file);
        for (const auto& [name, entry] : json.at("sprites").items()) {
            auto sprite = std::make_shared<Sprite>();
            sprite->name = name;
            sprite->size = {entry.at("width"), entry.at("height")};
            if (const auto slice = entry.find("slice"); slice != entry.end())
                sprite->slice = {slice->at(0), slice->at(1), slice->at(2), slice->at(3)};
            if (const auto pivot = entry.find("pivot"); pivot != entry.end())
                sprite->pivot = {pivot->at(0), pivot->at(1)};
            // Takes the name by value, since append changes it in place.
            const auto picture = [&](std::string file) {
                return std::make_shared<Texture>(assets / "sprites" / file.append(PackedPicture::extension));
            };
            sprite->texture = picture(name);
            sprite->fineTexture = picture(name + "@2x");
            if (entry.value("enlarged", false)) sprite->finestTexture = picture(name + "@4x");
            Add(std::move(sprite));
        }
    } catch (const nlohmann::json::exception& error) {
        // Sprites added before the faulty entry stay in the library.
        throw std::runtime_error(fmt::format("{}: {}", list.string(), error.what()));
    }
}

void SpriteLibrary::Add(SpriteRef sprite) {
    // Copied out because the sprite is moved from in the next call. Whoever holds a sprite
    // replaced here keeps the old one.
    std::string name = sprite->name;
    sprites.insert_or_assign(std::move(name), std::move(sprite));
}

bool SpriteLibrary::Contains(std::string_view name) const {
    return sprites.contains(std::string(name));
}

SpriteRef SpriteLibrary::Find(std::string_view name) const {
    const auto found = sprites.find(std::string(name));
    if (found != sprites.end()) return found->second;
    missing.Report(name);
    return nullptr;
}

void SpriteLibrary::UnloadUnused() {
    for (const auto& [name, sprite] : sprites) {
        // One is the map's own reference; a second means that someone still holds the sprite.
        if (sprite.use_count() > 1) continue;
        for (const auto& texture : {sprite->texture, sprite->fineTexture, sprite->finestTexture}) {
            if (texture) texture->Unload();
        }
    }
}

// Counts sprites, not textures: one with two resolutions loaded adds 1.
int SpriteLibrary::LoadedCount() const {
    const auto isLoaded = [](const auto& texture) { return texture && texture->IsLoaded(); };
    return static_cast<int>(std::ranges::count_if(sprites, [&](const auto& entry) {
        const Sprite& sprite = *entry.second;
        return isLoaded(sprite.texture) || isLoaded(sprite.fineTexture) || isLoaded(sprite.finestTexture);
    }));
}

}  // namespace engine
