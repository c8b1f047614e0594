#include "game/meta/home/icons/base_icon.h"

#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/meta/home/flow/popup_follow_up.h"
#include "ui/popup/popup_manager.h"

namespace game {

engine::Task<ui::AnyValue> BaseIcon::ShowPopup() {
    return ui::PopupManager::ShowAsync(PopupName(), PopupOpenParam());
}

engine::Task<> BaseIcon::ProcessAfterClosePopup(ui::AnyValue closeParam) {
    co_await PopupFollowUp::Process(std::move(closeParam));
}

bool BaseIcon::NeedToArrangeTotalIcons(const ui::AnyValue& closeParam) {
    return closeParam.Is<RewardParam>();
}

void BaseIcon::SetActive(bool isActive) {
    Object().SetActive(isActive);
}

void BaseIcon::SetPosition(float x, float y) {
    Object().GetOrAdd<engine::LayoutRect>().SetAnchoredPosition({x, y});
}

}  // namespace game
