/*
 * Scales its object once, at creation, to the parent rectangle's size times maskSize; if the
 * parent has no rectangle, the scale stays as it was.
 */
#include "game/ui/widgets/layout/sprite_mask_scaler.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"

namespace game {

using namespace engine;

void SpriteMaskScaler::WhenCreated() {
    if (const LayoutRect* const around = Object().Parent()->Rect())
        Object().SetLocalScale({around->Size() * maskSize, 1});
}

void SpriteMaskScaler::Describe(Fields& fields) {
    fields.Add("maskSize", maskSize);
}

}  // namespace game
