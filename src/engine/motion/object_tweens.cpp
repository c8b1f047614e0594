/*
 * Builds tweens that change the properties of scene objects and their components. The public
 * functions pick a property and an end, and the helpers turn these into a reader and a writer.
 * Vec3 properties that change as a whole also get a course: a function that takes the start value
 * and returns the way from there, itself a function of the part done. Scene objects are reached by
 * reference, components through a Handle, and the scene object is set as the target of the tween.
 */
#include "engine/motion/object_tweens.h"

#include "engine/motion/ways.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"

#include <cmath>

namespace engine {
namespace {

// A property is read and written by two member functions, so that each tween below stays one line. The object
// lives as long as the tween runs.
struct Property {
    // Both must use the same coordinates, as the value read is the start of the values written.
    Vec3 (SceneObject::*read)() const;
    void (SceneObject::*write)(Vec3);
};

constexpr Property localPosition{&SceneObject::LocalPosition, &SceneObject::SetLocalPosition};
constexpr Property worldPosition{&SceneObject::WorldPosition, &SceneObject::SetWorldPosition};
constexpr Property localScale{&SceneObject::LocalScale, &SceneObject::SetLocalScale};
constexpr Property localAngles{&SceneObject::LocalAngles, &SceneObject::SetLocalAngles};

// The lambdas copy the two member pointers but hold a bare reference to the object, which is why
// the tween is tied to it with SetTarget.
template <typename Course>
Tween Along(SceneObject& object, Property property, Course course, double seconds) {
    return TweenAlong([&object, property] { return (object.*property.read)(); },
                      [&object, property](Vec3 value) { (object.*property.write)(value); }, std::move(course),
                      seconds)
        .SetTarget(object);
}

Tween To(SceneObject& object, Property property, Vec3 end, double seconds) {
    // The part is not held to 0 to 1: at 1.1 a move from 0 to 10 stands at 11, which lets an ease
    // overshoot.
    const auto straight = [end](Vec3 start) {
        return [start, end](double part) { return start + (end - start) * static_cast<float>(part); };
    };
    return Along(object, property, straight, seconds);
}

Tween By(SceneObject& object, Property property, Vec3 offset, double seconds) {
    // Here the end depends on the start: an offset of 5 ends at 7 from 2, and at 9 from 4.
    const auto onwards = [offset](Vec3 start) {
        return [start, offset](double part) { return start + offset * static_cast<float>(part); };
    };
    return Along(object, property, onwards, seconds);
}

// Gives a reference into the vector, so it serves for reading and for assigning. The callers pass
// a local copy and have to write that back themselves.
float& At(Vec3& vector, Axis axis) {
    if (axis == Axis::X) return vector.x;
    return axis == Axis::Y ? vector.y : vector.z;
}

// Leaves the other axes to whoever else moves the object.
Tween To(SceneObject& object, Property property, Axis axis, float end, double seconds) {
    const auto read = [&object, property, axis] {
        Vec3 value = (object.*property.read)();
        return At(value, axis);
    };
    const auto write = [&object, property, axis](float part) {
        // Read anew for each write: if something else has changed y since the last one, writing x
        // puts the new y back as it is.
        Vec3 value = (object.*property.read)();
        At(value, axis) = part;
        (object.*property.write)(value);
    };
    return TweenTo(read, write, end, seconds).SetTarget(object);
}

// Of a component, which can go before its object.
template <typename T, typename Value>
Tween To(T& component, Value (T::*read)() const, void (T::*write)(Value), Value end, double seconds) {
    // The target is the whole object, which can outlive the component, so the handle is asked at
    // each read and write. Without the component a read gives the end value and a write does
    // nothing.
    const Handle<T> handle(component);
    return TweenTo([handle, read, end] { return handle ? ((*handle).*read)() : end; },
                   [handle, write](Value value) {
                       if (handle) ((*handle).*write)(value);
                   },
                   end, seconds)
        .SetTarget(component.Object());
}

// 0.3 seconds at 10 a second make 3 swings; 0.04 seconds would round to 0 and still get 1.
int Swings(double seconds, int vibrato) {
    return std::max(1, static_cast<int>(std::lround(seconds * vibrato)));
}

Tween Punch(SceneObject& object, Property property, Vec3 strength, double seconds, int vibrato,
            float elasticity) {
    const int swings = Swings(seconds, vibrato);
    const auto swing = [=](Vec3 start) { return SwingWay::Punch(start, strength, swings, elasticity); };
    // Linear hands the plain part of the time to the way; another ease would stretch some swings
    // and squeeze others.
    return Along(object, property, swing, seconds).SetEase(Ease::Linear);
}

}  // namespace

Tween MoveLocal(SceneObject& object, Vec3 end, double seconds) {
    return To(object, localPosition, end, seconds);
}

Tween MoveLocalBy(SceneObject& object, Vec3 offset, double seconds) {
    return By(object, localPosition, offset, seconds);
}

Tween MoveLocal(SceneObject& object, Axis axis, float end, double seconds) {
    return To(object, localPosition, axis, end, seconds);
}

Tween MoveWorld(SceneObject& object, Vec3 end, double seconds) {
    return To(object, worldPosition, end, seconds);
}

Tween MoveWorld(SceneObject& object, Axis axis, float end, double seconds) {
    return To(object, worldPosition, axis, end, seconds);
}

Tween MoveAnchored(LayoutRect& rect, Vec2 end, double seconds) {
    return To(rect, &LayoutRect::AnchoredPosition, &LayoutRect::SetAnchoredPosition, end, seconds);
}

Tween MoveAnchored(LayoutRect& rect, Axis axis, float end, double seconds) {
    const Handle<LayoutRect> handle(rect);
    // Any axis but X means y, as a Vec2 has no z. Without the return type spelt out the lambda
    // would return a copy, and write could not assign to it.
    const auto part = [axis](Vec2& position) -> float& { return axis == Axis::X ? position.x : position.y; };
    const auto read = [handle, part, end] {
        if (!handle) return end;
        Vec2 position = handle->AnchoredPosition();
        return part(position);
    };
    const auto write = [handle, part](float value) {
        if (!handle) return;
        Vec2 position = handle->AnchoredPosition();
        part(position) = value;
        handle->SetAnchoredPosition(position);
    };
    return TweenTo(read, write, end, seconds).SetTarget(rect.Object());
}

Tween JumpLocal(SceneObject& object, Vec3 end, float height, int jumps, double seconds) {
    return Along(
        object, localPosition, [=](Vec3 start) { return JumpWay(start, end, height, jumps); }, seconds);
}

Tween CurveLocal(SceneObject& object, Vec3 control1, Vec3 control2, Vec3 end, double seconds) {
    return Along(
        object, localPosition, [=](Vec3 start) { return BezierWay(start, control1, control2, end); },
        seconds);
}

Tween CurveWorld(SceneObject& object, Vec3 control1, Vec3 control2, Vec3 end, double seconds) {
    return Along(
        object, worldPosition, [=](Vec3 start) { return BezierWay(start, control1, control2, end); },
        seconds);
}

Tween ScaleTo(SceneObject& object, Vec3 end, double seconds) {
    return To(object, localScale, end, seconds);
}

Tween ScaleTo(SceneObject& object, float end, double seconds) {
    return ScaleTo(object, Vec3(end, end, end), seconds);
}

Tween RotateTo(SceneObject& object, float angle, double seconds) {
    const auto shorter = [angle](Vec3 start) {
        // The remainder lies between -180 and 180. From 350 to 10 the difference of -340 becomes
        // 20, so the turn runs on to 370 and not back through 180; the last angle written can thus
        // differ from the one asked for by whole turns.
        const float way = std::remainder(angle - start.z, 360.0f);
        return [start, way](double part) {
            return Vec3(start.x, start.y, start.z + way * static_cast<float>(part));
        };
    };
    return Along(object, localAngles, shorter, seconds);
}

Tween RotateBy(SceneObject& object, float angle, double seconds) {
    // The offset is not shortened: 720 makes two full turns.
    return By(object, localAngles, {0, 0, angle}, seconds);
}

Tween ResizeTo(LayoutRect& rect, Vec2 end, double seconds) {
    return To(rect, &LayoutRect::Size, &LayoutRect::SetSize, end, seconds);
}

Tween TintTo(Drawable& drawable, Color end, double seconds) {
    return To(drawable, &Drawable::Tint, &Drawable::SetTint, end, seconds);
}

Tween FadeTo(Drawable& drawable, float opacity, double seconds) {
    return To(drawable, &Drawable::Opacity, &Drawable::SetOpacity, opacity, seconds);
}

Tween FadeTo(GroupOpacity& group, float opacity, double seconds) {
    return To(group, &GroupOpacity::Opacity, &GroupOpacity::SetOpacity, opacity, seconds);
}

Tween PunchScale(SceneObject& object, Vec3 strength, double seconds, int vibrato, float elasticity) {
    return Punch(object, localScale, strength, seconds, vibrato, elasticity);
}

Tween ShakePosition(SceneObject& object, float strength, double seconds, int vibrato, float randomness) {
    const int swings = Swings(seconds, vibrato);
    // Looks random, yet a recorded play shows the same pictures every time.
    const auto seed = static_cast<std::uint32_t>(object.Id() + FrameLoop::Current().FrameCount());
    // The seed is taken once, at the call, and carried along in the course. The object's id in it
    // sets apart objects that are shaken in the same frame.
    const auto shake = [=](Vec3 start) { return SwingWay::Shake(start, strength, swings, randomness, seed); };
    return Along(object, localPosition, shake, seconds).SetEase(Ease::Linear);
}

}  // namespace engine
