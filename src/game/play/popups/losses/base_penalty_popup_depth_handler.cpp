#include "game/play/popups/losses/base_penalty_popup_depth_handler.h"

#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "game/play/popups/losses/fail_info.h"

namespace game {

void BasePenaltyPopupDepthHandler::Init() {
    currentDepth = 1;
    RefreshCurrentView();
}

bool BasePenaltyPopupDepthHandler::TrySetNextView() {
    constexpr int lastDepth = 3;
    int next = currentDepth + 1;
    while (next <= lastDepth && !CanShowView(next))
        ++next;
    if (next > lastDepth) return false;
    currentDepth = next;
    RefreshCurrentView();
    // The buttons stay in their places, but mean another thing.
    GetScene().Touches().StartSettling();
    return true;
}

bool BasePenaltyPopupDepthHandler::CanShowView(int depth) const {
    return depth == 2 ? CanShowSecondView() : CanShowThirdView();
}

void BasePenaltyPopupDepthHandler::RefreshCurrentView() {
    if (currentDepth == 1) SetFirstView();
    if (currentDepth == 2) SetSecondView();
    if (currentDepth == 3) SetThirdView();
    PlayAppearAnim();
}

bool BasePenaltyPopupDepthHandler::CanShowThirdView() const {
    return failInfoGaugeHandler->CanShow();
}

void BasePenaltyPopupDepthHandler::SetThirdView() {
    failInfoGaugeHandler->Setup();
}

void BasePenaltyPopupDepthHandler::Describe(engine::Fields& fields) {
    fields.Add("depthAnimator", depthAnimator)
        .Add("failInfoHolder", failInfoHolder)
        .Add("failInfoGaugeHandler", failInfoGaugeHandler);
}

}  // namespace game
