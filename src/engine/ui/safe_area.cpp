#include "engine/ui/safe_area.h"

#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

namespace engine {

void SafeArea::Fit() {
    LayoutRect* rect = Object().Rect();
    if (!rect) return;
    const Rect screen = GetScene().Screen().World(), safe = GetScene().Screen().Safe();
    const Vec2 min = (Vec2{safe.x, safe.y} - Vec2{screen.x, screen.y}) / screen.Size();
    const Vec2 max = (Vec2{safe.Right(), safe.Top()} - Vec2{screen.x, screen.y}) / screen.Size();
    if (min == rect->AnchorMin() && max == rect->AnchorMax()) return;
    rect->SetAnchors(min, max);
    rect->SetOffsets({}, {});
}

}  // namespace engine
