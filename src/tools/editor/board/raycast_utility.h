#pragma once

#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"

#include <string_view>

namespace tools::RaycastUtility {

// The object of that layer under the pointer. None while the pointer is outside the area or something covers
// it there; the area's background must take touches.
engine::SceneObject* GetRaycastHit(const engine::LayoutRect& area, std::string_view layer);

}  // namespace tools::RaycastUtility
