/*
 * Writes one text into three stacked labels so that they read as a single number. The top label
 * keeps its own font material when the other two change theirs.
 */
#include "game/views/play/move_left_holder.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"

namespace game {

void MoveLeftHolder::SetText(const std::string& text) {
    for (engine::TextLabel* label : {main, lower, upper})
        label->SetText(text);
}

void MoveLeftHolder::SetFontMaterial(const std::string& name) {
    main->SetFontMaterial(name);
    lower->SetFontMaterial(name);
}

void MoveLeftHolder::Describe(engine::Fields& fields) {
    fields.Add("main", main).Add("lower", lower).Add("upper", upper);
}

}  // namespace game
