/*
 * Finds what a world point hits by carrying the point into each object's own space, where its box
 * is upright and centred on the origin.
 */
#include "engine/scene/box_collider.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

namespace engine {

bool BoxCollider::Contains(Vec2 worldPoint) const {
    // An object scaled to nothing has no inverse to carry the point back with, so it can't be hit.
    if (Object().ToWorld().Determinant() == 0) return false;
    return Rect::Around({0, 0}, size).Contains(Object().PointFromWorld(worldPoint).Flat());
}

void BoxCollider::Describe(Fields& fields) {
    fields.Add("size", size);
}

BoxCollider* ColliderAt(Scene& scene, Vec2 worldPoint, std::string_view layer) {
    BoxCollider* nearest = nullptr;
    for (BoxCollider* collider : scene.Root().AllBelow<BoxCollider>(Search::Active)) {
        if (!collider->IsActive() || !collider->Contains(worldPoint)) continue;
        if (!layer.empty() && collider->Object().Layer() != layer) continue;
        const float z = collider->Object().WorldPosition().z;
        // A smaller z is nearer; at equal z the later one in the search wins.
        if (!nearest || z <= nearest->Object().WorldPosition().z) nearest = collider;
    }
    return nearest;
}

}  // namespace engine
