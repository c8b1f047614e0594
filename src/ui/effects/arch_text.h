#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <string>

namespace engine {
class TextLabel;
}

namespace ui {

// Bends a text of one line into an arch when it starts.
class ArchText final : public engine::Component {
public:
    // For texts that change.
    bool refreshOnUpdate = false;
    // Degrees by which the first character leans, and the last one the other way.
    float maxAngle = 20;

    // Anew, from the straight text.
    void ArrangeText();

    // The point about which a character at `edge` turns: half way to the text's centre, and a unit aside.
    static engine::Vec2 GetRotatedPosition(engine::Vec2 centre, engine::Vec2 edge, float angle);
    static engine::Vec2 RotatePoint(engine::Vec2 point, engine::Vec2 centre, float angle);

    void WhenStarted() override;
    void LateEachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* textComponent = nullptr;  // the own object's, unless the template names one
    std::string bentText;
    int bentArrangement = 0;
};

}  // namespace ui
