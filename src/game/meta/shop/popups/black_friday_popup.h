#pragma once

#include "ui/popup/base_popup_handler.h"

namespace engine {
class TextLabel;
}

namespace game {

// Sells the BlackFridayBundle, and closes when that can't be bought. Nothing in the game opens it.
class BlackFridayPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "BlackFridayPopup";

    BlackFridayPopup() : BasePopupHandler(Name) {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnClickBuy();
    engine::Task<> Buy();

    void WhenEnabled() override { StartRoutine(CountDown()); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> CountDown();
    void UpdateTimerText();
    void CloseItself();

    engine::TextLabel* timerText = nullptr;
    engine::TextLabel* priceText = nullptr;
};

}  // namespace game
