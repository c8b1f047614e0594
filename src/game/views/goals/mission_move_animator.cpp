/*
 * Builds the tweens that carry collected items to the goals. MoveOnly goes straight; the other
 * three share one sequence of leap, swelling and curve, and differ in the leap, the swelling and a
 * delay. The caller gets the tween back, but the item's start scale is set at once.
 */
#include "game/views/goals/mission_move_animator.h"

#include "engine/graphics/units.h"
#include "engine/motion/object_tweens.h"
#include "game/board/setup/game_parameters_manager.h"

namespace game::MissionMoveAnimator {

using namespace engine;

namespace {

// How an item leaves the board.
struct Leap {
    float height;
    double seconds;
    Easing rise, growth;
};

Leap BackLeap() {
    return {2.5f * worldUnit, 0.4, {Ease::OutBack, 2}, {Ease::OutBack, 3}};
}

Tween RiseAndCurve(Vec3 goalPosition, SceneObject& item, float startScale, float swell, const Leap& leap) {
    // Scale and position are read before anything changes them: the later steps multiply the
    // item's own scale, which the start scale is about to overwrite.
    const Vec3 scale = item.LocalScale();
    const Vec3 start = item.WorldPosition();
    const auto [goal, firstBend, secondBend] = GetMovePath(start, goalPosition);
    item.SetLocalScale(startScale);

    Sequence flight;
    // The stages overlap on purpose of timing: the curve takes over at 0.3, before the leap of 0.4
    // or 0.5 seconds is done. Curve and final shrinking both end at 1.1.
    flight.Insert(0, MoveWorld(item, Axis::Y, start.y + leap.height, leap.seconds).SetEase(leap.rise));
    flight.Insert(0, ScaleTo(item, startScale >= 1 ? 1.1f : 1, leap.seconds).SetEase(leap.growth));
    flight.Insert(0.3, ScaleTo(item, scale * swell, 0.32).SetEase(Ease::OutSine));
    flight.Insert(0.78, ScaleTo(item, scale * 0.85f, 0.32).SetEase(Ease::InSine));
    flight.Insert(0.3, CurveWorld(item, firstBend, secondBend, goal, 0.8).SetEase(GetAnimationCurve()));
    return flight;
}

}  // namespace

// The duration is drawn from the configured range. An ease name that is not recognised falls back
// to InOutQuad, and the goal's depth is dropped.
Tween MoveOnly(Vec3 goalPosition, SceneObject& item, double overshoot) {
    const double seconds = GameParametersManager::Instance().missionMoveRandomDuration.Any();
    const std::optional<Ease> ease = EaseFromName(GameParametersManager::Instance().missionMoveEase);
    return MoveWorld(item, goalPosition.Flat(), seconds).SetEase(ease.value_or(Ease::InOutQuad), overshoot);
}

Tween OutBackScaleUp(Vec3 goalPosition, SceneObject& item, float startScale) {
    return RiseAndCurve(goalPosition, item, startScale, 1.4f, BackLeap());
}

Tween ElasticScaleUp(Vec3 goalPosition, SceneObject& item, float startScale) {
    const Easing spring(Ease::OutElastic, 1.7, 0.5);
    return RiseAndCurve(goalPosition, item, startScale, 1.4f, {1.5f * worldUnit, 0.5, spring, spring});
}

Tween CookieJarAnimation(Vec3 goalPosition, SceneObject& item, float startScale) {
    return RiseAndCurve(goalPosition, item, startScale, 1, BackLeap()).SetDelay(0.1);
}

// The middle half of the time, 0.2 to 0.7, covers 70 percent of the way, from 0.15 to 0.85.
Easing GetAnimationCurve() {
    return Easing(Curve({{0, 0, 0, 0}, {0.2, 0.15, 0.95, 0.95}, {0.7, 0.85, 1.1, 1.1}, {1, 1, 0, 0}}));
}

// RiseAndCurve unpacks the points in this order. From (0, 0) to a goal at (300, 500), the bends
// are (0, 0) and (worldUnit, 500), both at the goal's depth. A goal straight above counts as left.
std::array<Vec3, 3> GetMovePath(Vec3 start, Vec3 goal) {
    const float aside = goal.x > start.x ? worldUnit : -worldUnit;
    return {goal, {start.x, start.y, goal.z}, {start.x + aside, goal.y, goal.z}};
}

}  // namespace game::MissionMoveAnimator
