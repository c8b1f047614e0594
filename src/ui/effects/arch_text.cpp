/*
 * Turns the corners of each visible character about a pivot of its own, by an angle that falls
 * evenly from the first character to the last. ArrangeText remembers the text and the arrangement
 * it bent, and LateEachFrame compares these with the label's to see whether the same text has been
 * laid out again since.
 */
#include "ui/effects/arch_text.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"

#include <cmath>

namespace ui {

using namespace engine;

void ArchText::WhenStarted() {
    ArrangeText();
}

void ArchText::LateEachFrame() {
    if (!textComponent) return;
    // A label straightens when the window is resized.
    const bool wasStraightened =
        textComponent->Text() == bentText && textComponent->ArrangementCount() != bentArrangement;
    if (refreshOnUpdate || wasStraightened) ArrangeText();
}

void ArchText::ArrangeText() {
    if (!textComponent) textComponent = Object().Get<TextLabel>();
    if (!textComponent) return;
    // Bending starts from straight characters; otherwise each call would add its angles to those
    // of the last.
    textComponent->ArrangeAnew();
    std::vector<TextCharacter>& characters = textComponent->Characters();
    bentText = textComponent->Text();
    bentArrangement = textComponent->ArrangementCount();
    // A single character would make the middle 0, and the angle is divided by it.
    if (characters.size() < 2) return;

    const float middle = static_cast<float>(characters.size() - 1) / 2;
    const Vec2 centre = (characters.front().corners[0] + characters.back().corners[2]) / 2;
    for (size_t i = 0; i < characters.size(); ++i) {
        if (!characters[i].IsVisible()) continue;
        auto& corners = characters[i].corners;
        // Five characters with a maxAngle of 20 have their middle at 2 and get 20, 10, 0, -10 and
        // -20.
        const float angle = maxAngle / middle * (middle - static_cast<float>(i));
        const Vec2 pivot = GetRotatedPosition(centre, (corners[0] + corners[2]) / 2, angle);
        for (Vec2& corner : corners)
            corner = RotatePoint(corner, pivot, angle);
    }
}

Vec2 ArchText::GetRotatedPosition(Vec2 centre, Vec2 edge, float angle) {
    return (centre + edge) / 2 + RotatePoint(Vec3(edge - centre).Normalized().Flat(), {}, angle);
}

Vec2 ArchText::RotatePoint(Vec2 point, Vec2 centre, float angle) {
    const float cos = std::cos(Radians(angle)), sin = std::sin(Radians(angle));
    return centre + Affine{cos, -sin, sin, cos, 0, 0} * (point - centre);
}

void ArchText::Describe(Fields& fields) {
    fields.Add("refreshOnUpdate", refreshOnUpdate)
        .Add("maxAngle", maxAngle)
        .Add("textComponent", textComponent);
}

}  // namespace ui
