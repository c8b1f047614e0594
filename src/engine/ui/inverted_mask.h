#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/drawing/drawable.h"

namespace engine {

class LayoutRect;

// Fills its object's rectangle with its tint, except where a shape is opaque: a spotlight, a stencil. The
// shape fills another rectangle, the hole, and follows its place and size at no cost; it is not turned.
class InvertedMask : public Drawable {
public:
    InvertedMask() { touchable = true; }

    void SetShape(const SpriteRef& shape);
    // None: the parent's rectangle.
    void SetHole(LayoutRect* rect) { hole = rect; }

    void Draw(Painter& painter) override;
    Rect Bounds() const override;
    void Describe(Fields& fields) override;

private:
    // In the own coordinates.
    Rect HoleArea() const;

    SpriteRef inverse;  // opaque where the shape is not
    LayoutRect* hole = nullptr;
};

}  // namespace engine
