#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/handle.h"

#include <memory>
#include <string_view>
#include <type_traits>

namespace engine {

class Canvas;
class ClipArea;
class Drawable;
class Fields;
class GroupOpacity;
class Scene;
class SceneObject;
class SortingGroup;
class SpriteMask;

// What the scene has to know of a kind of component to pass the others by.
enum class ComponentRole { Behaviour, Drawable, Canvas, SortingGroup, GroupOpacity, ClipArea, SpriteMask };
struct ComponentTraits {
    ComponentRole role = ComponentRole::Behaviour;
    bool eachFrame = false;
    bool lateEachFrame = false;
};

using RoutineId = long;

// Behaviour or looks of a scene object, which owns it. The hooks are called by the scene; a derived class
// need not call its base's unless that has a hook of its own.
class Component : public Handled {
public:
    Component();
    virtual ~Component();

    SceneObject& Object() const { return *object; }
    Scene& GetScene() const;

    // Its own switch. A component is active when it is enabled and its object is active.
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool enabled);
    bool IsActive() const;
    // True until the object or the component is destroyed; it can still be asked this until the frame ends.
    bool Exists() const { return !destroyed; }

    // Takes the component off its object.
    void Destroy();

    // Hands a task to the component. It ends when the object is switched off, when it is destroyed or when
    // StopRoutine is called, and at once while the object is not active (as in a template's WhenCreated). Its
    // failure is logged. Use a TaskScope for what must go on.
    RoutineId StartRoutine(Task<> routine);
    void StopRoutine(RoutineId routine);
    void StopRoutines();
    bool IsRunning(RoutineId routine) const;

    // Calls an operation that Describe names, as animations and buttons do. False when there is none.
    bool Call(std::string_view operation, std::string_view argument = {});

    // Once, when the component and its template are complete and all references are set, whether or not the
    // object is active.
    virtual void WhenCreated() {}
    // Each time that it becomes active, and stops being so.
    virtual void WhenEnabled() {}
    virtual void WhenDisabled() {}
    // Once, before its first frame.
    virtual void WhenStarted() {}
    // Every frame while it is active; the late one after all others had theirs.
    virtual void EachFrame() {}
    virtual void LateEachFrame() {}
    // Before the next picture or touch, once for any number of AskToSettle: the time to arrange what depends
    // on all the changes of the frame.
    virtual void Settle() {}
    // Once, when it is destroyed. The object is still whole.
    virtual void WhenDestroyed() {}
    // When the object's rectangle got another size, and when children came, went, changed places or switched.
    virtual void WhenResized() {}
    virtual void WhenChildrenChanged() {}

    // Names the fields that a template may set and the operations that buttons and animations may call.
    virtual void Describe(Fields&) {}

protected:
    void AskToSettle();

private:
    friend class DrawOrder;
    friend class LayoutRect;
    friend class Scene;
    friend class SceneObject;

    struct Routines;

    // A hook that fails is logged and stops nothing else.
    void Notify(void (Component::*hook)());
    void Create();
    void Refresh();
    void End();

    SceneObject* object = nullptr;
    ComponentTraits traits;
    bool enabled = true;
    bool created = false;
    bool active = false;  // as last told to the hooks
    bool started = false;
    bool destroyed = false;
    bool settling = false;
    std::unique_ptr<Routines> routines;
};

namespace detail {

template <typename T>
consteval ComponentRole RoleOf() {
    if (std::is_base_of_v<Drawable, T>) return ComponentRole::Drawable;
    if (std::is_same_v<Canvas, T>) return ComponentRole::Canvas;
    if (std::is_same_v<SortingGroup, T>) return ComponentRole::SortingGroup;
    if (std::is_same_v<GroupOpacity, T>) return ComponentRole::GroupOpacity;
    if (std::is_same_v<ClipArea, T>) return ComponentRole::ClipArea;
    if (std::is_same_v<SpriteMask, T>) return ComponentRole::SpriteMask;
    return ComponentRole::Behaviour;
}

template <typename T>
consteval ComponentTraits TraitsOf() {
    // The type of &T::EachFrame names the class that declares it. One that can't be seen from here is an
    // override.
    constexpr bool plain = requires {
        requires std::is_same_v<decltype(&T::EachFrame), void (Component::*)()>;
    };
    constexpr bool plainLate = requires {
        requires std::is_same_v<decltype(&T::LateEachFrame), void (Component::*)()>;
    };
    return {RoleOf<T>(), !plain, !plainLate};
}

}  // namespace detail

}  // namespace engine
