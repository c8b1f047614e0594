#include "game/ui/widgets/scene/on_object_click_handler.h"

#include "engine/scene/box_collider.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "ui/effects/click_sound.h"

namespace game {

using namespace engine;

void OnObjectClickHandler::WhenStarted() {
    listener = Object().GetAbove<IOnObjectClickListener>();
}

void OnObjectClickHandler::OnPointerClick(const PointerEvent&) {
    Tell();
}

// What has only a collider gets no clicks. For it a press counts wherever it ends.
void OnObjectClickHandler::EachFrame() {
    for (const Touch& touch : GetScene().Input().Touches()) {
        if (touch.phase == TouchPhase::Began) {
            const auto* const collider = Object().Get<BoxCollider>();
            isColliderPressed = collider && collider->Contains(touch.position) &&
                                !GetScene().Touches().TouchableAt(touch.position);
        } else if (touch.phase == TouchPhase::Ended && std::exchange(isColliderPressed, false)) {
            return Tell();
        }
    }
}

void OnObjectClickHandler::Tell() const {
    if (!listener) return;
    ui::PlayClick();
    listener->OnClickObject();
}

}  // namespace game
