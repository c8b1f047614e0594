/*
 * Waits for popup changes to finish, then closes the popup by name if its handle is still valid.
 */
#include "game/meta/shop/popups/close_when_settled.h"

#include "ui/popup/popup_manager.h"

namespace game {

engine::Task<> CloseWhenSettled(engine::Handle<ui::BasePopupHandler> popup, ui::AnyValue answer) {
    co_await ui::PopupManager::WaitWhileChanging();
    if (popup) ui::PopupManager::CloseByName(popup->GetName(), std::move(answer));
}

}  // namespace game
