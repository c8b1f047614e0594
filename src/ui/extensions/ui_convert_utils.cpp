/*
 * Converts world positions into a canvas's own coordinates and scales them to the design size. The
 * ratio comes from the highest canvas above the rect, not from the rect itself. Where the canvas
 * or the screen's scale is missing, the position comes back unconverted.
 */
#include "ui/extensions/ui_convert_utils.h"

#include "engine/graphics/units.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"

namespace ui {

using namespace engine;

Vec3 UIConvertUtils::ConvertToUIPosition(Vec3 worldPosition, const Canvas* canvas) {
    if (!canvas) {
        foundation::Debugger::Error("ConvertToUIPosition: canvas is null");
        return worldPosition;
    }
    if (canvas->GetScene().Screen().PixelsPerUnit() <= 0) {
        foundation::Debugger::Error("ConvertToUIPosition: camera is null");
        return worldPosition;
    }
    // World and canvas are seen by the same view, so the way over the screen's pixels can be saved.
    const SceneObject& root = canvas->Object();
    const Vec3 local = root.PointFromWorld(worldPosition).Flat();
    return root.Rect() ? AdjustUIPositionToRealRootSize(*root.Rect(), local) : local;
}

Vec3 UIConvertUtils::AdjustUIPositionToRealRootSize(const LayoutRect& rect, Vec3 position) {
    // Only the height counts: with a root twice as high as the design, 300 becomes 150 on each
    // axis.
    const float ratio = GetRootRealSizeRatio(rect).y;
    return ratio != 0 ? position / ratio : position;
}

Vec2 UIConvertUtils::GetRootRealSizeRatio(const LayoutRect& rect) {
    const auto* canvas = GetHighestComponentInHierarchy<Canvas>(rect.Object());
    const LayoutRect* root = canvas ? canvas->Object().Rect() : nullptr;
    // Without a canvas or its rect, a ratio of 1 leaves positions as they are.
    return root ? root->Size() / designSize : Vec2{1, 1};
}

}  // namespace ui
