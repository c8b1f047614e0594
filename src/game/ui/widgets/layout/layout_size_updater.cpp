/*
 * Arranges a list of layouts one frame after the component is enabled, skipping empty entries; the
 * wait runs as a routine and does not hold up WhenEnabled.
 */
#include "game/ui/widgets/layout/layout_size_updater.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/fields.h"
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

}  // namespace game
