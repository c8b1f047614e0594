/*
 * Hands its offset and color to the Drawable on the same object, or no shadow while it is
 * inactive; both setters and each enabling or disabling end in Cast.
 */
#include "engine/ui/drop_shadow.h"

#include "engine/scene/fields.h"

namespace engine {

void DropShadow::SetOffset(Vec2 offset) {
    shadow.offset = offset;
    Cast();
}

void DropShadow::SetColor(Color color) {
    shadow.color = color;
    Cast();
}

void DropShadow::Cast() {
    if (auto* drawable = Object().Get<Drawable>())
        drawable->SetShadow(IsActive() ? std::optional(shadow) : std::nullopt);
}

void DropShadow::Describe(Fields& fields) {
    fields.Add("offset", shadow.offset).Add("color", shadow.color);
}

}  // namespace engine
