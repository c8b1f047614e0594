/*
 * Scales the canvas and sizes its rectangle to cover the screen, again in each frame, so a
 * resolution read from a template counts from the next Fit.
 */
#include "engine/ui/canvas_scaler.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <algorithm>

namespace engine {

void CanvasScaler::SetReferenceResolution(Vec2 size) {
    referenceResolution = size;
    Fit();
}

void CanvasScaler::Fit() {
    const Rect screen = GetScene().Screen().World();
    // The smaller ratio lets both axes fit: a reference of 1000 by 500 on a screen of 1500 by 1000
    // gives 1.5, and a rectangle of 1000 by about 667.
    const float scale = std::min(screen.width / referenceResolution.x, screen.height / referenceResolution.y);
    Object().SetLocalScale(scale);
    Object().GetOrAdd<LayoutRect>().SetSize(Vec2{screen.width, screen.height} / scale);
}

void CanvasScaler::Describe(Fields& fields) {
    fields.Add("referenceResolution", referenceResolution);
}

}  // namespace engine
