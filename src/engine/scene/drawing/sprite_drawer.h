#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/drawing/sprite_holder.h"

namespace engine {

// Shows a sprite in the world, at its own size or stretched to a given one. Its sorting layer is "Default"
// until another is set.
class SpriteDrawer final : public Drawable, public SpriteHolder {
public:
    SpriteDrawer() { sortingLayer = "Default"; }

    const SpriteRef& Shown() const override { return sprite; }
    void SetSprite(SpriteRef newSprite) override { sprite = std::move(newSprite); }
    // By name; an unknown one is reported once and shows nothing.
    void SetSprite(std::string_view name);

    // The drawn size: the sprite's own until one is set.
    Vec2 Size() const;
    void SetSize(Vec2 newSize);
    void UseOwnSize() { hasSize = false; }

    void SetFlipX(bool flip) { flipX = flip; }

    void Draw(Painter& painter) override;
    Rect Bounds() const override;
    void Describe(Fields& fields) override;

private:
    SpriteRef sprite;
    Vec2 size;
    bool hasSize = false;
    bool flipX = false;
};

}  // namespace engine
