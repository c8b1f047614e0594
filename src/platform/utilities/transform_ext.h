#pragma once

#include "engine/scene/scene_object.h"

#include <string_view>

namespace platform {

// Changes single parts of an object's local place and keeps the others.
class TransformExt {
public:
    static void SetLocalPositionX(engine::SceneObject& object, float x);
    static void SetLocalPositionY(engine::SceneObject& object, float y);
    static void SetLocalPositionZ(engine::SceneObject& object, float z);
    static void SetLocalPositionXY(engine::SceneObject& object, float x, float y);
    static void AddLocalPositionX(engine::SceneObject& object, float dx);
    static void AddLocalPositionY(engine::SceneObject& object, float dy);
    static void AddLocalPositionZ(engine::SceneObject& object, float dz);
    static void SetLocalScaleXY(engine::SceneObject& object, float x, float y);

    // None when there is no such child, or it has no such component.
    template <typename T>
    static T* GetChildComponentNamed(const engine::SceneObject& parent, std::string_view name) {
        const engine::SceneObject* const child = parent.Find(name);
        return child ? child->Get<T>() : nullptr;
    }
};

}  // namespace platform
