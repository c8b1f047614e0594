#pragma once

#include "engine/motion/tween.h"
#include "game/play/popups/banners/banner_popup.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// Slides across the screen to say that the moves are gone. A tap or the back key hurries it: the game runs at
// double speed for as long as it is up.
class ContinueRibbonPopup final : public BannerPopup {
public:
    ContinueRibbonPopup() : BannerPopup("ContinueRibbonPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnEscape() override { SpeedUp(); }
    void OnClickCurtain() override { SpeedUp(); }

    // However it goes.
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    bool IsPlayPopupInSFX() const override { return false; }
    bool IsPlayPopupOutSFX() const override { return false; }

    void SpeedUp();
    engine::Task<> Anim();
    // Heights go from 0, just below the screen, to 1, just above it.
    void Place(double height);
    engine::Tween Slide(double from, double to, engine::Ease ease);

    engine::LayoutRect* banner = nullptr;
    engine::Image* background = nullptr;
    engine::TextLabel* text = nullptr;
    bool isSpeedUp = false;
};

}  // namespace game
