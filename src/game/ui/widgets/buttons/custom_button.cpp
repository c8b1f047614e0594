/*
 * Changes the label's font material with the button's state, on top of what Button shows by
 * itself.
 */
#include "game/ui/widgets/buttons/custom_button.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"

namespace game {

using namespace engine;

void CustomButton::ShowState(ControlState shown, Pace pace) {
    Button::ShowState(shown, pace);
    const std::string& material = shown == ControlState::Disabled ? disabledFontMaterial : normalFontMaterial;
    // An empty name leaves the label as it is, so both materials have to be set for it to change
    // and change back.
    if (targetText && !material.empty()) targetText->SetFontMaterial(material);
}

void CustomButton::Describe(Fields& fields) {
    Button::Describe(fields);
    fields.Add("targetText", targetText)
        .Add("normalFontMaterial", normalFontMaterial)
        .Add("disabledFontMaterial", disabledFontMaterial);
}

}  // namespace game
