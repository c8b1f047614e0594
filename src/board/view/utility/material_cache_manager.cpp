/*
 * Collects a scene's materials by name and applies them to drawables. Each SceneMaterial reads its
 * values in Describe, Init copies them into the cache, and ApplyMaterial asks there last. So Init
 * must come after the materials are described.
 */
#include "board/view/utility/material_cache_manager.h"

#include "engine/core/console.h"
#include "engine/scene/fields.h"

#include <stdexcept>

#include <fmt/format.h>

namespace board {

void SceneMaterial::Describe(engine::Fields& fields) {
    using enum engine::Masking;
    material.name = Object().Name();
    fields.Set<engine::Color>("tint", [this](engine::Color tint) { material.tint = tint; });
    fields.Choice<std::optional<engine::Masking>>("masking", material.masking,
                                                  {{"none", None}, {"inside", Inside}, {"outside", Outside}});
}

void MaterialCacheManager::Init() {
    for (const SceneMaterial* held : materials) {
        // An empty entry is skipped. The cache keeps a copy, so a later change to the
        // SceneMaterial doesn't reach it.
        if (held && !cache.emplace(held->Material().name, held->Material()).second)
            throw std::invalid_argument("There are two materials " + held->Material().name);
    }
}

const resources::Material* MaterialCacheManager::GetMaterial(std::string_view materialName) const {
    if (const auto found = cache.find(materialName); found != cache.end()) return &found->second;
    engine::Console::Write(engine::ConsoleEntry::Error,
                           fmt::format("<color=red>CANNOT FIND MATERIAL: {}</color>", materialName));
    return nullptr;
}

void MaterialCacheManager::Describe(engine::Fields& fields) {
    fields.Add("materials", materials);
}

void ApplyMaterial(std::string_view materialName, engine::Drawable& drawable) {
    const resources::Material* material = resources::MaterialCacheHelper::Find(materialName);
    // The game's table wins when both know the name. GetMaterial writes its error only when both
    // lack it.
    if (!material) material = MaterialCacheManager::Instance().GetMaterial(materialName);
    if (material) material->ApplyTo(drawable);
}

}  // namespace board
