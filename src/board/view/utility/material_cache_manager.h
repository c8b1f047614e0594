#pragma once

#include "foundation/scene/singleton_component.h"
#include "resources/cache/material.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace board {

// The materials that say how the board's mask treats a sprite.
namespace MaskMaterial {
inline constexpr std::string_view free = "MaskSprite0";
inline constexpr std::string_view editor = "MaskSprite1";
inline constexpr std::string_view diagonal = "MaskSprite2";  // while a piece slides sideways
inline constexpr std::string_view game = "MaskSprite3";
}  // namespace MaskMaterial

// A material that a template brings along. It has the name of its object.
class SceneMaterial final : public engine::Component {
public:
    const resources::Material& Material() const { return material; }
    void Describe(engine::Fields& fields) override;

private:
    resources::Material material;
};

// The materials of a scene, for the names that the game's table lacks.
class MaterialCacheManager final : public foundation::SingletonComponent<MaterialCacheManager> {
public:
    // Fails at the second of two with one name; those before it stay.
    void Init() override;
    // None for an unknown name, which is reported.
    const resources::Material* GetMaterial(std::string_view materialName) const;

    void Describe(engine::Fields& fields) override;

private:
    std::vector<SceneMaterial*> materials;
    std::map<std::string, resources::Material, std::less<>> cache;
};

// From the game's table or else from the scene. An unknown one changes nothing.
void ApplyMaterial(std::string_view materialName, engine::Drawable& drawable);

}  // namespace board
