/*
 * Decides at the beginning of a drag whether it goes to a listener above. Once one is accepted,
 * swipe holds its latest event, and other fingers are ignored until it ends. The scroll view on
 * the same object is disabled for that time and enabled again at the end, also when the end comes
 * from this component being disabled.
 */
#include "ui/tabs/swipe_conflict_handler.h"

#include "engine/scene/fields.h"
#include "engine/ui/scroll_view.h"

#include <algorithm>
#include <cmath>

namespace ui {

using namespace engine;

bool SwipeConflictHandler::IsHorizontalSwipe(const PointerEvent& event) const {
    const Vec3 direction = Vec3(event.start - event.position).Normalized();
    // With a sensitivity of 0.1 the direction (0.8, 0.6) passes, as 0.7 exceeds 0.6, while an
    // exact diagonal fails with about 0.61 against 0.71.
    return std::clamp(std::abs(direction.x) - dragSensitivity, 0.0f, 1.0f) > std::abs(direction.y);
}

void SwipeConflictHandler::Pass(void (DragListener::*step)(const PointerEvent&),
                                const PointerEvent& event) const {
    // The search begins at the parent because this component is a DragListener itself and must not
    // be its own receiver.
    const SceneObject* const parent = Object().Parent();
    if (auto* receiver = parent ? parent->GetAbove<DragListener>() : nullptr) (receiver->*step)(event);
}

void SwipeConflictHandler::OnPotentialDrag(const PointerEvent& event) {
    Pass(&DragListener::OnPotentialDrag, event);
}

void SwipeConflictHandler::OnBeginDrag(const PointerEvent& event) {
    if (swipe || !IsHorizontalSwipe(event)) return;
    swipe = event;
    if (auto* scrollView = Object().Get<ScrollView>()) scrollView->SetEnabled(false);
    // The swiper follows only the finger that began.
    Pass(&DragListener::OnBeginDrag, event);
}

void SwipeConflictHandler::OnDrag(const PointerEvent& event) {
    if (!swipe || swipe->id != event.id) return;
    swipe = event;
    Pass(&DragListener::OnDrag, event);
}

void SwipeConflictHandler::OnEndDrag(const PointerEvent& event) {
    if (!swipe || swipe->id != event.id) return;
    // Cleared before the event is passed on, so that being disabled by the receiver does not end
    // the same drag twice.
    swipe.reset();
    Pass(&DragListener::OnEndDrag, event);
    if (auto* scrollView = Object().Get<ScrollView>()) {
        scrollView->SetEnabled(true);
        scrollView->OnEndDrag(event);
    }
}

// Nobody else would tell the swiper that its drag is over.
void SwipeConflictHandler::WhenDisabled() {
    // Passes a copy, since OnEndDrag clears swipe and goes on using the event after that.
    if (swipe && Exists() && Object().Exists()) OnEndDrag(PointerEvent(*swipe));
}

void SwipeConflictHandler::Describe(Fields& fields) {
    fields.Add("dragSensitivity", dragSensitivity);
}

}  // namespace ui
