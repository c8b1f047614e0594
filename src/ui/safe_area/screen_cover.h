#pragma once

#include "engine/scene/component.h"

namespace ui {

// Makes a background in the middle of the screen larger where the screen would show its edges.
class ScreenCover final : public engine::Component {
public:
    void EachFrame() override;
};

}  // namespace ui
