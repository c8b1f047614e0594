#pragma once

#include "engine/core/tasks/cancellation.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Canvas;
class LayoutRect;

// What stays as it is when an object gets another parent.
enum class KeepPlace { Local, World };
// Whether a search also looks at objects that are switched off.
enum class Search { All, Active };

// A named object in the scene's tree, with a place and components. Its parent owns it. Positions are in
// design units (engine/graphics/units.h), relative to the parent unless World is in the name; y grows upwards
// and a smaller z is nearer.
//
// A destroyed object is out of the tree at once but can be asked everything until the frame ends. Keep a
// Handle to an object that may go before you do.
class SceneObject final : public Handled {
public:
    ~SceneObject();

    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }
    // "Page/Board/Tile"
    std::string FullName() const;
    Scene& GetScene() const { return scene; }
    // A number that no other object of the scene has or ever had.
    long Id() const { return id; }

    // The tree. Later children are drawn over earlier ones.
    SceneObject& AddChild(std::string name);
    SceneObject* Parent() const { return parent; }
    void SetParent(SceneObject& newParent, KeepPlace keep = KeepPlace::Local);
    int ChildCount() const { return static_cast<int>(children.size()); }
    SceneObject& Child(int index) const { return *children[index]; }
    // A copy, for loops that move or destroy children.
    std::vector<SceneObject*> Children() const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsBelow(const SceneObject& other) const;
    // A child by name, or one further down by its path ("Panel/Close"). None when there is none.
    SceneObject* Find(std::string_view path) const;
    // The first object of that name anywhere below, or this one.
    SceneObject* FindBelow(std::string_view name);

    void Destroy();
    bool Exists() const { return !destroyed; }
    // Cancelled when the object is destroyed.
    CancellationToken DestroyToken();
    // For pools: empties the handles that others hold to this object and all below it.
    void EndUse();

    // Its own switch, and whether it and all its parents are on.
    bool IsSwitchedOn() const { return switchedOn; }
    bool IsActive() const { return active; }
    void SetActive(bool on);

    // For touches and searches that look at some kinds of objects only ("TileView").
    const std::string& Layer() const { return layer; }
    void SetLayer(std::string newLayer) { layer = std::move(newLayer); }
    void SetLayerBelow(const std::string& newLayer);

    // Its place. Angles are in degrees, counter-clockwise about z.
    Vec3 LocalPosition() const { return position; }
    void SetLocalPosition(Vec3 newPosition);
    Vec3 LocalAngles() const { return angles; }
    void SetLocalAngles(Vec3 newAngles);
    void SetLocalAngle(float aboutZ) { SetLocalAngles({angles.x, angles.y, aboutZ}); }
    Vec3 LocalScale() const { return scale; }
    void SetLocalScale(Vec3 newScale);
    void SetLocalScale(float all) { SetLocalScale({all, all, all}); }
    // Position zero, no rotation, scale one.
    void ResetPlace();

    Vec3 WorldPosition() const;
    void SetWorldPosition(Vec3 newPosition);
    // About z.
    float WorldAngle() const;
    void SetWorldAngle(float aboutZ);
    // How much larger something appears on the screen than it would without parents.
    Vec2 WorldScale() const;
    // From this object's coordinates to the world's.
    const Affine& ToWorld() const;
    // A point given in this object's coordinates, in the world, and the other way round.
    Vec3 PointToWorld(Vec3 local) const;
    Vec3 PointFromWorld(Vec3 world) const;

    // The object's rectangle, if it has one: the LayoutRect component.
    LayoutRect* Rect() const { return rect; }

    // Components, by their own kind, a base or an interface.
    template <typename T, typename... Args>
    T& Add(Args&&... args) {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T& added = *component;
        Attach(std::move(component), detail::TraitsOf<T>());
        return added;
    }
    template <typename T>
    T* Get() const {
        for (const auto& component : components) {
            if (T* wanted = dynamic_cast<T*>(component.get())) return wanted;
        }
        return nullptr;
    }
    template <typename T>
    T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    // The first one on this object or below it, or on it and above.
    template <typename T>
    T* GetBelow(Search search = Search::All) const {
        if (search == Search::Active && !active) return nullptr;
        if (T* own = Get<T>()) return own;
        for (const auto& child : children) {
            if (T* found = child->template GetBelow<T>(search)) return found;
        }
        return nullptr;
    }
    template <typename T>
    T* GetAbove() const {
        for (const SceneObject* object = this; object; object = object->parent) {
            if (T* found = object->template Get<T>()) return found;
        }
        return nullptr;
    }
    // Every one on this object and below it, parents before children.
    template <typename T>
    std::vector<T*> AllBelow(Search search = Search::All) const {
        std::vector<T*> found;
        CollectBelow(found, search);
        return found;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

private:
    friend class Component;
    friend class DrawOrder;
    friend class LayoutRect;
    friend class Scene;
    friend class TemplateLibrary;

    SceneObject(Scene& scene, SceneObject* parent, std::string name);

    template <typename T>
    void CollectBelow(std::vector<T*>& found, Search search) const {
        if (search == Search::Active && !active) return;
        for (const auto& component : components) {
            if (T* wanted = dynamic_cast<T*>(component.get())) found.push_back(wanted);
        }
        for (const auto& child : children)
            child->CollectBelow(found, search);
    }

    void Attach(std::unique_ptr<Component> component, ComponentTraits traits);
    // Ends the building of a template: its components hear that they are complete.
    void Wake();
    void EndDormancy();
    bool ShouldBeActive() const;
    void RefreshActive();
    void MarkActive();
    // Calls the hooks that are due here and below, parents first.
    void TellActive();
    void CountUseBelow();
    void NotifyChildrenChanged();
    void MarkMoved();
    void PlaceInWorld() const;
    std::unique_ptr<SceneObject> LeaveParent();
    void EndTree();

    Scene& scene;
    const long id;
    std::string name;
    std::string layer;
    SceneObject* parent;
    std::vector<std::unique_ptr<SceneObject>> children;
    std::vector<std::unique_ptr<Component>> components;
    LayoutRect* rect = nullptr;

    bool switchedOn = true;
    bool active = false;
    bool dormant = false;  // a template still builds it
    bool destroyed = false;
    std::unique_ptr<CancellationSource> destroyCancellation;

    Vec3 position, angles, scale{1, 1, 1};
    mutable bool moved = true;  // the cached placement in the world is out of date
    mutable Affine toWorld;
    mutable float worldZ = 0;
    mutable float worldDepth = 1;  // how far a step in z goes in the world
};

}  // namespace engine
