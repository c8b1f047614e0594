#pragma once

#include "engine/graphics/color.h"
#include "foundation/scene/singleton_component.h"

namespace engine {
class Image;
}

namespace ui {

// A black veil over everything, which touches pass. It is there, lightly, from the start. Fades run in game
// time and side by side: a new one does not stop the one before.
class GUISceneFader final : public foundation::SingletonComponent<GUISceneFader> {
public:
    engine::Color FadeColor() const { return fadeColor; }
    // In no time, they change nothing.
    void FadeIn(float sec) { FadeOut(sec, 0); }
    void FadeOut(float sec, float alpha) { StartRoutine(Fade(sec, alpha)); }

    void WhenStarted() override;
    void LateEachFrame() override { Cover(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Fade(float seconds, float alpha);
    void Cover();

    engine::Color fadeColor{0, 0, 0, 0.3f};
    engine::Image* backgroundStyle = nullptr;
};

}  // namespace ui
