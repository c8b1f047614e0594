#include "game/meta/shop/popups/close_when_settled.h"

#include "engine/core/frame_loop.h"
#include "ui/popup/popup_manager.h"

namespace game {

engine::Task<> CloseWhenSettled(engine::Handle<ui::BasePopupHandler> popup, ui::AnyValue answer) {
    while (popup && ui::PopupManager::IsChanging())
        co_await engine::NextFrame();
    if (popup) ui::PopupManager::CloseByName(popup->GetName(), std::move(answer));
}

}  // namespace game
