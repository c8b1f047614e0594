#include "game/meta/home/flow/base_checkable_popup.h"

#include "game/meta/home/flow/popup_follow_up.h"
#include "ui/popup/popup_manager.h"

namespace game {

engine::Task<ui::AnyValue> BaseCheckablePopup::ShowPopup() {
    return ui::PopupManager::ShowAsync(PopupName(), PopupOpenParam());
}

engine::Task<ResultsOfFlow> BaseCheckablePopup::ProcessAfterClosePopup(ui::AnyValue closeParam) {
    return PopupFollowUp::Process(std::move(closeParam));
}

}  // namespace game
