/*
 * Draws a drawable, preceded by its shadow if it has one. The shadow is the same Draw with another
 * tint, shade and place, so derived classes need no code for it as long as they colour with
 * ShadedTint.
 */
#include "engine/scene/drawing/drawable.h"

#include "engine/graphics/painter.h"
#include "engine/scene/fields.h"

#include <utility>

namespace engine {

void Drawable::DrawWithShadow(Painter& painter) {
    if (shade.a <= 0) return;
    if (shadow) {
        const Affine place = painter.Transform();
        // White leaves the shadow's colour unmixed, and the alphas multiply: a tint of 0.5, a
        // shadow of 0.8 and a shade of 1 give 0.4.
        const Color ownTint = std::exchange(tint, white.WithAlpha(tint.a));
        const Color ownShade = std::exchange(shade, shadow->color.WithAlpha(shadow->color.a * shade.a));
        // The offset is applied before the object's own transform, so it turns and scales with the
        // object.
        painter.SetTransform(place * Affine{.dx = shadow->offset.x, .dy = shadow->offset.y});
        Draw(painter);
        painter.SetTransform(place);
        tint = ownTint;
        shade = ownShade;
    }
    Draw(painter);
}

// "opacity" is the alpha of the tint, not a factor on top of it.
void Drawable::Describe(Fields& fields) {
    fields.Add("color", tint)
        .Add("opacity", tint.a)
        .Add("sortingLayer", sortingLayer)
        .Add("sortingOrder", sortingOrder)
        .Add("touchable", touchable)
        .Choice("blend", blend,
                {{"normal", Blend::Normal}, {"add", Blend::Add}, {"multiply", Blend::Multiply}})
        .Choice("masked", masking,
                {{"none", Masking::None}, {"inside", Masking::Inside}, {"outside", Masking::Outside}});
}

}  // namespace engine
