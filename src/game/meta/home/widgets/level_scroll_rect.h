#pragma once

#include "engine/ui/scroll_view.h"

namespace game {

// A scroll view that a pinch doesn't move.
class LevelScrollRect final : public engine::ScrollView {
public:
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;

private:
    bool IsMultiTouch() const;
};

}  // namespace game
