/*
 * Finds sprites by name among those added while running and those of the current scene, and fills
 * the material and style caches at the start. What is added lives in one shared cache, which Get
 * searches in a fixed order. Everything that adds runs inside a guard and throws on a duplicate.
 */
#include "resources/cache/sprite_cache_helper.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "resources/cache/material.h"
#include "resources/cache/text_assets.h"

#include <algorithm>
#include <map>
#include <set>
#include <stdexcept>

namespace resources {

using namespace engine;
using foundation::CodeFamily;
using foundation::Guard;

namespace {

// Kept apart from Cache so that a full replacement can be built aside and then assigned without
// touching the names in `missing`.
struct AddedSprites {
    void AddAtlas(SpriteAtlas atlas) {
        // Compares pointers, not contents: two libraries with the same sprites count as two
        // atlases.
        if (std::ranges::find(atlases, atlas) != atlases.end())
            throw std::invalid_argument("the sprite atlas was added before");
        atlases.push_back(std::move(atlas));
    }
    void AddList(const SpriteCacheScriptable& list) {
        for (const SpriteRef& sprite : list.sprites) {
            // The sprite must not be null, as its name is the key. On a duplicate the first one
            // stays in the map.
            if (!sprites.emplace(sprite->name, sprite).second)
                throw std::invalid_argument("There are two sprites " + sprite->name);
        }
        for (const SpriteAtlas& atlas : list.atlases)
            AddAtlas(atlas);
    }

    // The transparent comparison lets Get search with a string_view without building a string.
    std::map<std::string, SpriteRef, std::less<>> sprites;
    std::vector<SpriteAtlas> atlases;
};

struct Cache : AddedSprites, foundation::Singleton<Cache> {
    std::set<std::string, std::less<>> missing;
};

}  // namespace

SpriteRef SpriteCacheHelper::Get(std::string_view name) {
    Cache& cache = Cache::Instance();
    const auto found = cache.sprites.find(name);
    if (found != cache.sprites.end()) return found->second;
    for (const SpriteAtlas& atlas : cache.atlases) {
        if (atlas->Contains(name)) return atlas->Find(name);
    }
    const SpriteLibrary& own = Scene::Current().Assets().sprites;
    if (own.Contains(name)) return own.Find(name);
    // The insertion succeeds only the first time, so a sprite that is asked for in every frame is
    // logged once.
    if (cache.missing.emplace(name).second) {
        Console::Write(ConsoleEntry::Log,
                       "<color=red> CANNOT FIND SPRITE: " + std::string(name) + "</color>");
    }
    return nullptr;
}

void SpriteCacheHelper::InitializeManually(const std::vector<SpriteCacheScriptable>& lists) {
    // No lists at all means no change; it does not empty the cache.
    if (lists.empty()) return;
    Guard<CodeFamily::Utility>("InitializeManually", [&] {
        AddedSprites fresh;
        for (const SpriteCacheScriptable& list : lists)
            fresh.AddList(list);
        // Reached only when every list went in without a throw. The cast assigns just the sprites
        // and atlases.
        static_cast<AddedSprites&>(Cache::Instance()) = std::move(fresh);
    });
}

void SpriteCacheHelper::AddSpriteCacheScriptable(const SpriteCacheScriptable& list) {
    Guard<CodeFamily::Utility>("AddSpriteCacheScriptable", [&] { Cache::Instance().AddList(list); });
}

void SpriteCacheHelper::RemoveSpriteCacheScriptable(const SpriteCacheScriptable& list) {
    for (const SpriteRef& sprite : list.sprites)
        Cache::Instance().sprites.erase(sprite->name);
    for (const SpriteAtlas& atlas : list.atlases) {
        // By now the sprites of the list are gone; the first atlas that is absent ends the loop,
        // and those after it stay.
        if (std::erase(Cache::Instance().atlases, atlas) == 0)
            return foundation::Debugger::Warning(
                "RemoveSpriteCacheScriptable: the sprite atlas was never added");
    }
}

void SpriteCacheHelper::AddSpriteAtlasDynamically(SpriteAtlas atlas) {
    Guard<CodeFamily::Utility>("AddSpriteAtlasDynamically",
                               [&] { Cache::Instance().AddAtlas(std::move(atlas)); });
}

void SpriteCacheHelper::RemoveSpriteAtlasDynamically(const SpriteAtlas& atlas) {
    std::erase(Cache::Instance().atlases, atlas);
}

Task<> ResourcesCacheHelper::InitializeAsync(std::function<void(float)> progress) {
    // Tells whether anyone listens. Without a callback it returns false, so no frame is spent
    // waiting between the steps.
    const auto report = [&progress](float done) {
        if (progress) progress(done);
        return progress != nullptr;
    };
    // The sprites come with the scene.
    if (report(0.33f)) co_await NextFrame();
    MaterialCacheHelper::Initialize();
    if (report(0.66f)) co_await NextFrame();
    StyleCacheHelper::Initialize();
    report(1);
}

}  // namespace resources
