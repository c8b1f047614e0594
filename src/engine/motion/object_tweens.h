#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene_object.h"

// Tweens of scene objects. Each starts by itself, ends without a word when its object is gone, and takes what
// Tween offers:
//
//     MoveLocal(view, offset, 0.3).SetEase(Ease::InBack);
//     co_await ScaleTo(view, 0, 0.3).OrComplete(token);
//
// Positions are in the coordinates of the parent (Local) or the scene (World); `By` adds to where the object
// is then.

namespace engine {

class Drawable;
class GroupOpacity;
class LayoutRect;

enum class Axis { X, Y, Z };

Tween MoveLocal(SceneObject& object, Vec3 end, double seconds);
Tween MoveLocalBy(SceneObject& object, Vec3 offset, double seconds);
Tween MoveLocal(SceneObject& object, Axis axis, float end, double seconds);
Tween MoveWorld(SceneObject& object, Vec3 end, double seconds);
Tween MoveWorld(SceneObject& object, Axis axis, float end, double seconds);
Tween MoveAnchored(LayoutRect& rect, Vec2 end, double seconds);
Tween MoveAnchored(LayoutRect& rect, Axis axis, float end, double seconds);

// In jumps of that height, or along a curve bent towards two points, at even speed.
Tween JumpLocal(SceneObject& object, Vec3 end, float height, int jumps, double seconds);
Tween CurveLocal(SceneObject& object, Vec3 control1, Vec3 control2, Vec3 end, double seconds);
Tween CurveWorld(SceneObject& object, Vec3 control1, Vec3 control2, Vec3 end, double seconds);

Tween ScaleTo(SceneObject& object, Vec3 end, double seconds);
Tween ScaleTo(SceneObject& object, float end, double seconds);
// About z, in degrees: to an angle by the shorter way, or by any number of turns.
Tween RotateTo(SceneObject& object, float angle, double seconds);
Tween RotateBy(SceneObject& object, float angle, double seconds);

Tween ResizeTo(LayoutRect& rect, Vec2 end, double seconds);
Tween TintTo(Drawable& drawable, Color end, double seconds);
Tween FadeTo(Drawable& drawable, float opacity, double seconds);
Tween FadeTo(GroupOpacity& group, float opacity, double seconds);

// Out and back in smaller and smaller swings, `vibrato` of them a second; it ends where it began.
// `elasticity` is how far it swings to the other side.
Tween PunchScale(SceneObject& object, Vec3 strength, double seconds, int vibrato = 10, float elasticity = 1);
// The same in changing directions, `randomness` degrees apart at most.
Tween ShakePosition(SceneObject& object, float strength, double seconds, int vibrato = 10,
                    float randomness = 90);

}  // namespace engine
