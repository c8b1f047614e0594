/*
 * Looks up the object under the pointer, asking the colliders only once the pointer is known to
 * touch the area itself.
 */
#include "tools/editor/board/raycast_utility.h"

#include "engine/scene/box_collider.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"

namespace tools::RaycastUtility {

engine::SceneObject* GetRaycastHit(const engine::LayoutRect& area, std::string_view layer) {
    engine::Scene& scene = area.GetScene();
    const engine::Vec2 pointer = scene.Input().PointerPosition();
    if (!area.WorldArea().Contains(pointer)) return nullptr;
    const engine::Drawable* const touched = scene.Touches().TouchableAt(pointer);
    // Whatever takes the touch must belong to the area's own object; a drawable of another object,
    // even a child, ends the search.
    if (!touched || &touched->Object() != &area.Object()) return nullptr;
    const engine::BoxCollider* const hit = engine::ColliderAt(scene, pointer, layer);
    return hit ? &hit->Object() : nullptr;
}

}  // namespace tools::RaycastUtility
