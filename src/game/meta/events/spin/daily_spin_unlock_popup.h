#pragma once

#include "game/meta/home/flow/base_checkable_popup.h"
#include "ui/popup/base_popup_handler.h"

namespace game {

// Announces the wheel. It answers true when the player wants to go there.
class DailySpinUnlockPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "DailySpinUnlockPopup";

    DailySpinUnlockPopup() : BasePopupHandler(Name) {}

    void Describe(engine::Fields& fields) override;
};

// It stands in no list: the spin is not offered so far.
class DailySpinUnlockPopupCheck final : public BaseCheckablePopup {
public:
    std::string PopupName() const override { return DailySpinUnlockPopup::Name; }
    bool CanShow() const override { return false; }
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override;
};

}  // namespace game
