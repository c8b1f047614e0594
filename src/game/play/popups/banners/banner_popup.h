#pragma once

#include "ui/popup/base_popup_handler.h"

namespace game {

// A popup that only tells something, and goes when its time is up. The player can't close it.
class BannerPopup : public ui::BasePopupHandler {
protected:
    using BasePopupHandler::BasePopupHandler;

    bool CanEscape() const override { return false; }
    // This very popup, also when another one has opened above it meanwhile.
    engine::Task<> CloseAfter(double seconds);
};

// Congratulates on a win.
class LevelCompletePopup final : public BannerPopup {
public:
    LevelCompletePopup() : BannerPopup("LevelCompletePopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;

private:
    bool IsPlayPopupInSFX() const override { return false; }
    bool IsPlayPopupOutSFX() const override { return false; }
};

}  // namespace game
