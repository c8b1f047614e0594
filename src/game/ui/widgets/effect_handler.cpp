/*
 * Takes short effects from the object pool and gives them back. CreateEffect places a pooled
 * object under its parent; enabling it starts its particles and animation and, for a positive
 * effectSecond, a routine that waits and then calls DestroyEffect. Being disabled leads to
 * DestroyEffect as well, so the early end, the timed end and a hidden parent share one way back.
 */
#include "game/ui/widgets/effect_handler.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/guard.h"
#include "game/ui/widgets/animator_constant.h"
#include "resources/pool/pool.h"

namespace game {

using resources::Pool;

EffectHandler* EffectHandler::CreateEffect(const std::string& effectName, engine::SceneObject& parent,
                                           engine::Vec3 position, engine::Vec3 eulerAngles,
                                           engine::Vec3 scale) {
    return foundation::Guard("CreateEffect", [&] {
        engine::SceneObject& object = Pool::GetItem(effectName, &parent);
        object.SetLocalPosition(position);
        object.SetLocalAngles(eulerAngles);
        object.SetLocalScale(scale);
        return object.Get<EffectHandler>();
    });
}

void EffectHandler::DestroyEffect() {
    const auto* recycler = Object().Get<resources::Recycler>();
    // Several paths lead here, so only an occupied object goes back: a call from WhenDisabled
    // after the timer's own finds another state and does nothing.
    if (recycler && recycler->State() == resources::RecycleState::Occupied) Pool::Abandon(Object());
}

void EffectHandler::WhenEnabled() {
    if (particle) particle->Play();
    if (animator) animator->Play(AnimatorConstant::Play);
    // A routine ends when the effect goes back early.
    if (effectSecond > 0) StartRoutine(DestroyLater());
}

// What it was shown on is hidden, given back or destroyed.
void EffectHandler::WhenDisabled() {
    DestroyEffect();
}

engine::Task<> EffectHandler::DestroyLater() {
    co_await engine::Delay(effectSecond);
    DestroyEffect();
}

void EffectHandler::Describe(engine::Fields& fields) {
    fields.Add("particle", particle).Add("animator", animator).Add("effectSecond", effectSecond);
}

}  // namespace game
