/*
 * Declares the popup that confirms leaving the game: a click on the object or the quit-popup
 * button merely closes it, while the other button ends the application.
 */
#pragma once

#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

namespace game {

// Asks before the back key ends the game.
class ExitPopup final : public ui::BasePopupHandler, public IOnObjectClickListener {
public:
    ExitPopup() : BasePopupHandler("ExitPopup") {}

    static void OnClickQuitPopup() { ui::PopupManager::Close(); }
    void OnClickObject() override { OnClickQuitPopup(); }
    static void OnClickQuitGame();
    void Describe(engine::Fields& fields) override;
};

}  // namespace game
