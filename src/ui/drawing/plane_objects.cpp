/*
 * Builds flat meshes for a rectangle and for a round spot, which is a full disc or a ring.
 * Vertices, texture coordinates and colours are parallel lists, and the triangles index into them,
 * so the builders must agree on order and count. Each build replaces the mesh of the MeshDrawer on
 * the same object, which is added if there is none.
 */
#include "ui/drawing/plane_objects.h"

#include "engine/scene/fields.h"
#include "engine/ui/mesh_drawer.h"

#include <algorithm>
#include <cmath>

namespace ui {

using namespace engine;

namespace {

bool LookTheSame(Color a, Color b) {
    const Color apart = a - b;
    // This is the squared distance, so colours less than 0.00001 apart count as the same.
    return apart.r * apart.r + apart.g * apart.g + apart.b * apart.b + apart.a * apart.a < 1e-10f;
}

std::vector<Vec2> CornersOf(const Rect& rect, Vec2 scale) {
    return {rect.At({0, 0}) * scale, rect.At({0, 1}) * scale, rect.At({1, 0}) * scale,
            rect.At({1, 1}) * scale};
}

// [x, y, width, height]
void AddRectField(Fields& fields, std::string_view name, Rect& rect) {
    fields.Set<Borders>(name, [&rect](Borders four) {
        // Borders merely carries the four numbers: its right is the width here and its bottom the
        // height.
        rect = {four.left, four.top, four.right, four.bottom};
    });
}

}  // namespace

Color PlaneMeshObject::Color() const {
    return colors.empty() ? white : colors.front();
}

void PlaneMeshObject::SetColor(engine::Color color) {
    // Without colours there is nothing to fill, so such a mesh stays uncoloured and Color() goes
    // on giving white.
    if (colors.empty() || LookTheSame(color, Color())) return;
    std::ranges::fill(colors, color);
    BuildMesh();
}

void PlaneMeshObject::BuildMesh() {
    // The corners run (0,0), (0,1), (1,0), (1,1), so the triangles 0 1 3 and 0 3 2 share the
    // diagonal from 0 to 3.
    Mesh mesh{CornersOf(region, scale.Flat()), CornersOf(uv, {1, 1}), {}, {0, 1, 3, 0, 3, 2}};
    // Colours are used only when there is one for each corner.
    if (colors.size() == mesh.vertices.size()) mesh.colors = colors;
    Object().GetOrAdd<MeshDrawer>().SetMesh(std::move(mesh));
}

void PlaneMeshObject::Describe(Fields& fields) {
    AddRectField(fields, "region", region);
    AddRectField(fields, "uv", uv);
    fields.Add("scale", scale).Add("colors", colors);
}

void PlaneRoundSpotObject::Paint(engine::Color inner, engine::Color outer) {
    if (LookTheSame(inner, innerColor)) return;
    innerColor = inner;
    outerColor = outer;
    BuildMesh();
}

void PlaneRoundSpotObject::BuildMesh() {
    Object().GetOrAdd<MeshDrawer>().SetMesh({BuildVertices(), BuildUvs(), BuildColors(), BuildTriangles()});
}

std::vector<Vec2> PlaneRoundSpotObject::BuildVertices() const {
    std::vector<Vec2> vertices;
    for (int k = 0; k < divideCount; ++k) {
        // Clockwise, from half a segment past straight up.
        const float angle = Radians((static_cast<float>(k) + 0.5f) * 360 / static_cast<float>(divideCount));
        // Sine gives x and cosine y, because the angle is measured from straight up. With 4
        // segments the first point lies at 45 degrees.
        const Vec2 direction{std::sin(angle), std::cos(angle)};
        // A ring holds its points in pairs, inner at 2k and outer at 2k + 1. A disc holds the rim
        // point at k and its centre last, at divideCount.
        if (IsRing()) vertices.push_back(direction * innerRadius);
        vertices.push_back(direction * outerRadius);
    }
    if (!IsRing() && divideCount > 0) vertices.push_back({0, 0});
    return vertices;
}

std::vector<Vec2> PlaneRoundSpotObject::BuildUvs() const {
    return std::vector<Vec2>(BuildVertices().size());
}

std::vector<int> PlaneRoundSpotObject::BuildTriangles() const {
    std::vector<int> indices;
    for (int k = 0; k < divideCount; ++k) {
        const int next = (k + 1) % divideCount;
        if (IsRing()) {
            // In a ring of 4 segments, k = 3 wraps round to next = 0 and gives 6 7 1 and 6 1 0,
            // which closes it.
            indices.insert(indices.end(), {2 * k, 2 * k + 1, 2 * next + 1, 2 * k, 2 * next + 1, 2 * next});
        } else {
            indices.insert(indices.end(), {divideCount, k, next});
        }
    }
    return indices;
}

std::vector<Color> PlaneRoundSpotObject::BuildColors() const {
    std::vector<engine::Color> colors;
    for (int k = 0; k < divideCount; ++k) {
        // Must keep to the order of BuildVertices: inner before outer, and the centre of a disc
        // last.
        if (IsRing()) colors.push_back(innerColor);
        colors.push_back(outerColor);
    }
    if (!IsRing() && divideCount > 0) colors.push_back(innerColor);
    return colors;
}

void PlaneRoundSpotObject::Describe(Fields& fields) {
    fields.Add("divideCount", divideCount)
        .Add("innerRadius", innerRadius)
        .Add("outerRadius", outerRadius)
        .Add("innerColor", innerColor)
        .Add("outerColor", outerColor);
}

}  // namespace ui
