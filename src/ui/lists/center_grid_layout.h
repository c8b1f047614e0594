#pragma once

#include "engine/ui/layout_group.h"

namespace ui {

// A grid whose last line is aligned by itself, so that a short one can stand in the middle.
class CenterGridLayout final : public engine::GridLayout {
protected:
    void Place(const Children& children, const engine::Rect& area) const override;
};

}  // namespace ui
