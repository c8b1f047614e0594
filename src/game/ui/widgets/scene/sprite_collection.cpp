#include "game/ui/widgets/scene/sprite_collection.h"

#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"

namespace game {

engine::SpriteRef SpriteCollection::GetSprite(std::string_view name) {
    const engine::SpriteLibrary& sprites = engine::Scene::Current().Assets().sprites;
    if (sprites.Contains(name)) return sprites.Find(name);
    foundation::Debugger::Error("스프라이트가 존재하지 않음: " + std::string(name));
    return nullptr;
}

}  // namespace game
