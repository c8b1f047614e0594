#include "engine/graphics/sprite_library.h"

#include "engine/graphics/texture.h"

#include <fstream>
#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {

SpriteRef MakeSprite(std::string name, std::shared_ptr<const Texture> texture, float pixelsPerUnit) {
    const Vec2 size{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    return std::make_shared<Sprite>(
        Sprite{std::move(name), std::move(texture), size / pixelsPerUnit, {}, {0.5f, 0.5f}});
}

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
            sprite->texture = std::make_shared<Texture>(assets / "sprites" / (name + ".png"));
            Add(std::move(sprite));
        }
    } catch (const nlohmann::json::exception& error) {
        throw std::runtime_error(fmt::format("{}: {}", list.string(), error.what()));
    }
}

void SpriteLibrary::Add(SpriteRef sprite) {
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

}  // namespace engine
