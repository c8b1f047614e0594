#include "game/ui/widgets/tween_utility.h"

#include "engine/motion/object_tweens.h"

namespace game {

using namespace engine;

Task<> TweenUtility::Toggle(SceneObject& object, bool isOn, double seconds) {
    const Handle<SceneObject> stillThere = &object;
    // What is to be seen growing has to be there first.
    if (isOn) object.SetActive(true);
    if (seconds > 0) {
        Tween change = ScaleTo(object, isOn ? 1.f : 0.f, seconds);
        change.SetEase(isOn ? Easing(Ease::OutBack, 10) : Easing(Ease::InBack, 1));
        co_await change;
    }
    if (stillThere) object.SetActive(isOn);
}

}  // namespace game
