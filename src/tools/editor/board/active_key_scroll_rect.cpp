/*
 * Passes pointer events on to the scroll view by what is held: a drag needs the active key, while
 * the wheel also works with no key down.
 */
#include "tools/editor/board/active_key_scroll_rect.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

namespace tools {

bool ActiveKeyScrollRect::IsKeyHeld() const {
    return GetScene().Input().IsKeyHeld(activeKey);
}

void ActiveKeyScrollRect::OnBeginDrag(const engine::PointerEvent& event) {
    // Only the start is tested here, not the rest of the drag.
    if (IsKeyHeld()) ScrollView::OnBeginDrag(event);
}

// With any other key the wheel tunes a piece.
void ActiveKeyScrollRect::OnWheel(const engine::PointerEvent& event) {
    if (IsKeyHeld() || !GetScene().Input().IsAnyKeyHeld()) ScrollView::OnWheel(event);
}

void ActiveKeyScrollRect::Describe(engine::Fields& fields) {
    // Keeps the scroll view's own fields beside the added one.
    ScrollView::Describe(fields);
    fields.Add("activeKey", activeKey);
}

}  // namespace tools
