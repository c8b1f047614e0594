#pragma once

#include "engine/graphics/missing_names.h"
#include "engine/graphics/sprite.h"

#include <filesystem>
#include <string_view>
#include <unordered_map>

namespace engine {

// The game's sprites by name, as listed in sprites.json of the asset folder.
class SpriteLibrary {
public:
    SpriteLibrary() = default;
    explicit SpriteLibrary(const std::filesystem::path& assets) { Load(assets); }

    // Adds the sprites of an asset folder. Throws std::runtime_error with the file and the place when its
    // list can't be read.
    void Load(const std::filesystem::path& assets);
    void Add(SpriteRef sprite);

    // None when there is no such sprite, which the console hears of once.
    SpriteRef Find(std::string_view name) const;
    bool Contains(std::string_view name) const;

    // A picture is read when it is first drawn. This frees those of the sprites that nobody holds any more.
    void UnloadUnused();
    int LoadedCount() const;

private:
    std::unordered_map<std::string, SpriteRef> sprites;
    mutable MissingNames missing{"sprite"};
};

}  // namespace engine
