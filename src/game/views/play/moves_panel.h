#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

namespace game {

class MoveLeftHolder;

// The number of moves that are left. It pulses for the last five.
class MovesPanel final : public engine::Component {
public:
    void UpdateMoveLeftText(int moves);
    // Where boosters set out that come from saved moves.
    engine::SceneObject& MoveLeftTransform() const;

    void WhenDisabled() override { StopLowMoveAnim(); }
    void Describe(engine::Fields& fields) override;

private:
    void StartLowMoveAnim();
    void StopLowMoveAnim();

    MoveLeftHolder* moveLeftText = nullptr;
    engine::Tween lowMoveTween;
};

}  // namespace game
