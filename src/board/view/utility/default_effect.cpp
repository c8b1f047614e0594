/*
 * Takes an effect from the pool, puts it in place, starts its animation and lets a timed sequence
 * give it back.
 */
#include "board/view/utility/default_effect.h"

#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/scene/fields.h"
#include "resources/pool/pool.h"

#include <stdexcept>

namespace board {

DefaultEffect& DefaultEffect::Play(const std::string& effectName, engine::Vec3 effectPosition,
                                   engine::SceneObject* parent) {
    engine::SceneObject& object = resources::Pool::GetItem(effectName, parent);
    DefaultEffect* const effect = object.Get<DefaultEffect>();
    if (!effect) {
        // The object has left the pool by now, so it must go back before the throw or nobody would
        // return it.
        resources::Pool::AbandonImmediate(object);
        throw std::runtime_error("The template " + effectName + " is no DefaultEffect");
    }
    object.ResetPlace();
    object.SetWorldPosition(effectPosition);
    effect->Play();
    engine::Sequence life;
    life.AppendInterval(effect->animationSecond);
    // The reference that Play returns is good only until this runs; after that the pool may hand
    // the object out again.
    life.SetTarget(object).OnComplete([&object] { resources::Pool::AbandonImmediate(object); });
    return *effect;
}

void DefaultEffect::Play() {
    if (animator) animator->PlayFromStart("play");
}

void DefaultEffect::WhenCreated() {
    if (!animator) animator = Object().Get<engine::Animator>();
}

void DefaultEffect::Describe(engine::Fields& fields) {
    fields.Add("animator", animator).Add("animationSecond", animationSecond);
}

}  // namespace board
