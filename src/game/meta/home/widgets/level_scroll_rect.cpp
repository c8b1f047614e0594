#include "game/meta/home/widgets/level_scroll_rect.h"

#include "engine/scene/scene.h"

namespace game {

bool LevelScrollRect::IsMultiTouch() const {
    return GetScene().Input().Touches().size() >= 2;
}

void LevelScrollRect::OnBeginDrag(const engine::PointerEvent& event) {
    if (!IsMultiTouch()) ScrollView::OnBeginDrag(event);
}

// The end always gets through: a list that missed it would stay held, and take no other finger.
void LevelScrollRect::OnDrag(const engine::PointerEvent& event) {
    if (!IsMultiTouch()) ScrollView::OnDrag(event);
}

}  // namespace game
