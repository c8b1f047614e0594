#pragma once

#include "engine/graphics/color.h"
#include "ui/page/page_handler.h"
#include "ui/transition/transition_overlay.h"

namespace engine {
class Image;
}

namespace ui {

// The screen fades to a colour in one half of the duration, and back in the other.
class FadeTransition final : public IPageTransition {
public:
    explicit FadeTransition(float duration) : duration(duration) {}

    engine::Color FadeColor() const { return fadeColor; }
    void SetFadeColor(engine::Color color);

    engine::Task<> TransitionOut(IPageHandler&) override { return Fade(0, 1); }
    engine::Task<> TransitionIn(IPageHandler&) override { return Fade(1, 0); }

private:
    engine::Image& FadeImage();
    engine::Task<> Fade(float from, float to);

    const float duration;
    engine::Color fadeColor = engine::black;
    TransitionOverlay overlay{"[FadeTransition]"};
    engine::Handle<engine::Image> fadeImage;
};

}  // namespace ui
