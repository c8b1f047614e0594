#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/drawing/drawable.h"

#include <vector>

namespace engine {

class Texture;

// A veil over its object's rectangle with holes to look and reach through, as tutorials use it. Touches stop
// at the veil and pass the holes.
class Curtain final : public Drawable {
public:
    Curtain();

    struct Hole {
        Rect area;         // in the object's coordinates
        float corner = 0;  // radius of its rounded corners; half the width makes a circle
    };
    void SetHoles(std::vector<Hole> newHoles);
    const std::vector<Hole>& Holes() const { return holes; }

    void Draw(Painter& painter) override;
    Rect Bounds() const override;
    bool IsTouchableAt(Vec2 local) const override;
    void WhenResized() override { veil.reset(); }

private:
    void Weave();

    std::vector<Hole> holes;
    SpriteRef veil;
};

}  // namespace engine
