#pragma once

#include "engine/ui/button.h"

#include <optional>
#include <vector>

namespace ui {

// A button whose tints reach everything that is drawn on and below its target: frame, icon and label. Only
// what is active when it first tints takes part.
class ButtonGraphics final : public engine::Button {
public:
    void StartColorTweenRecursive(engine::Color color, engine::Pace pace);

protected:
    void ShowState(engine::ControlState shown, engine::Pace pace) override;

private:
    using GraphicList = std::vector<engine::Handle<engine::Drawable>>;
    const GraphicList& Graphics();

    std::optional<GraphicList> graphics;
};

}  // namespace ui
