/*
 * Passes each change of the button's state on to a list of drawables, after the base class has
 * handled it. The list is gathered on first use and then kept.
 */
#include "ui/effects/button_graphics.h"

#include "engine/scene/drawing/drawable.h"
#include "engine/scene/scene_object.h"

namespace ui {

using namespace engine;

const ButtonGraphics::GraphicList& ButtonGraphics::Graphics() {
    if (graphics) return *graphics;
    const auto found =
        Target() ? Target()->Object().AllBelow<Drawable>(Search::Active) : std::vector<Drawable*>();
    // An empty result is kept too, so a target set later is not searched.
    return graphics.emplace(found.begin(), found.end());
}

void ButtonGraphics::StartColorTweenRecursive(Color color, Pace pace) {
    for (const auto& graphic : Graphics()) {
        if (graphic) CrossFade(*graphic, color, pace);
    }
}

void ButtonGraphics::ShowState(ControlState shown, Pace pace) {
    Button::ShowState(shown, pace);
    if (Object().IsActive() && TransitionMode() == Transition::ColorTint)
        StartColorTweenRecursive(Colors().Of(shown), pace);
}

}  // namespace ui
