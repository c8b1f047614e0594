#include "game/ui/widgets/scene/scalers.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "ui/popup/animation_parts.h"

namespace game {

using namespace engine;

void InfiniteScaler::WhenEnabled() {
    tween = ScaleTo(Object(), 1.1f, 0.75).SetLoops(endlessly, LoopType::Yoyo);
}

void ScaleOnActivate::WhenCreated() {
    orgScale = Object().LocalScale();
}

void ScaleOnActivate::WhenEnabled() {
    Object().SetLocalScale(0);
    tween = ScaleTo(Object(), orgScale, duration).SetEase(ease);
}

void ScaleOnActivate::Describe(Fields& fields) {
    fields.Add("duration", duration);
    ui::AddEaseField(fields, "ease", ease);
}

}  // namespace game
