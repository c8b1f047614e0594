#pragma once

#include "engine/graphics/geometry.h"
#include "ui/extensions/scene_extensions.h"

namespace engine {
class Canvas;
}

namespace ui {

// Places on a canvas as they would be at the design size, whatever the canvas really measures.
class UIConvertUtils {
public:
    // Without a canvas, or a screen to see it on, that is logged and the position stays as it is.
    static engine::Vec3 ConvertToUIPosition(engine::Vec3 worldPosition, const engine::Canvas* canvas);
    // Divided by the vertical ratio.
    static engine::Vec3 AdjustUIPositionToRealRootSize(const engine::LayoutRect& rect, engine::Vec3 position);
    // The size of the highest canvas by the design size; (1, 1) without one.
    static engine::Vec2 GetRootRealSizeRatio(const engine::LayoutRect& rect);

    // The first one on or below the object's topmost ancestor.
    template <typename T>
    static T* GetHighestComponentInHierarchy(const engine::SceneObject& object) {
        return SceneNodeExtension::GetTopmost(object).GetBelow<T>();
    }
};

}  // namespace ui
