#pragma once

#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "resources/pool/recycler.h"

namespace game {

// A bare icon from the pool, for a flight of the GainItemHelper.
class GainItem final : public resources::Recycler {
public:
    void SetSprite(engine::SpriteRef sprite) { spriteRenderer->SetSprite(std::move(sprite)); }

    void Describe(engine::Fields& fields) override { fields.Add("spriteRenderer", spriteRenderer); }

private:
    engine::SpriteDrawer* spriteRenderer = nullptr;
};

}  // namespace game
