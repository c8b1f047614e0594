#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <string_view>

namespace engine {

// A rectangle around its object's position that can be hit without being drawn, such as a board tile.
class BoxCollider final : public Component {
public:
    BoxCollider() = default;
    explicit BoxCollider(Vec2 size) : size(size) {}

    Vec2 Size() const { return size; }
    void SetSize(Vec2 newSize) { size = newSize; }
    bool Contains(Vec2 worldPoint) const;

    void Describe(Fields& fields) override;

private:
    Vec2 size;
};

// The nearest active collider at a point in the world, on objects of the given layer or of any. None when
// there is none.
BoxCollider* ColliderAt(Scene& scene, Vec2 worldPoint, std::string_view layer = {});

}  // namespace engine
