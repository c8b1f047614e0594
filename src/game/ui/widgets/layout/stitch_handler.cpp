/*
 * Fills the assigned rectangle again at each enabling, and does nothing when none is assigned.
 */
#include "game/ui/widgets/layout/stitch_handler.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"

namespace game {

using namespace engine;

void StitchHandler::WhenEnabled() {
    if (rectTransform) rectTransform->Fill();
}

void StitchHandler::Describe(Fields& fields) {
    fields.Add("rectTransform", rectTransform);
}

}  // namespace game
