/*
 * Lets a counter dip to 0.93 of its scale and return within 0.2 seconds.
 */
#include "game/ui/status/gain/gain_animatable.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/scene_object.h"

#include <string>

namespace game {

using namespace engine;

void ArrivedTween(SceneObject& counter) {
    const TweenId id = "Arrived" + std::to_string(counter.Id());
    Tweens::Complete(id, Callbacks::Skip);
    // Read after the completion above: in mid-dip it would take, say, 0.95 for the full size.
    const Vec3 rest = counter.LocalScale();
    Sequence()
        .Append(ScaleTo(counter, rest * 0.93f, 0.1).SetEase(Ease::OutQuad))
        .Append(ScaleTo(counter, rest, 0.1).SetEase(Ease::InSine))
        .SetTarget(counter)
        .SetId(id);
}

}  // namespace game
