#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/meta/tutorials/level/tutorial.h"

namespace engine {
class Animator;
}

namespace game {

// A tutorial's hand or arrow. Its animator has the triggers of AnimatorConstant::TutorialDict.
class TutorialPointer final : public engine::Component {
public:
    // From the next frame on; none only stops it.
    void PlayAnimation(const std::optional<TutorialAnimInfo>& info);
    // At once, at a place in the world. One that is already shown glides there.
    void PointAt(engine::Vec3 place, TutoAnimType type);
    void StopAnimation();
    bool IsAnimatorIdle() const;

    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> PointInNextFrame(TutorialAnimInfo info);

    engine::Animator* animator = nullptr;
    engine::Tween gliding;
};

}  // namespace game
