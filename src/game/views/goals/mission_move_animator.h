#pragma once

#include "engine/graphics/geometry.h"
#include "engine/motion/tween.h"

#include <array>

// The ways on which collected items fly to the goals. Positions are the world's; an item sets out where it
// is.
namespace game::MissionMoveAnimator {

// Straight there.
engine::Tween MoveOnly(engine::Vec3 goalPosition, engine::SceneObject& item, double overshoot = 2.5);

// Leaps up and swells, climbs beside its column and sweeps across into the goal.
engine::Tween OutBackScaleUp(engine::Vec3 goalPosition, engine::SceneObject& item, float startScale);
// The same with a lower leap, as if on a spring.
engine::Tween ElasticScaleUp(engine::Vec3 goalPosition, engine::SceneObject& item, float startScale);
// The same for what comes out of something else: a moment later, and without swelling.
engine::Tween CookieJarAnimation(engine::Vec3 goalPosition, engine::SceneObject& item, float startScale);

// The pace on the way: a slow start, a fast middle and a soft landing.
engine::Easing GetAnimationCurve();
// The goal, and the two points towards which the way there bends.
std::array<engine::Vec3, 3> GetMovePath(engine::Vec3 start, engine::Vec3 goal);

}  // namespace game::MissionMoveAnimator
