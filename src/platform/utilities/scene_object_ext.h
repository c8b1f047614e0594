#pragma once

#include "engine/core/stack_trace.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_loader.h"
#include "platform/utilities/object_ext.h"

namespace platform {

class SceneObjectExt {
public:
    static engine::SceneObject& CreateSceneObjectWithName(engine::SceneObject& parent, std::string name) {
        return parent.AddChild(std::move(name));
    }
    // The name may be a path to look along; what is made is a child all the same.
    static engine::SceneObject& GetOrCreateSceneObjectWithName(engine::SceneObject& parent,
                                                               std::string name) {
        engine::SceneObject* const found = parent.Find(name);
        return found ? *found : CreateSceneObjectWithName(parent, std::move(name));
    }

    // On a new object that is named after it and outlasts the loaded scenes.
    template <typename T>
    static T& CreateTemporarySceneObjectWithComponent(
        engine::SceneObject& parent = engine::Scene::Current().Root()) {
        engine::SceneObject& object = parent.AddChild(engine::NameOf(typeid(T)));
        object.GetScene().Loader().Preserve(object);
        return object.Add<T>();
    }
    template <typename T>
    static T& GetOrCreateComponent(engine::SceneObject& object) {
        return object.GetOrAdd<T>();
    }

    // The public field of that name, or else the property. Unlike ObjectExt these two pass over a member that
    // is missing without a word.
    template <typename T>
    static T GetPropValue(INamedMembers& target, std::string_view name) {
        const auto read = [&]() -> std::optional<T> {
            const MemberTable members(target);
            for (const MemberKind kind : {MemberKind::PublicField, MemberKind::Property}) {
                if (const auto* const member = members.Find(name, kind))
                    return std::any_cast<T>(member->get());
            }
            return std::nullopt;
        };
        return ModuleGuard("SceneObjectExt.GetPropValue", read).value_or(T{});
    }
    // Into both, where there are both.
    template <typename T>
    static void SetPropValue(INamedMembers& target, std::string_view name, const T& value) {
        ModuleGuard("SceneObjectExt.SetPropValue", [&] {
            const MemberTable members(target);
            for (const MemberKind kind : {MemberKind::PublicField, MemberKind::Property}) {
                if (const auto* const member = members.Find(name, kind)) member->set(value);
            }
        });
    }
};

}  // namespace platform
