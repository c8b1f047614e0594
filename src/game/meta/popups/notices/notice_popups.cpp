/*
 * Gives notices their close button, and guards network actions: RequireNetwork lets the caller go
 * on when online, or else opens the connection notice and returns false.
 */
#include "game/meta/popups/notices/notice_popups.h"

#include "engine/device/device.h"
#include "engine/scene/fields.h"
#include "ui/popup/popup_manager.h"

namespace game {

void NoticePopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Operation("OnClickQuit", [this] { OnClickQuit(); });
}

bool InternetConnectionPopup::RequireNetwork() {
    if (engine::Device::IsReachable()) return true;
    ui::PopupManager::Show(Name);
    return false;
}

}  // namespace game
