/*
 * Fits rectangles to their surroundings: a list of layouts is arranged a frame after enabling, a
 * mask is scaled once at creation, and a stitch's rectangle is filled at each enabling.
 */
#include "game/ui/widgets/layout/fitters.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/layout_group.h"

namespace game {

using namespace engine;

Task<> LayoutSizeUpdater::ArrangeLater() {
    co_await FrameAfterThis();
    for (LayoutGroup* layout : layouts) {
        if (layout) layout->Arrange();
    }
}

void LayoutSizeUpdater::Describe(Fields& fields) {
    fields.Add("layouts", layouts);
}

void SpriteMaskScaler::WhenCreated() {
    // A parent of 4 by 2 units and a maskSize of 100 give a scale of 400 by 200.
    if (const LayoutRect* const around = Object().Parent()->Rect())
        Object().SetLocalScale({around->Size() * maskSize, 1});
}

void SpriteMaskScaler::Describe(Fields& fields) {
    fields.Add("maskSize", maskSize);
}

void StitchHandler::WhenEnabled() {
    if (rectTransform) rectTransform->Fill();
}

void StitchHandler::Describe(Fields& fields) {
    fields.Add("rectTransform", rectTransform);
}

}  // namespace game
