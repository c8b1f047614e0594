#pragma once

#include "engine/core/tasks/task.h"
#include "engine/graphics/sprite_library.h"

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

namespace resources {

using SpriteAtlas = std::shared_ptr<const engine::SpriteLibrary>;

struct SpriteCacheScriptable {
    std::vector<SpriteAtlas> atlases;
    std::vector<engine::SpriteRef> sprites;
};

// Sprites by name: those that were added one by one, then those of the added atlases in their order, then the
// game's own.
class SpriteCacheHelper {
public:
    // None for an unknown name, which is reported once.
    static engine::SpriteRef Get(std::string_view name);

    // Replaces all that was added by these lists. When a name or an atlas comes twice, nothing changes.
    static void InitializeManually(const std::vector<SpriteCacheScriptable>& lists);
    // Stops at the first name or atlas that is there already; what came before it stays.
    static void AddSpriteCacheScriptable(const SpriteCacheScriptable& list);
    static void RemoveSpriteCacheScriptable(const SpriteCacheScriptable& list);
    static void AddSpriteAtlasDynamically(SpriteAtlas atlas);
    static void RemoveSpriteAtlasDynamically(const SpriteAtlas& atlas);
};

class ResourcesCacheHelper {
public:
    // Reads the lists of all caches. Who wants to hear of the progress (0 to 1) gets a frame between them to
    // show it.
    static engine::Task<> InitializeAsync(std::function<void(float)> progress = {});
};

}  // namespace resources
