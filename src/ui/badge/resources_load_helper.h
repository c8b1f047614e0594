#pragma once

#include "engine/core/frame_loop.h"
#include "engine/core/resources.h"
#include "engine/scene/scene.h"

#include <concepts>
#include <optional>
#include <string>

namespace ui {

// A template that is known to exist.
struct TemplateAsset {
    std::string name;

    engine::SceneObject* Instantiate(engine::SceneObject& parent) const {
        return parent.GetScene().Assets().templates.Create(name, parent);
    }
};

class ResourcesLoadHelper {
public:
    // A TemplateAsset, a SpriteRef or the std::string of a text asset, in the next frame. None when there is
    // no asset of that name and type.
    template <typename Asset>
    static engine::Task<std::optional<Asset>> LoadAsync(std::string name) {
        co_await engine::NextFrame();
        engine::SceneAssets& assets = engine::Scene::Current().Assets();
        if constexpr (std::same_as<Asset, TemplateAsset>) {
            if (assets.templates.CanCreate(name)) co_return TemplateAsset{name};
        } else if constexpr (std::same_as<Asset, engine::SpriteRef>) {
            if (assets.sprites.Contains(name)) co_return assets.sprites.Find(name);
        } else {
            co_return engine::Resources::LoadText(name);
        }
        co_return std::nullopt;
    }
};

}  // namespace ui
