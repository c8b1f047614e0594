/*
 * Fades an image that fills the overlay, made on first use, from clear to the colour and back.
 */
#include "ui/transition/fade_transition.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"

namespace ui {

using namespace engine;

void FadeTransition::SetFadeColor(Color color) {
    fadeColor = color;
    // Keeps the present opacity, so a change during a fade doesn't make it jump.
    if (fadeImage) fadeImage->SetTint(color.WithAlpha(fadeImage->Opacity()));
}

Image& FadeTransition::FadeImage() {
    if (fadeImage) return *fadeImage;
    SceneObject& object = overlay.Object().AddChild("Image");
    object.Add<LayoutRect>().Fill();
    fadeImage = object.Add<Image>();
    return *fadeImage;
}

Task<> FadeTransition::Fade(float from, float to) {
    Image& image = FadeImage();
    image.SetTint(fadeColor.WithAlpha(from));
    // Half the duration: 0.6 gives 0.3 s each way.
    return overlay.ShowDuring(FadeTo(image, to, duration * 0.5).SetEase(Ease::Linear));
}

}  // namespace ui
