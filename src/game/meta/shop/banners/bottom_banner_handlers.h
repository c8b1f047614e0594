#pragma once

#include "game/meta/shop/banners/base_popup_bottom_banner_handler.h"

// What a tap means in each of the four popups.
namespace game {

class ReadyPopupBottomBannerHandler final : public BasePopupBottomBannerHandler {
    engine::Task<> ButtonAction(std::string buttonName) override;
};

class FailPopupBottomBannerHandler final : public BasePopupBottomBannerHandler {
    engine::Task<> ButtonAction(std::string buttonName) override {
        return BuyAndComeBack(std::move(buttonName), GainAnimation::No);
    }
};

// A purchase also buys the moves.
class ContinuePopupBottomBannerHandler final : public BasePopupBottomBannerHandler {
    engine::Task<> ButtonAction(std::string buttonName) override;
};

class ClearPopupBottomBannerHandler final : public BasePopupBottomBannerHandler {
    engine::Task<> ButtonAction(std::string buttonName) override { return SyncIfTapped(buttonName); }
};

}  // namespace game
