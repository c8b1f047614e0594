/*
 * Decides by which layer and order a canvas is sorted, and names the fields that a template can
 * set. A nested canvas passes the question on to the canvas above, until one is sorted alone.
 */
#include "engine/scene/drawing/sorting.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"

namespace engine {

void SortingGroup::Describe(Fields& fields) {
    fields.Add("sortingLayer", sortingLayer).Add("sortingOrder", sortingOrder);
}

bool Canvas::IsSortedAlone() const {
    return overrideSorting || !Object().Parent() || !Object().Parent()->GetAbove<Canvas>();
}

// Not being sorted alone implies a parent and a canvas above it, so neither pointer is tested
// again.
const std::string& Canvas::SortingLayer() const {
    return IsSortedAlone() ? sortingLayer : Object().Parent()->GetAbove<Canvas>()->SortingLayer();
}

int Canvas::SortingOrder() const {
    return IsSortedAlone() ? sortingOrder : Object().Parent()->GetAbove<Canvas>()->SortingOrder();
}

void Canvas::Describe(Fields& fields) {
    fields.Add("sortingLayer", sortingLayer)
        .Add("sortingOrder", sortingOrder)
        .Add("overrideSorting", overrideSorting)
        .Add("unclipped", unclipped);
}

void GroupOpacity::Describe(Fields& fields) {
    fields.Add("opacity", opacity).Add("touchable", touchable);
}

}  // namespace engine
