#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/drawing/drawable.h"

#include <vector>

namespace engine {

// Flat triangles.
struct Mesh {
    std::vector<Vec2> vertices;
    // One for each vertex, or none. (0, 0) is the sprite's lower left corner.
    std::vector<Vec2> uvs;
    std::vector<Color> colors;
    // Three indices of vertices for each.
    std::vector<int> triangles;
};

// Draws a mesh in its object's coordinates, with a sprite on it or in the colours of its vertices alone.
class MeshDrawer final : public Drawable {
public:
    const Mesh& Shown() const { return mesh; }
    // One whose parts don't fit together is reported, and nothing is shown.
    void SetMesh(Mesh newMesh);
    void SetSprite(SpriteRef newSprite) { sprite = std::move(newSprite); }

    void Draw(Painter& painter) override;
    Rect Bounds() const override { return bounds; }
    void Describe(Fields& fields) override;

private:
    Mesh mesh;
    Rect bounds;
    SpriteRef sprite;
};

}  // namespace engine
