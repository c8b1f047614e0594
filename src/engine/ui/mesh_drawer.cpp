#include "engine/ui/mesh_drawer.h"

#include "engine/core/console.h"
#include "engine/graphics/painter.h"
#include "engine/scene/fields.h"

#include <string>

#include <fmt/format.h>

namespace engine {
namespace {

// Empty when all is well.
std::string FlawOf(const Mesh& mesh) {
    const size_t count = mesh.vertices.size();
    if (!mesh.uvs.empty() && mesh.uvs.size() != count)
        return fmt::format("{} texture coordinates for {} vertices", mesh.uvs.size(), count);
    if (!mesh.colors.empty() && mesh.colors.size() != count)
        return fmt::format("{} colours for {} vertices", mesh.colors.size(), count);
    if (mesh.triangles.size() % 3 != 0) return "a triangle with less than three corners";
    for (const int index : mesh.triangles) {
        if (index < 0 || static_cast<size_t>(index) >= count) return fmt::format("no vertex {}", index);
    }
    return {};
}

}  // namespace

void MeshDrawer::SetMesh(Mesh newMesh) {
    mesh = std::move(newMesh);
    if (const std::string flaw = FlawOf(mesh); !flaw.empty()) {
        Console::Write(ConsoleEntry::Error, fmt::format("{}: the mesh has {}", Object().FullName(), flaw));
        mesh = {};
    }
    bounds = mesh.vertices.empty() ? Rect() : Rect::Around(mesh.vertices.front(), {});
    for (const Vec2 vertex : mesh.vertices)
        bounds = bounds.Union(Rect::Around(vertex, {}));
}

void MeshDrawer::Draw(Painter& painter) {
    if (mesh.triangles.empty()) return;
    std::vector<Painter::Corner> corners(mesh.vertices.size());
    for (size_t i = 0; i < corners.size(); ++i) {
        corners[i] = {mesh.vertices[i], ShadedTint() * (mesh.colors.empty() ? white : mesh.colors[i]),
                      mesh.uvs.empty() ? Vec2() : mesh.uvs[i]};
    }
    painter.DrawTriangles(corners, mesh.triangles, sprite.get());
}

void MeshDrawer::Describe(Fields& fields) {
    Drawable::Describe(fields);
    fields.Add("sprite", sprite);
}

}  // namespace engine
