#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <vector>

// Both give their mesh to the MeshDrawer of their object: when they start, and when their colour is changed.
// Call BuildMesh after changing a field.

namespace ui {

// A rectangle with a window of the drawer's sprite on it.
class PlaneMeshObject final : public engine::Component {
public:
    engine::Rect region{-1, -1, 2, 2};
    engine::Rect uv{0, 0, 1, 1};
    engine::Vec3 scale{1, 1, 1};
    // Lower left, upper left, lower right, upper right; any other number of them is passed over.
    std::vector<engine::Color> colors;

    // The first of the colours, or white. Setting it sets all that there are.
    engine::Color Color() const;
    void SetColor(engine::Color color);
    void BuildMesh();

    void WhenStarted() override { BuildMesh(); }
    void Describe(engine::Fields& fields) override;
};

// A disc or a ring whose colour changes from the inside to the rim.
class PlaneRoundSpotObject final : public engine::Component {
public:
    int divideCount = 36;
    float innerRadius = 0;  // above 0 it makes a ring
    float outerRadius = 1;
    engine::Color innerColor = engine::white, outerColor = engine::black;

    // Both are the inner colour. The first makes the spot solid, the second lets it fade towards the rim;
    // neither does anything when the inner colour is that already.
    engine::Color Color() const { return innerColor; }
    void SetColor(engine::Color color) { Paint(color, color); }
    engine::Color ColorOuterBlur() const { return innerColor; }
    void SetColorOuterBlur(engine::Color color) { Paint(color, color.WithAlpha(0)); }

    void BuildMesh();
    // All empty without segments.
    std::vector<engine::Vec2> BuildVertices() const;
    std::vector<engine::Vec2> BuildUvs() const;
    std::vector<int> BuildTriangles() const;
    std::vector<engine::Color> BuildColors() const;

    void WhenStarted() override { BuildMesh(); }
    void Describe(engine::Fields& fields) override;

private:
    bool IsRing() const { return innerRadius > 0; }
    void Paint(engine::Color inner, engine::Color outer);
};

}  // namespace ui
