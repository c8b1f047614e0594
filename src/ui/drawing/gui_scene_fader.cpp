/*
 * Draws a veil over the screen and changes its opacity over time. WhenStarted makes the image on a
 * child object, Fade moves fadeColor frame by frame, and Cover applies size, place and tint. Fades
 * share fadeColor, so the last to write it in a frame decides what is seen.
 */
#include "ui/drawing/gui_scene_fader.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "ui/drawing/qj_tool.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace ui {

using namespace engine;

void GUISceneFader::WhenStarted() {
    SceneObject& veil = Object().AddChild("Veil");
    veil.Add<LayoutRect>();
    backgroundStyle = &veil.Add<Image>();
    backgroundStyle->SetSprite(MakeSprite("veil", QJTool::CreateDummyTexture(32, 32, black)));
    backgroundStyle->SetTouchable(false);
    backgroundStyle->SetMaskedBy(Masking::None);
    backgroundStyle->SetSortingLayer("Front");
    backgroundStyle->SetSortingOrder(std::numeric_limits<int>::max());
}

Task<> GUISceneFader::Fade(float seconds, float alpha) {
    const float start = fadeColor.a;
    for (float elapsed = 0; elapsed < seconds;) {
        elapsed += static_cast<float>(FrameLoop::Current().DeltaTime());
        // From 0.3 to 1 over 2 seconds, the alpha after 0.5 seconds is 0.475. The min makes the
        // last step land exactly on the target.
        fadeColor = black.WithAlpha(std::lerp(start, alpha, std::min(elapsed / seconds, 1.0f)));
        Cover();
        co_await FrameAfterThis();
    }
}

void GUISceneFader::Cover() {
    // There is no image until WhenStarted has run.
    if (!backgroundStyle) return;
    constexpr float overhang = 10;
    backgroundStyle->Object().Rect()->SetSize(GetScene().Screen().World().Size() + Vec2{overhang, overhang});
    backgroundStyle->Object().SetWorldPosition({});
    backgroundStyle->SetTint(fadeColor);
}

void GUISceneFader::Describe(Fields& fields) {
    fields.Add("fadeColor", fadeColor);
}

}  // namespace ui
