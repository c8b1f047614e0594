#include "ui/transition/spotlight_transition.h"

#include "engine/graphics/texture.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/layout_rect.h"

#include <algorithm>

namespace ui {

using namespace engine;

namespace {

constexpr int circleRadius = 300;
constexpr Vec2 outSize{0, 0};

}  // namespace

Task<> SpotlightTransition::TransitionOut(IPageHandler&) {
    return Resize(InSize(), outSize, Ease::OutQuad);
}

Task<> SpotlightTransition::TransitionIn(IPageHandler&) {
    return Resize(outSize, InSize(), Ease::InQuad);
}

std::shared_ptr<Texture> SpotlightTransition::GetCircleTexture(int radius) {
    constexpr std::uint8_t MASKED = 255, TRANSPARENT = 0;
    std::vector<std::uint8_t> alpha;
    for (int y = 0; y < 2 * radius; ++y) {
        for (int x = 0; x < 2 * radius; ++x) {
            const bool isInside = (radius - x) * (radius - x) + (radius - y) * (radius - y) < radius * radius;
            alpha.push_back(isInside ? MASKED : TRANSPARENT);
        }
    }
    return Texture::FromAlpha(2 * radius, 2 * radius, alpha);
}

LayoutRect& SpotlightTransition::MaskImage() {
    if (maskImage) return *maskImage;
    maskImage = overlay.Object().AddChild("Mask").Add<LayoutRect>();
    SceneObject& background = overlay.Object().AddChild("MaskBg");
    background.Add<LayoutRect>().Fill();
    auto& bgImage = background.Add<CutoutMaskUI>();
    bgImage.SetTint(black);
    bgImage.SetShape(MakeSprite("circle", GetCircleTexture(circleRadius)));
    bgImage.SetHole(maskImage.Get());
    return *maskImage;
}

Vec2 SpotlightTransition::InSize() {
    const Vec2 screen = overlay.Object().Rect()->Size();
    // The corners of a nearly square screen lie further out than a fifth.
    const float diameter = std::max({1.2f * screen.x, 1.2f * screen.y, screen.Length()});
    return {diameter, diameter};
}

Task<> SpotlightTransition::Resize(Vec2 from, Vec2 to, Ease ease) {
    LayoutRect& circle = MaskImage();
    circle.SetSize(from);
    return overlay.ShowDuring(ResizeTo(circle, to, duration * 0.5).SetEase(ease));
}

}  // namespace ui
