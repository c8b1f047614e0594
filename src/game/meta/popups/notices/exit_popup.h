#pragma once

#include "ui/popup/base_popup_handler.h"

namespace game {

// Asks before the back key ends the game.
class ExitPopup final : public ui::BasePopupHandler {
public:
    ExitPopup() : BasePopupHandler("ExitPopup") {}

    static void OnClickQuitPopup() { ClickAndClose({}); }
    static void OnClickQuitGame();
    void Describe(engine::Fields& fields) override;
};

}  // namespace game
