#pragma once

#include "ui/popup/base_popup_handler.h"

namespace game {

// Tells those who installed the game before a certain version, once, that it has changed.
class UpdatePopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* TargetMinVersion = "22.0314.09";

    UpdatePopup() : BasePopupHandler("UpdatePopup") {}

    static bool CanShowUpdatePopup();
    static bool IsShown();

    void OnWillEnter(const ui::AnyValue& param) override;

private:
    bool CanEscape() const override { return false; }
};

}  // namespace game
