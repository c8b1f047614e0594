/*
 * Gives objects the sorting layer of a canvas and an order in front of it. One component searches
 * upward for that canvas, the other uses its own and numbers a list; both leave the writing to
 * PutInFront.
 */
#include "game/ui/widgets/layout/sorting_orders.h"

#include "engine/scene/drawing/drawable.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"

namespace game {

using namespace engine;

namespace {

// False when the object has no such component.
template <typename Sorted>
bool PutInFront(const SceneObject& object, const Canvas& behind, int distance) {
    Sorted* const sorted = object.Get<Sorted>();
    if (!sorted) return false;
    // Compiled for a canvas only, so the other types need no such method.
    if constexpr (std::is_same_v<Sorted, Canvas>) sorted->SetOverrideSorting(true);
    sorted->SetSortingLayer(behind.SortingLayer());
    sorted->SetSortingOrder(behind.SortingOrder() + distance);
    return true;
}

}  // namespace

void SortingOrderAutoUpdate::WhenEnabled() {
    // Starting at the parent keeps the object's own canvas from being taken as the one behind.
    const Canvas* const above = Object().Parent()->GetAbove<Canvas>();
    if (!above) return;
    PutInFront<Canvas>(Object(), *above, 100);
    PutInFront<SortingGroup>(Object(), *above, 101);
}

void CanvasUpdateChildrenOrder::UpdateChildrenOrder() {
    const Canvas* const own = Object().Get<Canvas>();
    if (!own) return;
    int distance = 0;
    for (const SceneObject* child : orderedChildren) {
        // Empty entries use up a step too: over a canvas of order 5, the first and third get 15
        // and 35 with the default step.
        distance += orderStep;
        if (child && !PutInFront<Canvas>(*child, *own, distance))
            PutInFront<Drawable>(*child, *own, distance);
    }
}

void CanvasUpdateChildrenOrder::Describe(Fields& fields) {
    fields.Add("orderStep", orderStep).Add("orderedChildren", orderedChildren);
}

}  // namespace game
