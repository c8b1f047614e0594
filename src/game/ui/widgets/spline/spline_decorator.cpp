/*
 * Build walks the items in turn, frequency times over, and sets a copy of each at an even share of
 * the spline's length. Clear destroys all children of the object, whether Build made them or not.
 * Build removes nothing, so a second one needs Clear before it.
 */
#include "game/ui/widgets/spline/spline_decorator.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

void SplineDecorator::Build() {
    if (!spline) return;
    const int count = frequency * static_cast<int>(items.size());
    // Four copies on an open spline have 3 gaps and stand at 0, 1/3, 2/3 and 1. On a loop the end
    // is the start, so 4 gaps give 0 to 3/4. A single copy keeps one gap, for 0 / 0 is no place.
    const int gaps = spline->Loop() || count == 1 ? count : count - 1;
    for (int k = 0; k < count; ++k) {
        const std::string& item = items[k % items.size()];
        SceneObject* const copy = GetScene().Assets().templates.Create(item, Object());
        if (!copy) continue;
        const float fraction = static_cast<float>(k) / static_cast<float>(gaps);
        copy->SetName(fmt::format("{}_{}", item, k));
        copy->SetWorldPosition(spline->GetPointByDistance(fraction) + offset);
        if (lookForward) spline->TurnAlong(*copy, fraction);
    }
}

void SplineDecorator::Clear() {
    for (SceneObject* child : Object().Children())
        child->Destroy();
}

void SplineDecorator::Describe(Fields& fields) {
    fields.Add("spline", spline)
        .Add("items", items)
        .Add("frequency", frequency)
        .Add("lookForward", lookForward)
        .Add("offset", offset);
}

}  // namespace game
