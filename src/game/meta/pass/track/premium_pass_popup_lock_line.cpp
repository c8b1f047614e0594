/*
 * Places the line that marks the step in progress and plays its closing and opening. Each
 * animation is awaited through a completion source that the animator's states resolve by calling
 * CompleteOn or CompleteOff.
 */
#include "game/meta/pass/track/premium_pass_popup_lock_line.h"

#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "game/meta/pass/track/premium_pass_popup_steps_area_handler.h"
#include "game/ui/widgets/animator_constant.h"

namespace game {

using namespace engine;

void PremiumPassPopupLockLine::SetActive(bool isActive) {
    Object().SetActive(isActive);
}

void PremiumPassPopupLockLine::SetPos(int stepIndex, float stepHeight) {
    const auto cell = static_cast<float>(stepIndex + PremiumPassPopupStepsAreaHandler::startCells);
    // Rows come after startCells leading cells, and y runs downwards as negative. The half puts
    // the line at the row's middle: cell 3 with a height of 100 gives -350.
    myRectTf->SetAnchoredPosition({myRectTf->AnchoredPosition().x, -(cell + 0.5f) * stepHeight});
    // The last sibling is drawn over the others, which keeps the line above the rows.
    Object().SetSiblingIndex(Object().Parent()->ChildCount() - 1);
}

Task<> PremiumPassPopupLockLine::AnimLock() {
    // A source that was completed by an earlier run would end the wait at once, so a new one is
    // put in before the animation starts.
    isOnTask = {};
    animator->PlayFromStart(AnimatorConstant::On);
    co_await isOnTask.Completion();
}

Task<> PremiumPassPopupLockLine::AnimUnlock() {
    isOffTask = {};
    animator->PlayFromStart(AnimatorConstant::Off);
    co_await isOffTask.Completion();
}

void PremiumPassPopupLockLine::Describe(Fields& fields) {
    fields.Add("myRectTf", myRectTf)
        .Add("animator", animator)
        .Operation("CompleteOn", [this] { isOnTask.SetResult(true); })
        .Operation("CompleteOff", [this] { isOffTask.SetResult(true); });
}

}  // namespace game
