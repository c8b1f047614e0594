#pragma once

#include "engine/ui/inverted_mask.h"
#include "ui/page/page_handler.h"
#include "ui/transition/transition_overlay.h"

#include <memory>

namespace engine {
class Texture;
}

namespace ui {

// Draws everywhere but in the shape of its mask.
using CutoutMaskUI = engine::InvertedMask;

// A black screen closes in a shrinking circle in one half of the duration, and opens in the other.
class SpotlightTransition final : public IPageTransition {
public:
    explicit SpotlightTransition(float duration) : duration(duration) {}

    engine::Task<> TransitionOut(IPageHandler&) override;
    engine::Task<> TransitionIn(IPageHandler&) override;

    // Opaque inside the circle.
    static std::shared_ptr<engine::Texture> GetCircleTexture(int radius);

private:
    // The rectangle that the circle fills.
    engine::LayoutRect& MaskImage();
    // Of the circle that uncovers the whole screen.
    engine::Vec2 InSize();
    engine::Task<> Resize(engine::Vec2 from, engine::Vec2 to, engine::Ease ease);

    const float duration;
    TransitionOverlay overlay{"[SpotlightTransition]"};
    engine::Handle<engine::LayoutRect> maskImage;
};

}  // namespace ui
