/*
 * Names the settings that drawables share. A derived class with its own Describe has to call this
 * one to keep them. "color" and "opacity" overlap, as both reach the alpha of tint.
 */
#include "engine/scene/drawable.h"

#include "engine/scene/fields.h"

namespace engine {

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
