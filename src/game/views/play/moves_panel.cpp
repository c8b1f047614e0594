/*
 * Shows the moves that are left and pulses the number while it lies between 1 and 5. Each update
 * decides afresh whether the pulse runs.
 */
#include "game/views/play/moves_panel.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "game/views/play/move_left_holder.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

void MovesPanel::UpdateMoveLeftText(int moves) {
    moveLeftText->SetText(fmt::format("{}", moves));
    if (moves >= 1 && moves <= 5) {
        StartLowMoveAnim();
    } else {
        StopLowMoveAnim();
    }
}

void MovesPanel::StartLowMoveAnim() {
    // Going from 5 to 4 keeps the running pulse; a second one would start from the scale of the
    // moment.
    if (lowMoveTween.IsActive()) return;
    lowMoveTween = ScaleTo(moveLeftText->Object(), 1.3f, 0.5);
    lowMoveTween.SetEase(Ease::Linear).SetLoops(endlessly, LoopType::Yoyo);
}

void MovesPanel::StopLowMoveAnim() {
    lowMoveTween.Kill();
    // The killed tween can leave a scale between 1 and 1.3.
    moveLeftText->Object().SetLocalScale(1);
}

SceneObject& MovesPanel::MoveLeftTransform() const {
    return moveLeftText->Object();
}

void MovesPanel::Describe(Fields& fields) {
    fields.Add("moveLeftText", moveLeftText);
}

}  // namespace game
